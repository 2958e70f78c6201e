using System.Globalization;
using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace LocalServer.Web;

/// <summary>
/// Tells a starting client which update packs it lacks, and hands them out. A pack is a file in the data folder's "Updates",
/// named after the version that it leads to: "1.0.002.zip".
/// </summary>
public sealed partial class UpdatePages(ServerSettings settings, BoundPorts ports) : IWebPages
{
    private const int EnterGame = 0;
    private const int VisitStore = 1;
    private const int DownloadPacks = 2;

    private readonly string folder = Path.GetFullPath(Path.Combine(settings.DataFolder, "Updates"));

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/checkupdate", context => context.Response.WriteAsJsonAsync(Check(context.Request.Query["version"].ToString())));
        routes.MapGet("/updates/{name}", SendPackAsync);
    }

    private static long Rank(string version) =>
        version.Split('.').Aggregate(0L, (rank, part) => (rank * 1_000_000) + int.Parse(part, CultureInfo.InvariantCulture));

    [GeneratedRegex(@"^\d{1,5}\.\d{1,5}\.\d{1,5}$")]
    private static partial Regex Version();

    private Dictionary<string, object> Check(string version)
    {
        if (!Version().IsMatch(version))
            return new() { ["RetCode"] = 1 };
        if (Version().IsMatch(settings.OldestVersion) && Rank(version) < Rank(settings.OldestVersion))
            return new() { ["RetCode"] = 0, ["UpdateType"] = VisitStore, ["NodeList"] = new[] { new { ResUrl = settings.StoreUrl } } };

        object[] packs = !Directory.Exists(folder) ? [] :
        [
            .. Directory.GetFiles(folder, "*.zip").Select(path => (Path: path, Version: Path.GetFileNameWithoutExtension(path)))
                .Where(pack => Version().IsMatch(pack.Version) && Rank(pack.Version) > Rank(version))
                .OrderBy(pack => Rank(pack.Version)).Select(pack => Describe(pack.Path, pack.Version)),
        ];
        return new() { ["RetCode"] = 0, ["UpdateType"] = packs.Length == 0 ? EnterGame : DownloadPacks, ["NodeList"] = packs };
    }

    private Dictionary<string, object> Describe(string path, string version)
    {
        using var pack = File.OpenRead(path);
        return new()
        {
            ["DestVer"] = version,
            ["ResUrl"] = $"http://{ports.Address}:{ports.Http}/updates/{version}.zip",
            ["FileSize"] = pack.Length,
            ["FileMd5"] = Convert.ToHexStringLower(MD5.HashData(pack)),
        };
    }

    private async Task SendPackAsync(HttpContext context)
    {
        string name = (string)context.Request.RouteValues["name"]!;
        string path = Path.Combine(folder, name);
        var answer = name.EndsWith(".zip", StringComparison.Ordinal) && Version().IsMatch(name[..^4]) && File.Exists(path)
            ? Results.File(path, "application/zip", enableRangeProcessing: true)
            : Results.NotFound();
        await answer.ExecuteAsync(context);
    }
}
