using System.Diagnostics;
using ContentBuilder.Figures;
using SkiaSharp;

namespace Bench;

/// <summary>
/// Frame time and allocation of a full screen, beside a bare loop that draws the same things. Both take turns, so that whatever
/// else the machine does slows both. What counts for players is <see cref="BattleBench"/>.
/// </summary>
internal static class FrameBench
{
    private const int Width = 540;
    private const int Frames = 300;
    private const int WarmUp = 60;
    private const double HighestRatio = 1.5;

    /// <summary>The engine itself allocates nothing; the surface takes each frame down in a few objects of the drawing library.</summary>
    private const long MostBytes = 2048;

    public static int Run()
    {
        using var surface = new Surface(Width);
        using var picture = DrawPicture();
        var figures = BuildFigures();
        using var screen = new FullScreen(new Texture("bench", picture), figures);
        var bare = new BareLoop(picture, figures);
        double[] game = new double[Frames], update = new double[Frames], loop = new double[Frames];
        long allocated = 0;
        for (int i = -WarmUp; i < Frames; i++)
        {
            int frame = Math.Max(i, 0);
            long start = Stopwatch.GetTimestamp();
            surface.Begin();
            long before = GC.GetAllocatedBytesForCurrentThread();
            screen.Move(i + WarmUp, 0);
            screen.Engine.RunFrame(1 / 60.0);
            update[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            surface.Draw(screen.Engine);
            screen.Engine.EndFrame();
            if (i >= 0)
                allocated += GC.GetAllocatedBytesForCurrentThread() - before;
            surface.Finish();
            game[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

            start = Stopwatch.GetTimestamp();
            bare.Draw(surface.Begin(), surface.Width, i + WarmUp);
            surface.Finish();
            loop[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        double ratio = Median(game) / Median(loop);
        Console.WriteLine($"{surface.Kind} surface {surface.Width} x {surface.Height}, {screen.Engine.DrawList.Count} renderers, median of {Frames} frames");
        Console.WriteLine($"game        {Median(game):0.00} ms, of which update {Median(update):0.00} ms");
        Console.WriteLine($"bare loop   {Median(loop):0.00} ms");
        Console.WriteLine($"ratio       {ratio:0.00} (at most {HighestRatio})");
        Console.WriteLine($"allocation  {allocated / Frames} bytes a frame (at most {MostBytes})");
        Console.WriteLine("without the GPU:");
        Console.WriteLine($"nothing changes                    {Measure(screen, surface, static _ => { }):0.00} ms");
        Console.WriteLine($"10 texts change in each frame      {Measure(screen, surface, i => screen.Move(i, 10)):0.00} ms");
        Console.WriteLine($"an object comes or goes each frame {Measure(screen, surface, i => screen.Texts[0].Owner.SetActive(i % 2 == 0)):0.00} ms");
        return ratio <= HighestRatio && allocated / Frames <= MostBytes ? 0 : 1;
    }

    /// <summary>The game's own share of a frame, without the GPU, in which something changes that a steady frame has not.</summary>
    private static double Measure(FullScreen screen, Surface surface, Action<int> change)
    {
        double[] times = new double[Frames];
        for (int i = 0; i < Frames; i++)
        {
            long start = Stopwatch.GetTimestamp();
            change(i);
            screen.Engine.RunFrame(1 / 60.0);
            surface.Begin();
            surface.Draw(screen.Engine);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            screen.Engine.EndFrame();
            surface.Finish();
        }
        return Median(times);
    }

    private static double Median(double[] times) => times.Order().ElementAt(times.Length / 2);

    private static SkeletonData[] BuildFigures()
    {
        var kit = new FigureKit("content");
        return [.. kit.FigurePaths().Take(FullScreen.FigureCount).Select(path => FigureBuilder.Build(kit, path))];
    }

    /// <summary>A round figure on the left, a framed panel on the right.</summary>
    private static SKImage DrawPicture()
    {
        using var surface = SKSurface.Create(new SKImageInfo(256, 128));
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(0xE8, 0x4A, 0x30) };
        surface.Canvas.DrawCircle(64, 64, 60, paint);
        paint.Color = new SKColor(0x3D, 0x2A, 0x6B);
        surface.Canvas.DrawRoundRect(SKRect.Create(128, 0, 128, 128), 30, 30, paint);
        return surface.Snapshot();
    }
}
