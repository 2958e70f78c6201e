namespace GameFramework.Kestrav;

/// <summary>Fetches files beside the game, four parts at a time over all of them. It ends with its object.</summary>
public sealed class HttpDownload : Component
{
    private readonly HttpClient client = new(new SocketsHttpHandler { ConnectTimeout = TimeSpan.FromSeconds(15) }) { Timeout = Timeout.InfiniteTimeSpan };
    private readonly SemaphoreSlim lines = new(DownloadFile.ProcessorCount);
    private readonly CancellationTokenSource ended = new();

    /// <summary>How long a server may say nothing before the request counts as failed.</summary>
    public static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(20);

    /// <summary>The one of the running game, made when it is first needed.</summary>
    public static HttpDownload Install =>
        (GameEngine.Current.Scene.Find("GameManager") ?? new SceneObject("GameManager")).GetOrAddComponent<HttpDownload>();

    public static void Add(DownloadFile downloadFile) => Install.Start(downloadFile);

    public static DownloadFile Add(string url, string localPath, Action<DownloadFile>? callback = null)
    {
        var file = new DownloadFile(url, localPath) { completeCallback = callback };
        file.AsyncLoad();
        return file;
    }

    // What ends with the cancellation ends on the threads that did it, not on the game's.
    public static void Remove(DownloadFile downloadFile) => downloadFile.Stop?.CancelAsync().Forget();

    protected override void OnDestroyed()
    {
        ended.CancelAsync().Forget();
    }

    private void Start(DownloadFile file)
    {
        Remove(file);
        file.Stop = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
        Load(file, file.Running, file.Stop.Token).Forget();
    }

    private async Task Load(DownloadFile file, Task earlier, CancellationToken cancellation)
    {
        file.Running = Task.Run(async () =>
        {
            // A stopped attempt may still hold the files.
            await earlier;
            await file.Run(client, lines, Patience, cancellation);
        }, CancellationToken.None);
        await file.Running;
        if (!cancellation.IsCancellationRequested)
            file.completeCallback?.Invoke(file);
    }
}
