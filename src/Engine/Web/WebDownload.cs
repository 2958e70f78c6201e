namespace Engine;

/// <summary>A running download into a file, to be looked at once a frame. The file appears under its name only when it is whole.</summary>
public sealed class WebDownload
{
    private long receivedBytes;
    private volatile bool isCompleted;

    public long ReceivedBytes => Interlocked.Read(ref receivedBytes);

    /// <summary>The whole length, or 0 while the server hasn't named it.</summary>
    public long TotalBytes { get; private set; }

    /// <summary>From 0 to 1; 0 while the length is unknown.</summary>
    public float Progress => TotalBytes > 0 ? Math.Min(1, ReceivedBytes / (float)TotalBytes) : 0;

    public bool IsCompleted => isCompleted;

    public bool Succeeded { get; private set; }

    /// <summary>The server couldn't be reached, or the line or the disk failed.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>The server answered with an error status.</summary>
    public bool IsHttpError { get; private set; }

    internal async Task Run(HttpClient client, string address, string path, CancellationToken cancellation)
    {
        string part = path + ".part";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            using var response = await client.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, cancellation);
            IsHttpError = !response.IsSuccessStatusCode;
            if (IsHttpError)
                return;
            TotalBytes = response.Content.Headers.ContentLength ?? 0;
            await Save(response, part, cancellation);
            File.Move(part, path, overwrite: true);
            Succeeded = true;
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            IsNetworkError = true;
            Log.Warning($"Downloading {address} failed: {error.Message}");
        }
        finally
        {
            isCompleted = true;
        }
    }

    private async Task Save(HttpResponseMessage response, string part, CancellationToken cancellation)
    {
        await using var source = await response.Content.ReadAsStreamAsync(cancellation);
        await using var target = File.Create(part);
        byte[] buffer = new byte[81920];
        while (await source.ReadAsync(buffer, cancellation) is var count and > 0)
        {
            await target.WriteAsync(buffer.AsMemory(0, count), cancellation);
            Interlocked.Add(ref receivedBytes, count);
        }
        if (TotalBytes > 0 && ReceivedBytes != TotalBytes)
            throw new IOException($"{ReceivedBytes} of {TotalBytes} bytes came");
    }
}
