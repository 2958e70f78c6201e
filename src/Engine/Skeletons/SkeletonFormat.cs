/*
 * Turns a SkeletonData into one block of bytes and back. Write and Read go through the same
 * sequence: mark, bones, pictures, slots, clips, then the length and bytes of the encoded texture.
 * The order matters, because slots are checked against the bones and pictures already read, and
 * clips against all three. Nothing in the bytes names a field, so a change to one side needs the
 * same change on the other. Read's helpers throw as soon as a value breaks a rule, and Read wraps
 * that into one exception with the skeleton's name.
 */
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>The skeleton asset as bytes. Reading checks everything, so a damaged file is refused here and never draws nonsense later.</summary>
public static class SkeletonFormat
{
    /// <summary>
    /// BinaryWriter puts the low byte first, so the file begins with these four letters in reading
    /// order.
    /// </summary>
    private const uint Mark = 0x314B534B; // "KSK1"
    /// <summary>
    /// Limits lists and keys when reading. Counts are stored in 16 bits and could claim up to 65535
    /// entries, so they are compared with this before an array is made.
    /// </summary>
    private const int MaximumCount = 4096;
    private const float ShortestClip = 0.01f;
    private const float LongestClip = 600;

    /// <summary>
    /// The texture goes out still encoded, just as the skeleton holds it, so writing never decodes
    /// or recompresses it.
    /// </summary>
    public static byte[] Write(SkeletonData data)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream, Encoding.UTF8);
        writer.Write(Mark);
        writer.Write((ushort)data.Bones.Count);
        foreach (var bone in data.Bones)
        {
            writer.Write(bone.Name);
            // Signed, because a bone without a parent stores -1; the same holds for the picture of
            // a slot.
            writer.Write((short)bone.Parent);
            WriteAll(writer, [bone.X, bone.Y, bone.Turn, bone.ScaleX, bone.ScaleY]);
        }
        writer.Write((ushort)data.Pictures.Count);
        foreach (var picture in data.Pictures)
        {
            writer.Write(picture.Name);
            foreach (int edge in (int[])[picture.Source.Left, picture.Source.Top, picture.Source.Right, picture.Source.Bottom])
                writer.Write((ushort)edge);
            WriteAll(writer, [picture.Target.Left, picture.Target.Top, picture.Target.Right, picture.Target.Bottom]);
        }
        writer.Write((ushort)data.Slots.Count);
        foreach (var slot in data.Slots)
        {
            writer.Write(slot.Name);
            writer.Write((short)slot.Bone);
            writer.Write((short)slot.Picture);
        }
        writer.Write((ushort)data.Clips.Count);
        foreach (var clip in data.Clips)
            WriteClip(writer, clip);
        writer.Write(data.EncodedTexture.Length);
        writer.Write(data.EncodedTexture.Span);
        writer.Flush();
        return stream.ToArray();
    }

    /// <summary>The skeleton keeps a part of the bytes, so they must not change.</summary>
    public static SkeletonData Read(string name, ReadOnlyMemory<byte> bytes)
    {
        // Uses the array behind the memory without copying where there is one. The offset counts,
        // as the memory may begin in the middle of a larger array; the stream's position still
        // starts at 0.
        var file = MemoryMarshal.TryGetArray(bytes, out var array) ? array : new ArraySegment<byte>(bytes.ToArray());
        using var reader = new BinaryReader(new MemoryStream(file.Array!, file.Offset, file.Count, writable: false), Encoding.UTF8);
        try
        {
            if (bytes.Length < 4 || reader.ReadUInt32() != Mark)
                throw new InvalidDataException("it doesn't begin like a skeleton");
            // The bone's own index serves as the limit for its parent, so parents must come first:
            // bone 0 can only have -1, bone 3 can have -1 to 2. This also rules out circles.
            var bones = ReadMany(reader, (r, index) => new BoneData(r.ReadString(), Index(r, index, "parent"), Number(r), Number(r), Number(r), Number(r), Number(r)));
            var pictures = ReadMany(reader, (r, _) => new PictureData(r.ReadString(),
                new SKRectI(r.ReadUInt16(), r.ReadUInt16(), r.ReadUInt16(), r.ReadUInt16()), new SKRect(Number(r), Number(r), Number(r), Number(r))));
            var slots = ReadMany(reader, (r, _) => new SlotData(r.ReadString(), Index(r, bones.Length, "bone", allowNone: false), Index(r, pictures.Length, "picture")));
            var clips = ReadMany(reader, (r, _) => ReadClip(r, bones.Length, slots.Length, pictures.Length));
            // The texture must fill the rest exactly. With 1000 bytes and the position at 200
            // after this number, only 800 passes; bytes left over are refused like missing ones,
            // and so is a negative length.
            int length = reader.ReadInt32();
            if (length != bytes.Length - reader.BaseStream.Position)
                throw new InvalidDataException("its texture is cut off");
            var skeleton = new SkeletonData(name, bones, slots, pictures, clips, bytes[^length..]);
            // Only the texture's dimensions are needed to see that each picture lies within it, so
            // its pixels stay packed.
            var size = SKRectI.Create(skeleton.TextureSize);
            return Array.TrueForAll(pictures, picture => size.Contains(picture.Source))
                ? skeleton
                : throw new InvalidDataException("its texture can't be read, or is too small");
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or ArgumentException or FormatException)
        {
            // Also covers what others throw: a stream that ends too soon, a curve without keys or
            // with times that don't rise, two clips of one name. Messages are clauses without a
            // full stop, because they are set into this sentence.
            throw new InvalidDataException($"The skeleton \"{name}\" is damaged: {fault.Message}.", fault);
        }
    }

    /// <summary>
    /// One count serves both times and values, or times and pictures. Slopes aren't stored;
    /// SkeletonCurve works them out again when read.
    /// </summary>
    private static void WriteClip(BinaryWriter writer, SkeletonClip clip)
    {
        writer.Write(clip.Name);
        writer.Write(clip.Length);
        writer.Write(clip.Cyclic);
        writer.Write((ushort)clip.Curves.Length);
        foreach (var curve in clip.Curves)
        {
            writer.Write((short)curve.Bone);
            writer.Write((byte)curve.Property);
            writer.Write((ushort)curve.Times.Length);
            WriteAll(writer, curve.Times);
            WriteAll(writer, curve.Values);
        }
        writer.Write((ushort)clip.Switches.Length);
        foreach (var change in clip.Switches)
        {
            writer.Write((short)change.Slot);
            writer.Write((ushort)change.Times.Length);
            WriteAll(writer, change.Times);
            foreach (int picture in change.Pictures)
                writer.Write((short)picture);
        }
    }

    private static SkeletonClip ReadClip(BinaryReader reader, int bones, int slots, int pictures)
    {
        string name = reader.ReadString();
        float length = Number(reader);
        // Number has already refused NaN, which would slip through this comparison.
        if (length is < ShortestClip or > LongestClip)
            throw new InvalidDataException($"the clip \"{name}\" has no sensible length");
        bool cyclic = reader.ReadBoolean();
        var curves = ReadMany(reader, (r, _) =>
        {
            int bone = Index(r, bones, "bone", allowNone: false);
            byte property = r.ReadByte();
            // Properties are stored by their enum number, 0 to 5, so reordering BoneProperty would
            // change the meaning of existing files.
            if (property > (byte)BoneProperty.Alpha)
                throw new InvalidDataException($"the clip \"{name}\" moves an unknown property");
            int count = r.ReadUInt16();
            // Arguments are evaluated from left to right, so the times are read before the values,
            // as they were written.
            return new SkeletonCurve(bone, (BoneProperty)property, Numbers(r, count), Numbers(r, count), cyclic);
        });
        var switches = ReadMany(reader, (r, _) =>
        {
            int slot = Index(r, slots, "slot", allowNone: false);
            int count = r.ReadUInt16();
            float[] times = Numbers(r, count);
            int[] shown = new int[count];
            // Here -1 is allowed and hides the slot from that key on.
            for (int i = 0; i < count; i++)
                shown[i] = Index(r, pictures, "picture");
            return new SkeletonSwitch(slot, times, shown);
        });
        return new SkeletonClip(name, length, cyclic, curves, switches);
    }

    /// <summary>
    /// Reads a 16-bit count and then that many entries; 0 gives an empty array.
    /// </summary>
    private static T[] ReadMany<T>(BinaryReader reader, Func<BinaryReader, int, T> read)
    {
        int count = reader.ReadUInt16();
        if (count > MaximumCount)
            throw new InvalidDataException($"{count} entries are more than a skeleton has");
        var all = new T[count];
        for (int i = 0; i < count; i++)
            all[i] = read(reader, i);
        return all;
    }

    /// <summary>
    /// With a count of 3 it accepts -1 to 2, or 0 to 2 without allowNone.
    /// </summary>
    private static int Index(BinaryReader reader, int count, string what, bool allowNone = true)
    {
        int index = reader.ReadInt16();
        return index < count && index >= (allowNone ? -1 : 0) ? index : throw new InvalidDataException($"a {what} number is out of range");
    }

    private static float Number(BinaryReader reader)
    {
        float number = reader.ReadSingle();
        return float.IsFinite(number) ? number : throw new InvalidDataException("a number is not finite");
    }

    private static float[] Numbers(BinaryReader reader, int count)
    {
        if (count > MaximumCount)
            throw new InvalidDataException("a clip has too many keys");
        float[] numbers = new float[count];
        for (int i = 0; i < count; i++)
            numbers[i] = Number(reader);
        return numbers;
    }

    /// <summary>
    /// Writes no count: the reader knows it from a number stored earlier or from the fixed layout.
    /// </summary>
    private static void WriteAll(BinaryWriter writer, ReadOnlySpan<float> numbers)
    {
        foreach (float number in numbers)
            writer.Write(number);
    }
}
