using SkiaSharp;

namespace Engine;

/// <summary>
/// A picture that keeps its packed bytes, and its pixels only while somebody looks at them: most pictures of the game belong to
/// screens that are closed, and pixels take twenty times the room.
/// </summary>
internal sealed class PackedPicture(ReadOnlyMemory<byte> packed, Func<ReadOnlyMemory<byte>, SKImage> unpack) : IDisposable
{
    /// <summary>How often <see cref="RestAll"/> may pass by before pixels that nobody looked at are given back.</summary>
    private const int Patience = 6;

    private static readonly HashSet<PackedPicture> Awake = [];
    private static int now;

    private SKImage? image;
    private int lastLook;

    public SKImage Image
    {
        get
        {
            lastLook = now;
            return image ?? Wake();
        }
    }

    /// <summary>Gives back what nobody has looked at for long. To be called every few seconds, between frames. True when that was something.</summary>
    public static bool RestAll()
    {
        now++;
        lock (Awake)
            return Awake.RemoveWhere(static picture => picture.Rest()) > 0;
    }

    public void Dispose()
    {
        lock (Awake)
            Awake.Remove(this);
        image?.Dispose();
        image = null;
    }

    private bool Rest()
    {
        if (now - lastLook <= Patience)
            return false;
        image?.Dispose();
        image = null;
        return true;
    }

    private SKImage Wake()
    {
        image = unpack(packed);
        lock (Awake)
            Awake.Add(this);
        return image;
    }
}
