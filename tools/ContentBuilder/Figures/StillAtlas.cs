using ContentBuilder.Art;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>All devils standing still, in one atlas: the handbook shows so many at once that living figures would cost too much.</summary>
internal sealed class StillAtlas
{
    public const string Name = "Handbook_devil";
    public const int Size = 150;

    private readonly List<(string Id, string Digest, Lazy<SkeletonData> Figure)> devils = [];

    public string Digests => string.Join(' ', devils.Select(static devil => devil.Digest));

    public void Add(string id, string digest, Lazy<SkeletonData> figure) => devils.Add((id, digest, figure));

    public byte[] Build() => AtlasFormat.Write([.. devils.AsParallel().AsOrdered().Select(static devil =>
    {
        using var picture = FigureRenderer.RenderIcon(devil.Figure.Value, Size, FigureCrop.Full);
        return new AtlasSprite(devil.Id, PictureFile.Encode(picture), new SKSizeI(Size, Size), Size, Size, default);
    })]);
}
