using SkiaSharp;

namespace Engine;

/// <summary>
/// A picture that keeps its packed bytes, and its pixels only while somebody looks at them: most pictures of the game belong to
/// screens that are closed, and pixels take twenty times the room.
/// </summary>
internal sealed class PackedPicture(ReadOnlyMemory<byte> packed, Func<ReadOnlyMemory<byte>, SKImage> unpack) : IDisposable
{
    /// <summary>How often <see cref="RestAll"/> may pass by before pixels that nobody looked at are given back.</summary>
    private const int Patience = 3;

    /// <summary>Pictures with fewer packed bytes are there in a moment, so nobody goes without them.</summary>
    private const int Small = 16 << 10;

    /// <summary>All processors at once would be done sooner, but hold up the frames: they keep asking for memory, and so do these.</summary>
    private const int MostBeside = 2;

    private static readonly HashSet<PackedPicture> Awake = [];
    private static readonly TaskFactory Beside = new(new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, MostBeside).ConcurrentScheduler);
    private static int now;

    private Task<SKImage>? unpacking;
    private SKImage? image;
    private int lastLook;

    /// <summary>Whether large pictures are unpacked beside the frames, as a host wants it whose player would see frames come late.</summary>
    public static bool UnpacksBeside { get; set; }

    /// <summary>The pixels, unpacked in this call if need be.</summary>
    public SKImage Image
    {
        get
        {
            lastLook = now;
            return image ??= Take();
        }
    }

    public bool IsAwake => image is not null || unpacking is { IsCompleted: true };

    /// <summary>The pixels, or null while they are unpacked beside the frames.</summary>
    public SKImage? Glance()
    {
        lastLook = now;
        if (image is not null || packed.Length < Small || Unpack().IsCompleted)
            return Image;
        return null;
    }

    /// <summary>Begins to unpack beside the frames. Completed at once where pictures are only unpacked when they are drawn.</summary>
    public Task Unpack()
    {
        lastLook = now;
        if (!UnpacksBeside || image is not null)
            return Task.CompletedTask;
        lock (Awake)
        {
            if (unpacking is null)
                Awake.Add(this);
            return unpacking ??= Beside.StartNew(() => unpack(packed));
        }
    }

    /// <summary>Waits for everything that is being unpacked: the first frame of a program has nothing to show in the place of a picture.</summary>
    public static void WaitForAll()
    {
        Task[] unfinished;
        lock (Awake)
            unfinished = [.. Awake.Select(static picture => picture.unpacking).OfType<Task>()];
        Guard.Run(unfinished, Task.WaitAll);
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
        Drop();
    }

    private bool Rest()
    {
        if (now - lastLook <= Patience || unpacking is { IsCompleted: false })
            return false;
        Drop();
        return true;
    }

    private void Drop()
    {
        if (unpacking is { IsCompletedSuccessfully: true })
            unpacking.Result.Dispose();
        image?.Dispose();
        (image, unpacking) = (null, null);
    }

    private SKImage Take()
    {
        lock (Awake)
            Awake.Add(this);
        var ready = unpacking is null ? unpack(packed) : unpacking.GetAwaiter().GetResult();
        unpacking = null;
        return ready;
    }
}
