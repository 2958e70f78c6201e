namespace GameFramework.Kestrav;

// One object of each class is filled anew for every raise: a listener copies what it wants to keep.

public sealed class HttpReadTextSuccessEventArgs : GameEventArgs<HttpReadTextSuccessEventArgs>
{
    public string Url { get; set; } = "";

    public string Content { get; set; } = "";
}

public sealed class HttpReadTextFaileEventArgs : GameEventArgs<HttpReadTextFaileEventArgs>
{
    public string Url { get; set; } = "";

    public string Error { get; set; } = "";
}

public sealed class DownloadSuccessEventArgs : GameEventArgs<DownloadSuccessEventArgs>
{
    public string RemoteUrl { get; set; } = "";

    public string LocalPath { get; set; } = "";
}

public sealed class DownloadFaileEventArgs : GameEventArgs<DownloadFaileEventArgs>
{
    public string RemoteUrl { get; set; } = "";

    public string LocalPath { get; set; } = "";

    public string Error { get; set; } = "";
}

public sealed class DownloadProgressEventArgs : GameEventArgs<DownloadProgressEventArgs>
{
    public string RemoteUrl { get; set; } = "";

    public string LocalPath { get; set; } = "";

    public ulong DownloadBytes { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float DownloadProgress { get; set; }

    public float DownloadSeconds { get; set; }

    /// <summary>KiB a second since the start.</summary>
    public float DownloadSpeed { get; set; }
}
