/*
 * Turns each added devil into a flat, rimmed silhouette and writes them all as sprites of one
 * atlas. Add only collects, and Digests joins the digests without building a figure; Build is what
 * asks each Lazy for its skeleton. Places and sprites share the index of the list, so the order of
 * adding is the order of the sprites.
 */
using ContentBuilder.Art;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>The shapes of all devils in one atlas, for the handbook to show whom the player hasn't met yet.</summary>
internal sealed class OutlineAtlas
{
    public const string Name = "Handbook_devil";
    public const int Size = 150;

    private const int Gap = 2;

    // Dark on a card, with a rim that stands out.
    private static readonly SKColor Filling = SKColor.Parse("#1c1135");
    private static readonly SKColor Rim = SKColor.Parse("#7d5fc0");

    private readonly List<(string Id, string Digest, Lazy<SkeletonData> Figure)> devils = [];

    public string Digests => string.Join(' ', devils.Select(static devil => devil.Digest));

    public void Add(string id, string digest, Lazy<SkeletonData> figure) => devils.Add((id, digest, figure));

    public byte[] Build()
    {
        var (size, places) = ShelfPacker.Pack([.. devils.Select(static _ => new SKSizeI(Size, Size))], Gap);
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        // SrcIn keeps the picture's alpha and replaces its colours, so only the shape is left,
        // soft edges included.
        using var filling = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(Filling, SKBlendMode.SrcIn) };
        // The inner filter runs first: the picture is tinted, then grown by 2 pixels on every
        // side.
        using var rim = new SKPaint { ImageFilter = SKImageFilter.CreateDilate(2, 2, SKImageFilter.CreateColorFilter(SKColorFilter.CreateBlendMode(Rim, SKBlendMode.SrcIn))) };
        var sprites = new AtlasSprite[devils.Count];
        for (int i = 0; i < sprites.Length; i++)
        {
            var place = SKRectI.Create(places[i].X, places[i].Y, Size, Size);
            using var picture = FigureRenderer.RenderIcon(devils[i].Figure.Value, Size - 8, FigureCrop.Full);
            // The rim must come first, for the filling then covers all but its outer band. With
            // the icon 4 pixels inside its place, a rim of 2 stays within it.
            surface.Canvas.DrawImage(picture, place.Left + 4, place.Top + 4, SKSamplingOptions.Default, rim);
            surface.Canvas.DrawImage(picture, place.Left + 4, place.Top + 4, SKSamplingOptions.Default, filling);
            sprites[i] = new AtlasSprite(devils[i].Id, place, Size, Size, default);
        }
        return AtlasFormat.Write(sprites, PictureFile.Encode(surface));
    }
}
