/*
 * Starts the game and reports the outcome as exit code: 2 for settings that can't be loaded, 1 for
 * missing fonts or a failure in play, 0 after normal play or when the game is open already. Main
 * secures the data folder, opens the log and checks the fonts before Play sets up server, engine
 * and window. The window then runs frames until the engine quits.
 */
using Engine;
using Engine.Desktop;
using GameFramework.Kestrav;
using SkiaSharp;

namespace Client;

internal static class Program
{
    private static int Main(string[] arguments)
    {
        ProgramSettings settings;
        try
        {
            settings = ProgramSettings.Load(Path.Combine(AppContext.BaseDirectory, "Kestrav.json"), arguments);
        }
        catch (VarnokException error)
        {
            Console.Error.WriteLine(error.Message);
            DesktopHost.Tell("Kestrav", error.Message);
            return 2;
        }

        var folders = settings.DataFolder.Length > 0 ? DataFolders.Below(settings.DataFolder) : DataFolders.ForUser("Kestrav");
        // Comes before the log, which lies in the same folder. As the log is declared later it is
        // closed first, so the folder stays locked until then.
        using var only = OnlyGame.TryBegin(folders.Persistent, out bool hasAnswered);
        if (only is null)
        {
            Console.Error.WriteLine("The game is open already.");
            // A game that has answered brings up its own window; one that hangs can't, so the
            // player is told.
            if (!hasAnswered)
                StartTrouble.TellOpen(LocalizationManager.FromSystem(DesktopHost.SystemLanguages));
            return 0;
        }
        using var log = new LogFile(Path.Combine(folders.Persistent, "logs", "game.log"));
        Log.Written += PrintFault;
        if (!FontBook.CanWrite('D'))
        {
            Log.Error("This system has no fonts, or no fontconfig to find them");
            StartTrouble.TellNoFont(LocalizationManager.FromSystem(DesktopHost.SystemLanguages));
            return 1;
        }
        try
        {
            Play(settings, folders, only);
            return 0;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return 1;
        }
    }

    private static void Play(ProgramSettings settings, DataFolders folders, OnlyGame only)
    {
        using var server = LocalServerProcess.StartFor(settings, folders);
        var engine = new GameEngine(folders: folders);
        using var icon = AppIcon.Draw();
        using var window = new DesktopHost(engine, new WindowOptions("Kestrav")
        {
            AppId = "kestrav", Icon = icon, Margin = new SKColor(0x0B, 0x06, 0x16), UseGpu = !settings.NoGpu,
        });
        try
        {
            OpenFirstScene(engine, settings).AskOwnServer = () => server?.Fault ?? OwnServerFault.None;
            // CallUp only posts to the engine's scheduler, so the listening thread never touches
            // the window itself.
            only.Called += window.CallUp;
            window.Run();
        }
        finally
        {
            // Runs before the usings release window, icon and server, in that order, so the game
            // closes while its window and server still exist.
            engine.Dispose();
        }
    }

    private static GameMode OpenFirstScene(GameEngine engine, ProgramSettings settings)
    {
        try
        {
            return FirstScene.Open(engine, settings);
        }
        catch (Exception error) when (error is VarnokException or System.Text.Json.JsonException or IOException or UnauthorizedAccessException)
        {
            StartTrouble.TellDamaged(LocalizationManager.Choose(engine));
            // Main logs it and returns 1.
            throw;
        }
    }

    private static void PrintFault(LogLine line)
    {
        if (line.Kind is not (LogKind.Info or LogKind.Warning))
            Console.Error.WriteLine($"{line.Kind}: {line.Message}");
    }
}
