using SkiaSharp;

namespace Engine;

/// <summary>
/// What all figures of one kind share: bones, slots, pictures and clips. Never changes, so many poses can use it at once.
/// The texture is decoded when it is first drawn; lengths and bounds are there without it.
/// Its name is the one it was loaded by: code compares it to see whether a figure is already shown.
/// </summary>
public sealed class SkeletonData : Asset
{
    private readonly Dictionary<string, SkeletonClip> clips = new(StringComparer.Ordinal);
    private readonly byte[] encodedTexture;
    private readonly PackedPicture picture;

    public SkeletonData(string name, BoneData[] bones, SlotData[] slots, PictureData[] pictures, IEnumerable<SkeletonClip> clips, byte[] texture)
    {
        Name = name;
        Bones = bones;
        Slots = slots;
        Pictures = pictures;
        encodedTexture = texture;
        picture = new PackedPicture(texture, _ => Decode());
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

    public SKImage Texture => picture.Image;

    public static SkeletonData Load(string name, byte[] bytes) => SkeletonFormat.Read(name, bytes);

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

    protected override void Release() => picture.Dispose();

    private SKImage Decode()
    {
        using var encoded = SKImage.FromEncodedData(encodedTexture)
            ?? throw new InvalidDataException($"The skeleton \"{Name}\" is damaged: its texture can't be read.");
        return encoded.ToRasterImage(true);
    }
}
