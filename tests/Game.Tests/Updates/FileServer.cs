using System.Collections.Concurrent;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;

namespace GameTests.Updates;

/// <summary>A web server that hands out bytes and misbehaves as the test likes.</summary>
internal sealed class FileServer : IDisposable
{
    private readonly WebApplication app;

    public FileServer()
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().UseUrls("http://127.0.0.1:0");
        builder.Services.AddRoutingCore();
        app = builder.Build();
        app.Run(AnswerAsync);
        // Away from the game's thread, which can't go on while it waits here.
        Task.Run(() => app.StartAsync()).GetAwaiter().GetResult();
        Port = new Uri(app.Urls.First()).Port;
    }

    public int Port { get; }

    /// <summary>What lies at each path. A text stands for itself.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>What was posted: paths and forms.</summary>
    public ConcurrentQueue<(string Path, string Form)> Posts { get; } = [];

    /// <summary>Cuts the connection after so many bytes of each answer; 0 for never.</summary>
    public int CutAfter { get; set; }

    public bool TakesRanges { get; set; } = true;

    /// <summary>Bytes that left so far.</summary>
    public long Sent { get; set; }

    public string Url(string path) => $"http://127.0.0.1:{Port}{path}";

    public void Dispose() => Task.Run(async () =>
    {
        // At once, however many connections the game has left open.
        await app.StopAsync(new CancellationToken(canceled: true));
        await app.DisposeAsync();
    }).GetAwaiter().GetResult();

    private async Task AnswerAsync(HttpContext context)
    {
        if (context.Request.Method == HttpMethods.Post)
        {
            using var form = new StreamReader(context.Request.Body);
            Posts.Enqueue((context.Request.Path, await form.ReadToEndAsync()));
            return;
        }
        if (!Files.TryGetValue(context.Request.Path, out byte[]? file))
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        int from = 0, to = file.Length - 1;
        var range = context.Request.GetTypedHeaders().Range?.Ranges.First();
        if (range is not null && TakesRanges)
        {
            from = (int)range.From!;
            to = (int)(range.To ?? to);
            context.Response.StatusCode = StatusCodes.Status206PartialContent;
            context.Response.Headers.ContentRange = $"bytes {from}-{to}/{file.Length}";
        }
        context.Response.ContentLength = to - from + 1;
        await context.Response.StartAsync();
        // Whoever only asks for the size goes away before this.
        if (range is { To: null })
            return;
        int count = CutAfter > 0 ? Math.Min(CutAfter, to - from + 1) : to - from + 1;
        await context.Response.Body.WriteAsync(file.AsMemory(from, count));
        // An answer that is shorter than announced ends its connection.
        lock (app)
            Sent += count;
    }
}
