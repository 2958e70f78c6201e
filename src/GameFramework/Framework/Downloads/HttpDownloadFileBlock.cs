using System.Net;
using System.Net.Http.Headers;

namespace GameFramework.Kestrav;

/// <summary>One part of a download, in a file of its own: what was received stays there and is not fetched again.</summary>
public sealed class HttpDownloadFileBlock(DownloadFile downloadFile, string tmpPath, long begin, long end, long loadedSize)
{
    private bool isWhole;

    public string tmpPath { get; } = tmpPath;

    /// <summary>The first byte of the part.</summary>
    public long begin { get; } = begin;

    /// <summary>The last byte of the part; 0 or less for "until the server has sent everything".</summary>
    public long end { get; } = end;

    public long loadedSize { get; private set; } = loadedSize;

    public bool IsComplete => isWhole || (end > 0 && end < begin + loadedSize);

    /// <summary>Fetches what is missing. Throws when the connection, the answer or the disk fails.</summary>
    internal async Task Load(HttpClient client, TimeSpan patience, CancellationToken cancellation)
    {
        using var stall = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        stall.CancelAfter(patience);
        using var request = new HttpRequestMessage(HttpMethod.Get, downloadFile.url);
        // Without a known end nothing can be continued.
        bool isRange = downloadFile.takesRanges && end > 0;
        if (!isRange)
            Forget();
        if (isRange)
            request.Headers.Range = new RangeHeaderValue(begin + loadedSize, end);
        using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stall.Token);
        response.EnsureSuccessStatusCode();
        if (isRange)
            CheckRange(response);

        await using var body = await response.Content.ReadAsStreamAsync(stall.Token);
        using var file = Open();
        byte[] buffer = new byte[64 * 1024];
        while (await body.ReadAsync(buffer, stall.Token) is var count and > 0)
        {
            if (end > 0 && begin + loadedSize + count > end + 1)
                throw new HttpRequestException("The server sends more than was asked for");
            Write(file, buffer.AsSpan(0, count));
            loadedSize += count;
            downloadFile.AddLoaded(count);
            stall.CancelAfter(patience);
        }
        if (end > 0 && !IsComplete)
            throw new HttpRequestException("The connection ended early");
        isWhole = true;
    }

    public override string ToString() => $"[HttpDownloadFileBlock: IsComplete={IsComplete}, loadedSize={loadedSize}, tmpPath={tmpPath}]";

    private void CheckRange(HttpResponseMessage response)
    {
        var range = response.Content.Headers.ContentRange;
        if (response.StatusCode != HttpStatusCode.PartialContent || range?.From != begin + loadedSize || range.To != end || range.Length != downloadFile.size)
            throw new HttpRequestException($"The server answered with another part than {begin + loadedSize} to {end}");
    }

    private void Forget()
    {
        downloadFile.AddLoaded(-loadedSize);
        loadedSize = 0;
    }

    // Unbuffered, so that the disk speaks up in the write and not when the file is closed.
    private FileStream Open() => StorageException.Watch(() =>
        new FileStream(tmpPath, loadedSize > 0 ? FileMode.Append : FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0));

    private static void Write(FileStream file, ReadOnlySpan<byte> bytes)
    {
        try
        {
            file.Write(bytes);
        }
        catch (IOException error)
        {
            throw new StorageException(error.Message, error);
        }
    }
}
