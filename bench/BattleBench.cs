using System.Diagnostics;
using SkiaSharp;

namespace Bench;

/// <summary>
/// A full battle above a full board: what the player sees all day. Counts the processor's time, which other programs hardly change,
/// beside the time that passes, and compares it with the drawing library playing the same pictures without a game.
/// </summary>
internal static class BattleBench
{
    private const int Frames = 240;
    private const int WarmUp = 240;
    private const int FramesInSecond = 60;

    /// <param name="picture">a file to look at what was measured</param>
    public static int Run(string? picture = null)
    {
        using var scene = new BattleScene();
        if (picture is not null)
            Save(scene, picture);
        // Half of eight processors stay free for whatever else the player does.
        bool isQuick = Measure(scene, 540) <= 4;
        Measure(scene, 1080);
        long allocated = MeasureQuietSecond(scene);
        Console.WriteLine($"a second without a hit allocates {allocated} bytes");
        return isQuick && allocated == 0 ? 0 : 1;
    }

    /// <summary>Returns how many processors are busy at sixty frames a second.</summary>
    private static double Measure(BattleScene scene, int width)
    {
        using var surface = new Surface(width);
        double[] times = new double[Frames];
        var before = TimeSpan.Zero;
        for (int i = -WarmUp; i < Frames; i++)
        {
            if (i == 0)
                before = Environment.CpuUsage.TotalTime;
            long start = Stopwatch.GetTimestamp();
            scene.Fight();
            scene.Engine.RunFrame(1.0 / FramesInSecond);
            surface.Begin();
            surface.Draw(scene.Engine);
            scene.Engine.EndFrame();
            surface.Finish();
            times[Math.Max(i, 0)] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        double busy = (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Frames;
        Console.WriteLine($"battle, {surface.Kind} surface {surface.Width} x {surface.Height}: {busy:0.0} ms of processor time a frame, "
            + $"{busy * FramesInSecond / 1000:0.0} processors at {FramesInSecond} frames a second; {times.Order().ElementAt(Frames / 2):0.0} ms pass");
        double bare = MeasureBare(scene, surface);
        Console.WriteLine($"    the drawing library alone: {bare:0.0} ms, ratio {busy / bare:0.00}");
        return busy * FramesInSecond / 1000;
    }

    /// <summary>The processor's time for a frame that is only played back.</summary>
    private static double MeasureBare(BattleScene scene, Surface surface)
    {
        var frames = new SKPicture[FramesInSecond];
        for (int i = 0; i < frames.Length; i++)
        {
            scene.Fight();
            scene.Engine.RunFrame(1.0 / FramesInSecond);
            using var recorder = new SKPictureRecorder();
            scene.Engine.Draw(recorder.BeginRecording(SKRect.Create(surface.Width, surface.Height)), surface.Width, surface.Height);
            scene.Engine.EndFrame();
            frames[i] = recorder.EndRecording();
        }
        var before = Environment.CpuUsage.TotalTime;
        for (int i = 0; i < Frames; i++)
        {
            surface.Begin().DrawPicture(frames[i % frames.Length]);
            surface.Finish();
        }
        double busy = (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Frames;
        foreach (var frame in frames)
            frame.Dispose();
        return busy;
    }

    private static long MeasureQuietSecond(BattleScene scene)
    {
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        long before = 0;
        // The last numbers must be gone first.
        for (int i = -3 * FramesInSecond; i < FramesInSecond; i++)
        {
            if (i == 0)
                before = GC.GetAllocatedBytesForCurrentThread();
            scene.Engine.RunFrame(1.0 / FramesInSecond);
            scene.Engine.Draw(surface.Canvas, 540, 960);
            scene.Engine.EndFrame();
        }
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    private static void Save(BattleScene scene, string file)
    {
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        for (int i = 0; i < FramesInSecond; i++)
        {
            scene.Fight();
            scene.Engine.RunFrame(1.0 / FramesInSecond);
            scene.Engine.Draw(surface.Canvas, 540, 960);
            scene.Engine.EndFrame();
        }
        using var image = surface.Snapshot();
        using var encoded = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, encoded.ToArray());
    }
}
