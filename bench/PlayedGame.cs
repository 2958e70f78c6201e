/*
 * Plays the game in a window inside this process and prints, as a name, a tab and a number, what
 * entering it, leaving it idle and opening its windows cost. Run builds engine and host, starts
 * PlayAsync without awaiting it and then stays in the host's loop until the script asks the engine
 * to quit. The script moves on through delays of the engine's scheduler, while the host reports
 * frames to NoteFrame. Both share the list of frame times: a step clears it, lets the game run and
 * then reads the worst value.
 */
using System.Diagnostics;
using Engine.Desktop;
using GameFramework.Kestrav;
using SkiaSharp;

namespace Bench;

/// <summary>The game in a window of the usual size, which plays by itself and prints what that costs. Everything is measured in this process.</summary>
internal sealed class PlayedGame
{
    private const string WindowSize = "540 960";
    private const int SecondsMeasured = 10;
    /// <summary>
    /// Counted from the moment MeasureLoad begins, not a pause of its own. The first wait of 10 s
    /// and three measurements of 2 + 10 s use up about 46 s, so some 14 s are left to wait.
    /// </summary>
    private const int SecondsUntilMemory = 60;

    private readonly GameEngine engine;
    private readonly string account;
    private readonly string picture;
    private readonly List<double> frames = [];
    /// <summary>
    /// Processor time of the whole process at the last frame. The first frame is charged with all
    /// since construction, which does no harm because Enter clears the list before anything is
    /// read.
    /// </summary>
    private TimeSpan lastWork = Environment.CpuUsage.TotalTime;

    private PlayedGame(GameEngine engine, DesktopHost host, string account, string picture)
    {
        (this.engine, this.account, this.picture) = (engine, account, picture);
        host.FrameRan += NoteFrame;
    }

    public static int Run(string install, int loginPort, int httpPort, string account, string picture, bool opensWindows)
    {
        string folder = Directory.CreateTempSubdirectory("kestrav-played-").FullName;
        // The game logic that this program is built with, so that it can be told what to do.
        HotFixManager.LoadModule = static (_, _) => typeof(HotFixMode).Assembly;
        var settings = ProgramSettings.Load(Path.Combine(install, "Kestrav.json"), ["--CloseGuide", "--UnlockAllFunctions"]);
        (settings.LoginPort, settings.HttpPort) = (loginPort, httpPort);
        // Data goes below the temporary folder, while the install folder is the given one.
        var engine = new GameEngine(folders: DataFolders.Below(folder) with { Install = install });
        engine.Settings.SetString("windowSize", WindowSize);
        // The engine is disposed before its host, and the folder is deleted after both, when they
        // no longer hold files in it.
        using (var host = new DesktopHost(engine, new WindowOptions("Kestrav") { UseGpu = false }))
        {
            FirstScene.Open(engine, settings);
            // Has to come before host.Run, which doesn't return until the game ends. The
            // constructor subscribes to the host's frames, so none is missed.
            new PlayedGame(engine, host, account, picture).PlayAsync(opensWindows).Forget();
            host.Run();
            engine.Dispose();
        }
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    private static void Tell(string what, double value) => Console.WriteLine(FormattableString.Invariant($"{what}\t{value:0.0}"));

    private static void CloseWindows()
    {
        HotFixMode.UI.CloseAllDialog();
        HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: true, isExcludeGuideView: false);
    }

    private static double SinceStart() => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;

    /// <summary>
    /// Other programs make a frame last longer, other threads make it cost more processor time. The smaller of both is what the frame
    /// really takes.
    /// </summary>
    private void NoteFrame(double seconds)
    {
        var work = Environment.CpuUsage.TotalTime;
        // A frame of 16 ms that used 9 ms of processor time counts as 9; one of 12 ms during which
        // several threads used 20 ms together counts as 12.
        frames.Add(Math.Min(seconds * 1000, (work - lastWork).TotalMilliseconds));
        lastWork = work;
    }

