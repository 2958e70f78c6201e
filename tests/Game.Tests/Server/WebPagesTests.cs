/*
 * Asks a running server for its web pages with a plain HttpClient. Each test gets a server with a
 * folder of its own, puts files there or reads what the server wrote, and compares that with the
 * answers. ReadAsync fetches JSON and throws on an error status, while PostAsync returns the whole
 * response so that a refusal can be examined.
 */
using System.IO.Compression;
using System.Net;
using System.Text.Json;

namespace GameTests.Server;

/// <summary>What the server answers at its HTTP port.</summary>
public sealed class WebPagesTests : IAsyncLifetime
{
    private readonly HttpClient client = new();
    private TestServer server = null!;

    public async Task InitializeAsync()
    {
        server = await TestServer.StartAsync();
        client.BaseAddress = new Uri($"http://127.0.0.1:{server.Ports.Http}");
    }

    public async Task DisposeAsync()
    {
        client.Dispose();
        await server.DisposeAsync();
    }

    [Fact]
    public async Task Offers_the_packs_that_a_client_lacks_and_hands_them_out()
    {
        const string Question = "/checkupdate?channel=1&version=1.0.002&platform=1&package=0";
        // Asked before the folder of updates is made, so the lack of it must count as nothing to
        // fetch.
        Assert.Equal(0, (await ReadAsync(Question)).GetProperty("UpdateType").GetInt32());

        string updates = Directory.CreateDirectory(Path.Combine(server.Folder, "Updates")).FullName;
        // The client has 1.0.002, so 1.0.001 is too old for it, and notes is no version. The files
        // are made out of order because the answer must list 1.0.003 before 1.0.010.
        foreach (string version in new[] { "1.0.001", "1.0.010", "1.0.003", "notes" })
            ZipFile.Open(Path.Combine(updates, version + ".zip"), ZipArchiveMode.Create).Dispose();
        // Still being copied in.
        File.WriteAllText(Path.Combine(updates, "1.0.011.zip"), "PK");

        var answer = await ReadAsync(Question);
        Assert.Equal(2, answer.GetProperty("UpdateType").GetInt32());
        var packs = answer.GetProperty("NodeList").EnumerateArray().ToArray();
        Assert.Equal(["1.0.003", "1.0.010"], packs.Select(pack => pack.GetProperty("DestVer").GetString()!));
        byte[] pack = File.ReadAllBytes(Path.Combine(updates, "1.0.003.zip"));
        Assert.Equal(pack.Length, packs[0].GetProperty("FileSize").GetInt32());
        Assert.Equal(pack, await client.GetByteArrayAsync(packs[0].GetProperty("ResUrl").GetString()));
        // The slash is escaped because the client would resolve a plain ../ itself, and the server
        // would never see it.
        Assert.Equal(HttpStatusCode.NotFound, (await client.GetAsync("/updates/..%2Fplayers.db")).StatusCode);
    }

    [Fact]
    public async Task Speaks_the_language_that_is_asked_for()
    {
        var english = await ReadAsync("/gamenotice?language=2&channel=1");
        Assert.Equal(0, english.GetProperty("RetCode").GetInt32());
        Assert.Equal("Welcome", english.GetProperty("NoticeList")[0].GetProperty("Title").GetString());
        // This page takes the same query as the other, but packed in Base64. Language 0 gives the
        // Chinese title, 2 the English one.
        string packed = Convert.ToBase64String("language=0&channel=1"u8);
        Assert.Equal("欢迎", (await ReadAsync("/gamenoticex?" + packed)).GetProperty("NoticeList")[0].GetProperty("Title").GetString());
    }

    [Fact]
    public async Task Takes_letters_and_errors_in_as_one_line_each()
    {
        Assert.Equal("6,7", await (await PostAsync("followgift", [])).Content.ReadAsStringAsync());
        Assert.True((await PostAsync("clientfeedback", new() { ["roleid"] = "7", ["rolename"] = "Oops", ["content"] = "More\nsoup!" })).IsSuccessStatusCode);
        Assert.True((await PostAsync("clienterror", new() { ["roleid"] = "7", ["errtxt"] = "a\r\nb" })).IsSuccessStatusCode);
        // This letter has no role and holds a control character. The file checked below has just
        // one line, so a refused letter mustn't be written.
        var refused = await PostAsync("clientfeedback", new() { ["content"] = "bell \a" });
        Assert.Equal((false, "XXXXXXXXXXXXXX"), (refused.IsSuccessStatusCode, refused.ReasonPhrase));

        Assert.Equal(["Role 7, Oops: More soup!"], File.ReadAllLines(Path.Combine(server.Folder, "letters.txt")));
        // The error text held a line break, which would have made two lines if written as it came.
        Assert.Single(File.ReadAllLines(Path.Combine(server.Folder, "client-errors.txt")));
    }

    private async Task<JsonElement> ReadAsync(string address) => JsonDocument.Parse(await client.GetStringAsync(address)).RootElement;

    private Task<HttpResponseMessage> PostAsync(string page, Dictionary<string, string> fields) =>
        client.PostAsync("/gameconsole/main/api/" + page, new FormUrlEncodedContent(fields));
}
