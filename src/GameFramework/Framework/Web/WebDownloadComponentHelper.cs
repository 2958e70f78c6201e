/*
 * Runs each download as a task of its own that looks at the engine's transfer once a frame and
 * reports through the caller's callbacks: progress while it runs, then one result. If the
 * component ends first, the transfer is cancelled and no result is reported.
 */
namespace GameFramework.Kestrav;

/// <summary>Downloads files through the engine's web access, one report a frame.</summary>
public sealed class WebDownloadComponentHelper : Component, IWebDownloadHelper
{
    public void StartDownload(
        string remoteUrl,
        string localPath,
        Action<string, string, bool, string> result,
        Action<string, string, ulong, float, float> progress) => Download(remoteUrl, localPath, result, progress).Forget();

    private async Task Download(
        string remoteUrl,
        string localPath,
        Action<string, string, bool, string> result,
        Action<string, string, ulong, float, float> progress)
    {
        double start = Engine.Clock.RealTime;
        using var ended = new CancellationTokenSource();
        var download = Engine.Web.Download(remoteUrl, localPath, ended.Token);
        // Code before the first wait runs inside StartDownload, so the first progress report, or
        // the result of a download already complete, arrives before that call returns.
        while (!download.IsCompleted)
        {
            float seconds = (float)(Engine.Clock.RealTime - start);
            progress(remoteUrl, localPath, (ulong)download.ReceivedBytes, download.Progress, seconds);
            await Engine.Scheduler.NextFrame();
            if (this.Exists())
                continue;
            ended.Cancel();
            return;
        }
        string message = download.Succeeded
            ? $"File successfully downloaded and saved to {localPath}"
            : $"NetworkError:{download.IsNetworkError}  HttpError:{download.IsHttpError}";
        result(remoteUrl, localPath, download.Succeeded, message);
    }
}
