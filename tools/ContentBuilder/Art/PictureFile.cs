using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>Pictures as they lie in bundles: without loss, and quick to decode.</summary>
internal static class PictureFile
{
    public static byte[] Encode(SKSurface surface)
    {
        using var image = surface.Snapshot();
        return Encode(image);
    }

    public static byte[] Encode(SKImage image)
    {
        using var pixels = image.PeekPixels();
        using var encoded = pixels?.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub | SKPngEncoderFilterFlags.Up, 6));
        return encoded?.ToArray() ?? throw new InvalidOperationException("The picture can't be encoded");
    }
}
