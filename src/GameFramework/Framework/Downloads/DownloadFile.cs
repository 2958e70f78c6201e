using System.Net;
using System.Net.Http.Headers;

namespace GameFramework.Kestrav;

/// <summary>
/// A file to fetch over HTTP, to be looked at once a frame or with a callback at its end. Large files come in four parts at
/// once. An interrupted download, also one of an earlier run, goes on where each part stopped. The target appears only when it is whole.
/// </summary>
public sealed class DownloadFile(string url, string localPath)
{
    /// <summary>The parts of a large file, and how many parts are fetched at once.</summary>
    public const int ProcessorCount = 4;

    /// <summary>Times that a part may fail in a row without a single new byte.</summary>
    private const int LongestBadLuck = 3;

    private readonly Lock gate = new();
    private long loaded;
    private volatile StateType current;

    public enum StateType
    {
        None = 0,
        Pause = 1,
        Wait = 2,
        Loading = 3,

        /// <summary>The file lies whole at its place.</summary>
        End = 4,

        /// <summary>It was given up; <see cref="error"/> says why. The parts stay for another try.</summary>
        Failed = 5,
    }

    /// <summary>Files of at least this size come in parts.</summary>
    public long singleTmpFileSize { get; init; } = 10 * 1024 * 1024;

    public string url { get; } = url;

    public string localPath { get; } = localPath;

    /// <summary>The whole size; 0 while it isn't known.</summary>
    public long size { get; internal set; }

    public long loadedSize => Interlocked.Read(ref loaded);

    /// <summary>From 0 to 1.</summary>
    public float progress => size > 0 ? (float)loadedSize / size : 0;

    public StateType state => current;

    public Exception? error { get; private set; }

    /// <summary>Called on the main thread when the file is there or was given up.</summary>
    public Action<DownloadFile>? completeCallback { get; init; }

    public IReadOnlyList<HttpDownloadFileBlock> blockList { get; private set; } = [];

    internal bool takesRanges { get; private set; }

    internal CancellationTokenSource? Stop { get; set; }

    internal Task Running { get; set; } = Task.CompletedTask;

    public void AsyncLoad()
    {
        SetState(StateType.Wait);
        HttpDownload.Add(this);
    }

    public void AsyncContinue() => AsyncLoad();

    /// <summary>Stops; what came is kept.</summary>
    public void AsyncPause() => End(StateType.Pause);

    public void AsyncRemove() => End(StateType.None);

    /// <summary>Stops, and leaves nothing of what came.</summary>
    public async Task Delete()
    {
        AsyncRemove();
        await Running;
        foreach (var part in blockList)
            Guard.Run(part.tmpPath, File.Delete);
    }

    public override string ToString() =>
        $"[DownloadFile: url={url}, localPath={localPath}, size={size}, loadSize={loadedSize}, blockCount={blockList.Count}]";

    internal void AddLoaded(long count) => Interlocked.Add(ref loaded, count);

    /// <summary>Fetches the file on other threads than the game's. Doesn't throw: the state tells.</summary>
    internal async Task Run(HttpClient client, SemaphoreSlim lines, TimeSpan patience, CancellationToken cancellation)
    {
        try
        {
            error = null;
            await GetSize(client, patience, cancellation);
            StorageException.Watch(Cut);
            SetState(StateType.Loading, cancellation);
            await Task.WhenAll(blockList.Select(block => LoadBlock(block, client, lines, patience, cancellation)));
            StorageException.Watch(MergeFile);
            SetState(StateType.End, cancellation);
        }
        catch (OperationCanceledException) when (cancellation.IsCancellationRequested)
        {
        }
        catch (Exception fault) when (fault is HttpRequestException or OperationCanceledException or IOException or UnauthorizedAccessException
            or InvalidOperationException or UriFormatException or NotSupportedException)
        {
            error = fault;
            Log.Warning($"Downloading {url} failed: {fault.Message}");
            SetState(StateType.Failed, cancellation);
        }
    }

    /// <summary>Lays out the parts: four for a large file, else one. What an earlier attempt left is taken over where it fits.</summary>
    internal void Cut()
    {
        DownloadUtil.CheckDir(localPath);
        int count = takesRanges && size >= singleTmpFileSize ? ProcessorCount : 1;
        long quarter = size / count;
        var parts = new List<HttpDownloadFileBlock>();
        for (int i = 0; i < ProcessorCount; i++)
        {
            string path = DownloadUtil.GetTmpPath(localPath, i);
            long begin = quarter * i;
            long end = i == count - 1 ? size - 1 : begin + quarter - 1;
            long there = File.Exists(path) ? new FileInfo(path).Length : 0;
            if (i >= count || !takesRanges || there > end - begin + 1)
            {
                File.Delete(path);
                there = 0;
            }
            if (i < count)
                parts.Add(new HttpDownloadFileBlock(this, path, begin, end, there));
        }
        blockList = parts;
        Interlocked.Exchange(ref loaded, parts.Sum(static part => part.loadedSize));
    }

    /// <summary>Asks for the size and whether the server gives parts; reads no more than the head of the answer.</summary>
    private async Task GetSize(HttpClient client, TimeSpan patience, CancellationToken cancellation)
    {
        using var stall = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        stall.CancelAfter(patience);
        using var request = new HttpRequestMessage(HttpMethod.Get, url) { Headers = { Range = new RangeHeaderValue(0, null) } };
        using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stall.Token);
        bool isEmpty = response.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable;
        if (!isEmpty)
            response.EnsureSuccessStatusCode();
        var content = response.Content.Headers;
        takesRanges = response.StatusCode == HttpStatusCode.PartialContent && content.ContentRange?.Length > 0;
        size = isEmpty ? 0 : (takesRanges ? content.ContentRange!.Length : content.ContentLength) ?? 0;
    }

    private async Task LoadBlock(HttpDownloadFileBlock block, HttpClient client, SemaphoreSlim lines, TimeSpan patience, CancellationToken cancellation)
    {
        await lines.WaitAsync(cancellation);
        try
        {
            for (int badLuck = 0; !block.IsComplete;)
            {
                long before = block.loadedSize;
                try
                {
                    await block.Load(client, patience, cancellation);
                }
                catch (Exception fault) when (fault is HttpRequestException or IOException or OperationCanceledException && fault is not StorageException
                    && !cancellation.IsCancellationRequested)
                {
                    badLuck = block.loadedSize > before ? 0 : badLuck + 1;
                    if (badLuck == LongestBadLuck)
                        throw;
                }
            }
        }
        finally
        {
            lines.Release();
        }
    }

    private void MergeFile()
    {
        if (size == 0)
            size = loadedSize;
        if (blockList.Count == 1)
        {
            File.Move(blockList[0].tmpPath, localPath, overwrite: true);
            return;
        }
        string whole = localPath + "_whole";
        using (var target = File.Create(whole))
        {
            foreach (var part in blockList)
            {
                using var source = File.OpenRead(part.tmpPath);
                source.CopyTo(target);
            }
        }
        File.Move(whole, localPath, overwrite: true);
        foreach (var part in blockList)
            File.Delete(part.tmpPath);
    }

    private void End(StateType state)
    {
        HttpDownload.Remove(this);
        lock (gate)
            current = state;
    }

    /// <summary>What the threads report after the player has stopped the download no longer counts.</summary>
    private void SetState(StateType state, CancellationToken cancellation = default)
    {
        lock (gate)
            if (!cancellation.IsCancellationRequested)
                current = state;
    }
}
