using SkiaSharp;

namespace EngineTests.Skeletons;

/// <summary>A red box of 120 x 240 units that stands at its origin, with a hand above it and the clips "idle", "nod" and "wave".</summary>
internal static class SampleSkeleton
{
    public static SkeletonData Create()
    {
        using var surface = SKSurface.Create(new SKImageInfo(8, 8));
        surface.Canvas.Clear(SKColors.Red);
        using var texture = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
        var idle = new SkeletonClip("idle", 2, true, [], []);
        var nod = new SkeletonClip("nod", 1, false,
            [new SkeletonCurve(0, BoneProperty.Turn, [0, 0.5f, 1], [0, 90, 0], false)],
            [new SkeletonSwitch(0, [0.4f], [1])]);
        var wave = new SkeletonClip("wave", 0.5f, true, [new SkeletonCurve(1, BoneProperty.Y, [0, 0.25f, 0.5f], [0, 4, 0], true)], []);
        return new SkeletonData("test",
            [new BoneData("body", -1, 0, 0), new BoneData("hand", 0, 0, -10)],
            [new SlotData("face", 0, 0)],
            [new PictureData("open", new SKRectI(0, 0, 4, 4), new SKRect(-60, -240, 60, 0)), new PictureData("shut", new SKRectI(4, 0, 8, 4), new SKRect(-60, -240, 60, 0))],
            [idle, nod, wave], texture.ToArray());
    }
}
