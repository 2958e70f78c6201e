namespace GameFramework.Kestrav;

/// <summary>Reads a text and tells the result once, in a later frame than the call.</summary>
public interface IWebRequestHelper
{
    /// <param name="result">Takes the address, whether it worked, and the text or the error.</param>
    void ReadHttpText(string url, Action<string, bool, string> result);
}

/// <summary>Downloads a file, telling its progress each frame and its result once.</summary>
public interface IWebDownloadHelper
{
    /// <param name="result">Takes both addresses, whether it worked, and a message.</param>
    /// <param name="progress">Takes both addresses, bytes, progress from 0 to 1, and seconds since the start.</param>
    void StartDownload(
        string remoteUrl,
        string localPath,
        Action<string, string, bool, string> result,
        Action<string, string, ulong, float, float> progress);
}

/// <summary>Turns what the web helpers report into events on the framework's bus.</summary>
public sealed class WebRequestManager : GameFrameworkModule
{
    private readonly EventManager events = GameFrameworkMode.GetModule<EventManager>();
    private readonly HttpReadTextSuccessEventArgs readTextSuccess = new();
    private readonly HttpReadTextFaileEventArgs readTextFailure = new();
    private readonly DownloadSuccessEventArgs downloadSuccess = new();
    private readonly DownloadFaileEventArgs downloadFailure = new();
    private readonly DownloadProgressEventArgs downloadProgress = new();
    private IWebRequestHelper? requestHelper;
    private IWebDownloadHelper? downloadHelper;

    public void SetWebRequestHelper(IWebRequestHelper helper) => requestHelper = helper;

    public void SetWebDownloadHelper(IWebDownloadHelper helper) => downloadHelper = helper;

    /// <summary>Reads the text behind an address or a local file and raises one of the two read events.</summary>
    public void ReadHttpText(string url) => requestHelper?.ReadHttpText(url, ReadHttpTextCallback);

    /// <summary>Downloads into a local file and raises progress events, then one of the two end events.</summary>
    public void StartDownload(string remoteUrl, string localPath) =>
        downloadHelper?.StartDownload(remoteUrl, localPath, StartDownloadCallback, StartDownloadProgress);

    public override void OnClose() { }

    private void ReadHttpTextCallback(string path, bool result, string content)
    {
        if (result)
        {
            readTextSuccess.Url = path;
            readTextSuccess.Content = content;
            events.Trigger(this, readTextSuccess);
            return;
        }
        readTextFailure.Url = path;
        readTextFailure.Error = content;
        events.Trigger(this, readTextFailure);
    }

    private void StartDownloadCallback(string remoteUrl, string localPath, bool result, string content)
    {
        if (result)
        {
            downloadSuccess.RemoteUrl = remoteUrl;
            downloadSuccess.LocalPath = localPath;
            events.Trigger(this, downloadSuccess);
            return;
        }
        downloadFailure.RemoteUrl = remoteUrl;
        downloadFailure.LocalPath = localPath;
        downloadFailure.Error = content;
        events.Trigger(this, downloadFailure);
    }

    private void StartDownloadProgress(string remoteUrl, string localPath, ulong dataLength, float progess, float seconds)
    {
        downloadProgress.RemoteUrl = remoteUrl;
        downloadProgress.LocalPath = localPath;
        downloadProgress.DownloadBytes = dataLength;
        downloadProgress.DownloadProgress = progess;
        downloadProgress.DownloadSeconds = seconds;
        downloadProgress.DownloadSpeed = dataLength == 0 ? 0 : dataLength / 1024f / seconds;
        events.Trigger(this, downloadProgress);
    }
}
