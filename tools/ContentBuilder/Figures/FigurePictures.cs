using ContentBuilder.Art;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>Draws a figure's pictures, cuts away what is empty around them and packs them into one texture.</summary>
internal sealed class FigurePictures(SvgRasterizer rasterizer, float shownSize)
{
    /// <summary>Pixels for one unit on the screen: enough for a window on a dense display, or a figure shown a little larger.</summary>
    private const float Density = 1.5f;

    private const float Outline = 8;

    private readonly List<(string Slot, string Name, string Identity, SKImage Image, SKRectI Used, SKRect Target)> drawn = [];

    /// <summary>Adds a picture for a slot and returns its number; both halves of a pair share one.</summary>
    public int Add(string slot, PartDrawing part, string name, PartLook look)
    {
        // A figure that is shown large has a thinner line in its own units, yet still a stronger one on the screen.
        float outline = Outline / (look.Scale * MathF.Sqrt(shownSize));
        var drawing = part.Extract(name, outline, look);
        float density = Density * shownSize * look.Scale;
        var image = rasterizer.Rasterize(drawing, part.File, density);
        var used = UsedArea(image);
        if (used.IsEmpty)
            throw new ContentException(part.File, 1, $"the picture \"{name}\" is empty");
        if (used.Left == 0 || used.Top == 0 || used.Right == image.Width || used.Bottom == image.Height)
            throw new ContentException(part.File, 1, $"the picture \"{name}\" runs over the edge of the viewBox");
        // A clear edge all around keeps turned pictures smooth.
        used.Inflate(1, 1);
        var box = part.ViewBox;
        var target = new SKRect(box.Left + used.Left / density, box.Top + used.Top / density, box.Left + used.Right / density, box.Top + used.Bottom / density);
        string identity = $"{part.File} {name} {look}";
        drawn.Add((slot, name, identity, image, used, target));
        return drawn.Count - 1;
    }

    public int? Find(string slot, string name)
    {
        int index = drawn.FindIndex(picture => picture.Slot == slot && picture.Name == name);
        return index < 0 ? null : index;
    }

    public (byte[] Texture, PictureData[] Pictures) Pack()
    {
        // The halves of a pair are equal, so they are stored once.
        var stored = drawn.DistinctBy(picture => picture.Identity).ToList();
        var (size, places) = ShelfPacker.Pack([.. stored.Select(picture => picture.Used.Size)]);
        var sources = new Dictionary<string, SKRectI>();
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        for (int i = 0; i < stored.Count; i++)
        {
            var source = SKRectI.Create(places[i], stored[i].Used.Size);
            surface.Canvas.DrawImage(stored[i].Image, stored[i].Used, source, SKSamplingOptions.Default);
            sources[stored[i].Identity] = source;
        }
        using var image = surface.Snapshot();
        using var pixels = image.PeekPixels();
        using var encoded = pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, 92))
            ?? throw new InvalidOperationException($"a texture of {size.Width} x {size.Height} pixels can't be stored");
        return (encoded.ToArray(), [.. drawn.Select(picture => new PictureData(picture.Name, sources[picture.Identity], picture.Target))]);
    }

    private static SKRectI UsedArea(SKImage image)
    {
        using var pixels = image.PeekPixels();
        var colours = pixels.GetPixelSpan<uint>();
        int stride = pixels.RowBytes / sizeof(uint);
        int left = image.Width, top = image.Height, right = 0, bottom = 0;
        for (int y = 0; y < image.Height; y++)
        {
            var row = colours.Slice(y * stride, image.Width);
            int first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }
        return right == 0 ? SKRectI.Empty : new SKRectI(left, top, right, bottom);
    }
}
