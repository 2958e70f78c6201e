using ICSharpCode.SharpZipLib.Zip;

namespace GameFramework.Kestrav;

/// <summary>Raised while an update pack is unpacked.</summary>
public sealed class UnZipEventArg : GameEventArgs<UnZipEventArg>
{
    public const int Finished = 1;
    public const int EntryUnpacked = 2;

    /// <summary>Whether the pack was unpacked to its end.</summary>
    public bool result;

    /// <summary><see cref="Finished"/> or <see cref="EntryUnpacked"/>.</summary>
    public int type;

    /// <summary>What the unpacked entry took up in the pack.</summary>
    public long compressedSize;
}

/// <summary>Tells the game's thread how far another one has unpacked a pack.</summary>
public sealed class UnZipResult(FrameScheduler scheduler) : ZipHelper.UnzipCallback
{
    public bool OnPreUnzip(ZipEntry entry) => true;

    public void OnPostUnzip(ZipEntry entry) =>
        Raise(new UnZipEventArg { type = UnZipEventArg.EntryUnpacked, compressedSize = Math.Max(0, entry.CompressedSize) });

    public void OnFinished(bool result) => Raise(new UnZipEventArg { type = UnZipEventArg.Finished, result = result });

    private void Raise(UnZipEventArg args) => scheduler.Post(_ => GameMode.Event.Trigger(this, args), null);
}
