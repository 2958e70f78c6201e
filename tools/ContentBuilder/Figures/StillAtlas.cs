using ContentBuilder.Art;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>All devils standing still, in one atlas: the handbook shows so many at once that living figures would cost too much.</summary>
internal sealed class StillAtlas
{
    public const string Name = "Handbook_devil";
    public const int Size = 150;

    private const int Gap = 2;

    private readonly List<(string Id, string Digest, Lazy<SkeletonData> Figure)> devils = [];

    public string Digests => string.Join(' ', devils.Select(static devil => devil.Digest));

    public void Add(string id, string digest, Lazy<SkeletonData> figure) => devils.Add((id, digest, figure));

    public byte[] Build()
    {
        var (size, places) = ShelfPacker.Pack([.. devils.Select(static _ => new SKSizeI(Size, Size))], Gap);
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        var sprites = new AtlasSprite[devils.Count];
        for (int i = 0; i < sprites.Length; i++)
        {
            var place = SKRectI.Create(places[i].X, places[i].Y, Size, Size);
            using var picture = FigureRenderer.RenderIcon(devils[i].Figure.Value, Size, FigureCrop.Full);
            surface.Canvas.DrawImage(picture, place.Left, place.Top, SKSamplingOptions.Default);
            sprites[i] = new AtlasSprite(devils[i].Id, place, Size, Size, default);
        }
        return AtlasFormat.Write(sprites, PictureFile.Encode(surface));
    }
}
