using SkiaSharp;

namespace Engine;

/// <summary>
/// What all figures of one kind share: bones, slots, pictures and clips. Never changes, so many poses can use it at once.
/// The texture is unpacked when it is first drawn, and only as large as he is shown; lengths and bounds are there without it.
/// Its name is the one it was loaded by: code compares it to see whether a figure is already shown.
/// </summary>
public sealed class SkeletonData : Asset
{
    /// <summary>The sizes in which the texture may be unpacked.</summary>
    private static readonly float[] Shares = [1, 0.5f, 0.25f];

    private readonly Dictionary<string, SkeletonClip> clips = new(StringComparer.Ordinal);
    private readonly ReadOnlyMemory<byte> encodedTexture;

    /// <summary>The texture in each of the <see cref="Shares"/>.</summary>
    private readonly PackedPicture[] sizes;

    public SkeletonData(string name, BoneData[] bones, SlotData[] slots, PictureData[] pictures, IEnumerable<SkeletonClip> clips, ReadOnlyMemory<byte> texture)
    {
        Name = name;
        Bones = bones;
        Slots = slots;
        Pictures = pictures;
        encodedTexture = texture;
        sizes = Array.ConvertAll(Shares, share => new PackedPicture(texture, _ => Decode(share)));
        TextureSize = SKBitmap.DecodeBounds(texture.Span).Size;
        Density = pictures.Length == 0 ? 1 : pictures.Max(static picture => picture.Source.Width / picture.Target.Width);
        foreach (var clip in clips)
            this.clips.Add(clip.Name, clip);
        Bounds = new SkeletonPose(this).MeasureBounds();
    }

    public IReadOnlyList<BoneData> Bones { get; }

    public IReadOnlyList<SlotData> Slots { get; }

    public IReadOnlyList<PictureData> Pictures { get; }

    public IReadOnlyCollection<SkeletonClip> Clips => clips.Values;

    /// <summary>What the setup pose covers, in drawing units with y downwards; the feet stand at (0, 0).</summary>
    public SKRect Bounds { get; }

    public ReadOnlyMemory<byte> EncodedTexture => encodedTexture;

    public SKImage Texture => sizes[0].Image;

    public SKSizeI TextureSize { get; }

    /// <summary>Pixels of the texture for a drawing unit.</summary>
    internal float Density { get; }

    public static SkeletonData Load(string name, ReadOnlyMemory<byte> bytes) => SkeletonFormat.Read(name, bytes);

    public SkeletonClip? FindClip(string name) => clips.GetValueOrDefault(name);

    /// <summary>The clip's length in seconds, 0 when there is none of that name.</summary>
    public float LengthOf(string clip) => FindClip(clip)?.Length ?? 0;

    public int FindBone(string name)
    {
        for (int i = 0; i < Bones.Count; i++)
            if (Bones[i].Name == name)
                return i;
        return -1;
    }

    /// <summary>
    /// The texture as it is needed to draw the figure with so many pixels for one of its units. Copies of it that are smaller still take
    /// time to make, so they are only worth it where the figure would flicker without: for who is tiny even for the smallest size.
    /// </summary>
    internal SKImage GetTexture(float scale, out SKSamplingOptions sampling)
    {
        int wanted = Choose(scale);
        sampling = scale < Density * Shares[^1] / 2 ? DrawContext.Shrunk : DrawContext.Smooth;
        // Who just grows or shrinks is shown as he was until the right size is there.
        var awake = Array.Find(sizes, static size => size.IsAwake);
        return awake is null || sizes[wanted].IsAwake ? sizes[wanted].Image : sizes[wanted].Glance() ?? awake.Image;
    }

    /// <summary>Unpacks beside the frames what it takes to show the figure, with so many pixels for a unit of the screen: mostly he is half as large as he could be.</summary>
    internal Task Unpack(float scale) => sizes[Choose(scale / 2)].Unpack();

    protected override void Release()
    {
        foreach (var size in sizes)
            size.Dispose();
    }

    private int Choose(float scale)
    {
        int chosen = Shares.Length - 1;
        while (chosen > 0 && scale > Density * Shares[chosen] * 2 * Engine.Texture.HalfIsEnough)
            chosen--;
        return chosen;
    }

    private SKImage Decode(float share)
    {
        using var data = SKData.CreateCopy(encodedTexture.Span);
        using var codec = SKCodec.Create(data);
        var size = codec?.GetScaledDimensions(share) ?? SKSizeI.Empty;
        using var bitmap = new SKBitmap(new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        if (codec?.GetPixels(bitmap.Info, bitmap.GetPixels()) != SKCodecResult.Success)
            throw new InvalidDataException($"The skeleton \"{Name}\" is damaged: its texture can't be read.");
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }
}
