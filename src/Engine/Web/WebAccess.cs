using System.Text;

namespace Engine;

/// <summary>The outcome of a web request: the text on success, else what went wrong.</summary>
public readonly record struct WebAnswer(bool Succeeded, string Text, string Error);

/// <summary>
/// Reads and posts over HTTP and reads local files by address. Nothing throws: a failure is an answer. Every request completes
/// on the main thread in a later frame than the call, also when the data is already there.
/// </summary>
public sealed class WebAccess : IDisposable
{
    /// <summary>What a server sends beyond this is no text for the game. Downloads into files have no such bound.</summary>
    private const int LargestText = 16 * 1024 * 1024;

    private readonly HttpClient client = new() { Timeout = TimeSpan.FromSeconds(30), MaxResponseContentBufferSize = LargestText };

    /// <summary>The text behind an http, https or file address, or a plain path.</summary>
    public async Task<WebAnswer> ReadText(string address, CancellationToken cancellation = default)
    {
        return await Task.Run(() => Try(async () =>
        {
            if (TryGetLocalPath(address, out string path))
                return await File.ReadAllTextAsync(path, cancellation);
            using var response = await client.GetAsync(address, cancellation);
            return await ReadBody(response, cancellation);
        }), CancellationToken.None).InLaterFrame();
    }

    /// <summary>Posts URL-encoded fields and returns the body of the answer.</summary>
    public async Task<WebAnswer> PostForm(string address, IEnumerable<KeyValuePair<string, string>> fields, CancellationToken cancellation = default)
    {
        var content = new FormUrlEncodedContent(fields);
        return await Task.Run(() => Try(async () =>
        {
            using var response = await client.PostAsync(address, content, cancellation);
            return await ReadBody(response, cancellation);
        }), CancellationToken.None).InLaterFrame();
    }

    /// <summary>Starts to download into a file; the caller looks at the result once a frame.</summary>
    public WebDownload Download(string address, string path, CancellationToken cancellation = default)
    {
        var download = new WebDownload();
        Task.Run(() => download.Run(client, address, path, cancellation), CancellationToken.None);
        return download;
    }

    public void Dispose() => client.Dispose();

    /// <summary>True for a file address or a path without a scheme.</summary>
    public static bool TryGetLocalPath(string address, out string path)
    {
        path = address;
        if (address.StartsWith("http://", StringComparison.OrdinalIgnoreCase))
            return false;
        if (address.StartsWith("https://", StringComparison.OrdinalIgnoreCase))
            return false;
        if (address.StartsWith("file://", StringComparison.OrdinalIgnoreCase))
            path = address["file://".Length..];
        return true;
    }

    private static async Task<string> ReadBody(HttpResponseMessage response, CancellationToken cancellation)
    {
        string body = Encoding.UTF8.GetString(await response.Content.ReadAsByteArrayAsync(cancellation));
        if (response.IsSuccessStatusCode)
            return body;
        throw new HttpRequestException($"The server answered {(int)response.StatusCode} {response.ReasonPhrase}");
    }

    private static async Task<WebAnswer> Try(Func<Task<string>> request)
    {
        try
        {
            return new WebAnswer(true, await request(), "");
        }
        catch (Exception error) when (error is HttpRequestException or IOException or UnauthorizedAccessException
            or OperationCanceledException or InvalidOperationException or UriFormatException or ArgumentException or NotSupportedException)
        {
            return new WebAnswer(false, "", error.Message);
        }
    }
}
