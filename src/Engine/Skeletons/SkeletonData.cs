using SkiaSharp;

namespace Engine;

/// <summary>
/// What all figures of one kind share: bones, slots, pictures and clips. Never changes, so many poses can use it at once.
/// The texture is unpacked when it is first drawn, in half its size for those who are shown small; lengths and bounds are there without it.
/// Its name is the one it was loaded by: code compares it to see whether a figure is already shown.
/// </summary>
public sealed class SkeletonData : Asset
{
    private readonly Dictionary<string, SkeletonClip> clips = new(StringComparer.Ordinal);
    private readonly ReadOnlyMemory<byte> encodedTexture;
    private readonly PackedPicture whole;
    private readonly PackedPicture half;

    public SkeletonData(string name, BoneData[] bones, SlotData[] slots, PictureData[] pictures, IEnumerable<SkeletonClip> clips, ReadOnlyMemory<byte> texture)
    {
        Name = name;
        Bones = bones;
        Slots = slots;
        Pictures = pictures;
        encodedTexture = texture;
        whole = new PackedPicture(texture, _ => Decode(1));
        half = new PackedPicture(texture, _ => Decode(0.5f));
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

    public SKImage Texture => whole.Image;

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

    /// <summary>The texture, or half of its size, as it is needed to draw the figure with so many pixels for one of its units.</summary>
    internal SKImage GetTexture(float scale)
    {
        if (scale <= Density * Engine.Texture.HalfIsEnough)
            return whole.IsAwake ? whole.Image : half.Image;
        // Who just grows is shown as he was until the larger picture is there.
        return half.IsAwake ? whole.Glance() ?? half.Image : whole.Image;
    }

    /// <summary>Unpacks beside the frames what it takes to show the figure in its usual size, with so many pixels for a unit of the screen.</summary>
    internal Task Unpack(float scale) => (scale <= Density * Engine.Texture.HalfIsEnough ? half : whole).Unpack();

    protected override void Release()
    {
        whole.Dispose();
        half.Dispose();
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
