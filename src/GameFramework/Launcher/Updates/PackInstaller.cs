using System.Security.Cryptography;

namespace GameFramework.Kestrav;

/// <summary>Downloads packs and moves them into the player's copy of the bundles, and shows how far it is.</summary>
public sealed class PackInstaller(UpdatePanel panel, BundleCopy copy, Attempts attempts, IReadOnlyList<UpdateNode> packs)
{
    private const double SpeedSeconds = 0.3;

    private DownloadFile? download;
    private long finishedBytes;
    private long unpackedBytes;
    private long bytesAtSpeed;
    private double speedTime;

    public long TotalBytes { get; } = packs.Sum(static pack => pack.FileSize);

    private static GameEngine Engine => GameEngine.Current;

    /// <summary>Fetches every pack before the first is unpacked, so that a lost connection changes nothing.</summary>
    public async Task Install()
    {
        panel.ShowProgress(0);
        foreach (var pack in packs)
            await attempts.Insist(() => Download(pack), canPlay: true);
        download = null;
        panel.ShowProgress(1);
        panel.ShowLine(GameMode.Localization.Get("Launcher_7"));
        GameMode.Event.AddListener<UnZipEventArg>(UnZipListener);
        try
        {
            foreach (var pack in packs)
            {
                await attempts.Insist(() => Unpack(pack), canPlay: true);
                // Half moved in, the copy is no game; the next start goes on from there.
                await attempts.Insist(copy.Apply);
                GameMode.Instance.gameVersion = pack.DestVer;
                Guard.Run(PathOf(pack), File.Delete);
            }
        }
        finally
        {
            GameMode.Event.RemoveListener<UnZipEventArg>(UnZipListener);
        }
    }

    /// <summary>Deletes every pack and part of one. Before an update has ended they may still be what the next start goes on with.</summary>
    public static void DeleteLeftovers()
    {
        foreach (string left in Directory.GetFiles(Engine.Folders.Persistent, "*.zip*"))
            Guard.Run(left, File.Delete);
    }

    /// <summary>Shows the running download; called in each frame.</summary>
    public void ShowDownload()
    {
        if (download is null || TotalBytes == 0)
            return;
        long received = finishedBytes + download.loadedSize;
        panel.ShowProgress((double)received / TotalBytes);
        double elapsed = Engine.Clock.RealTime - speedTime;
        if (elapsed < SpeedSeconds)
            return;
        // While the server is gone nothing comes, and the line says so.
        string speed = EXTool.ConvertFileSize(Math.Max(0, (long)((received - bytesAtSpeed) / elapsed)));
        panel.ShowLine($"{EXTool.ConvertFileSize(received)}/{EXTool.ConvertFileSize(TotalBytes)}，{speed}/S");
        speedTime = Engine.Clock.RealTime;
        bytesAtSpeed = received;
    }

    private static string PathOf(UpdateNode pack) => Path.Combine(Engine.Folders.Persistent, pack.DestVer + ".zip");

    private static bool IsAnnounced(string path, UpdateNode pack)
    {
        if (!File.Exists(path))
            return false;
        using var file = File.OpenRead(path);
        return (pack.FileSize == 0 || pack.FileSize == file.Length)
            && (pack.FileMd5.Length == 0 || Convert.ToHexString(MD5.HashData(file)).Equals(pack.FileMd5, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>What the packs before this one weigh. It may come twice: one that was refused is fetched again.</summary>
    private long SizeBefore(UpdateNode pack) => packs.TakeWhile(other => other != pack).Sum(static other => other.FileSize);

    private async Task Download(UpdateNode pack)
    {
        string path = PathOf(pack);
        finishedBytes = SizeBefore(pack);
        // An earlier run may have been ended after the download.
        if (!await Task.Run(() => IsAnnounced(path, pack)))
            await Fetch(pack, path);
    }

    private async Task Fetch(UpdateNode pack, string path)
    {
        download = new DownloadFile(pack.ResUrl, path);
        download.AsyncLoad();
        while (download.state is DownloadFile.StateType.Wait or DownloadFile.StateType.Loading)
        {
            await Engine.Scheduler.NextFrame();
            // A server that sends on and on must not fill the disk.
            if (download.loadedSize > (pack.FileSize > 0 ? pack.FileSize : UpdateAnswer.LargestPack))
                await download.Delete();
        }
        if (download.state == DownloadFile.StateType.Failed)
            throw new UpdateException(download.error is StorageException ? UpdateFault.Disk : UpdateFault.Network, $"The pack {pack.DestVer} didn't come: {download.error?.Message}");
        if (await Task.Run(() => IsAnnounced(path, pack)))
            return;
        Guard.Run(path, File.Delete);
        throw new UpdateException(UpdateFault.Pack, $"The pack {pack.DestVer} isn't the one that the server announced");
    }

    private async Task Unpack(UpdateNode pack)
    {
        string path = PathOf(pack);
        // One that was refused is gone and must come again.
        if (!File.Exists(path))
            await Download(pack);
        unpackedBytes = SizeBefore(pack);
        string key = GameMode.Instance.ModuleKey;
        var told = new UnZipResult(Engine.Scheduler);
        try
        {
            await Task.Run(() => copy.Unpack(path, pack.DestVer, key, told));
        }
        catch (UpdateException)
        {
            Guard.Run(path, File.Delete);
            throw;
        }
    }

    private void UnZipListener(object? sender, IEventArgs? e)
    {
        if (e is not UnZipEventArg { type: UnZipEventArg.EntryUnpacked } entry || TotalBytes == 0)
            return;
        unpackedBytes += entry.compressedSize;
        panel.ShowProgress((double)unpackedBytes / TotalBytes);
    }
}