    private async Task PlayAsync(bool opensWindows)
    {
        try
        {
            // The UI itself doesn't exist at first, hence the question mark; later steps rely on
            // it.
            await Until(static () => HotFixMode.UI?.GetUIView<LoginView>() is not null);
            await Seconds(2);
            await Enter();
            await MeasureLoad();
            if (picture.Length > 0)
            {
                SavePicture();
                // Or the first window would have to answer for it.
                await Seconds(0.1);
            }
            foreach (var (name, open) in opensWindows ? Windows.All : [])
                await MeasureWindow(name, open);
        }
        catch (Exception error)
        {
            Console.Error.WriteLine(error);
        }
        // Reached after an error too, since the catch only prints it. Without this call host.Run
        // would go on and the bench would hang.
        engine.Quit();
    }

    private async Task Enter()
    {
        frames.Clear();
        double clicked = SinceStart();
        HotFixMode.GameModel.GetModel<AccountModel>().LoginAccount(account, PlayBench.Account);
        // A mask that is still null doesn't match the pattern, so the wait ends only when the mask
        // exists and its owner is switched off.
        await Until(static () => HotFixMode.UI.GetUIView<MainView>() is not null && HotFix.Kestrav.EXTool.screenCutMask is { Owner.ActiveSelf: false });
        Tell("from the click to the main screen (s)", SinceStart() - clicked);
        await Seconds(3);
        Tell("longest frame on entering (ms)", frames.Max());
        // What the role has earned while it was away.
        CloseWindows();
    }

    /// <summary>The main screen in front, behind another window and hidden.</summary>
    private async Task MeasureLoad()
    {
        double entered = engine.Clock.RealTime;
        await Seconds(10);
        // Drops what was noted while the screen settled, so that the two frame figures below
        // belong to the window in front.
        frames.Clear();
        await MeasureLoad("in front");
        Tell("longest frame on the main screen (ms)", frames.Max());
        Tell($"frames over 25 ms there, of {SecondsMeasured} s", frames.Count(static frame => frame > 25));
        var window = new OwnWindow();
        window.LoseFocus();
        await MeasureLoad("without focus");
        window.Hide();
        await MeasureLoad("hidden");
        // Shown again before the memory is read and before PlayAsync opens other windows.
        window.Show();
        await Until(() => engine.Clock.RealTime - entered >= SecondsUntilMemory);
        Tell("memory after a minute (MB)", Environment.WorkingSet / 1e6);
    }

    private async Task MeasureLoad(string how)
    {
        await Seconds(2);
        var before = Environment.CpuUsage.TotalTime;
        double start = engine.Clock.RealTime;
        await Seconds(SecondsMeasured);
        // Divides by the time that really passed, as a delay can last longer than asked. Half a
        // second of work in 10 s gives 5; two busy cores give 200.
        Tell($"processor, {how} (% of a core)", (Environment.CpuUsage.TotalTime - before).TotalSeconds / (engine.Clock.RealTime - start) * 100);
    }

    private async Task MeasureWindow(string name, Action open)
    {
        // Cleared before the window opens, so that the work of opening it counts. The frames of
        // closing it fall into the pause at the end and are cleared by the next call.
        frames.Clear();
        open();
        await Seconds(1);
        Tell(PlayBench.Window + name, frames.Max());
        CloseWindows();
        await Seconds(0.3);
    }

    private void SavePicture()
    {
        // The same size as WindowSize, drawn once more into memory instead of being read from the
        // window.
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        engine.Draw(surface.Canvas, 540, 960);
        using var image = surface.Snapshot();
        using var encoded = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(picture, encoded.ToArray());
    }

    private Task Seconds(double seconds) => engine.Scheduler.Delay((int)(seconds * 1000));

    private async Task Until(Func<bool> isSo)
    {
        // Asks first, so a condition that already holds costs no delay. Waiting through the
        // scheduler lets frames go on meanwhile.
        while (!isSo())
            await engine.Scheduler.Delay(5);
    }
}
