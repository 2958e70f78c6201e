/*
 * Feeds DrawnSize with frame times through Pass and checks that Fit shrinks the picture only after
 * lasting delay, and restores it when there is time again.
 */
using Engine.Desktop;

namespace EngineTests.Desktop;

public sealed class DrawnSizeTests
{
    private const double Frame = 1 / 60.0;

    [Fact]
    public void AWindowIsDrawnSmallerWhileFramesComeLateAndInFullAgainWhenThereIsTime()
    {
        var size = new DrawnSize();
        // A view that opens takes long for a moment.
        Pass(size, 20, Frame * 3);
        Pass(size, 600, Frame / 2);
        Assert.Equal((1080, 1920), size.Fit(1080, 1920));

        // Late frames shrink it step by step: first to 0.8, 1080 * 0.8 = 864, and in the end to
        // half, but no further. Sizes that are already small stay whole.
        Pass(size, 100, Frame * 1.5);
        Assert.Equal((864, 1536), size.Fit(1080, 1920));
        Pass(size, 1000, Frame * 1.5);
        Assert.Equal((540, 960), size.Fit(1080, 1920));
        Assert.Equal((540, 960), size.Fit(540, 960));
        Assert.Equal((300, 600), size.Fit(300, 600));

        Pass(size, 2000, Frame / 4);
        Assert.Equal((1080, 1920), size.Fit(1080, 1920));
    }

    private static void Pass(DrawnSize size, int frames, double seconds)
    {
        for (int i = 0; i < frames; i++)
            size.Note(seconds, Frame);
    }
}
