/*
 * Answers a client's version with one of three orders: enter the game, visit the store, or
 * download packs. Check works out the order from the version and the files in the folder, Describe
 * fills in the facts of one pack, and the address it gives leads back to SendPackAsync. Map has to
 * run first, since it creates the folder that Check lists.
 */
using System.Security.Cryptography;
using GameFramework.Kestrav;

namespace LocalServer.Web;

/// <summary>
/// Tells a starting client which update packs it lacks, and hands them out. A pack is a file in the data folder's "Updates",
/// named after the version that it leads to: "1.0.002.zip".
/// </summary>
public sealed class UpdatePages(ServerSettings settings, BoundPorts ports) : IWebPages
{
    private const int EnterGame = 0;
    private const int VisitStore = 1;
    private const int DownloadPacks = 2;

    private readonly string folder = Path.GetFullPath(Path.Combine(settings.DataFolder, "Updates"));

    public void Map(IEndpointRouteBuilder routes)
    {
        // It stands ready for whoever publishes a pack.
        Directory.CreateDirectory(folder);
        routes.MapGet("/checkupdate", context => context.Response.WriteAsJsonAsync(Check(context.Request.Query["version"].ToString())));
        routes.MapGet("/updates/{name}", SendPackAsync);
    }

    private Dictionary<string, object> Check(string version)
    {
        // What isn't a version can't be compared, so it gets a RetCode other than 0 and no list.
        if (!ResourceVersion.IsVersion(version))
            return new() { ["RetCode"] = 1 };
        if (ResourceVersion.Compare(version, settings.OldestVersion) < 0)
            return new() { ["RetCode"] = 0, ["UpdateType"] = VisitStore, ["NodeList"] = new[] { new { ResUrl = settings.StoreUrl } } };

        // Oldest first by version, not by text, and only those newer than the client's. OfType
        // drops the nulls that Describe returns for packs whose builds can't be read.
        object[] packs =
        [
            .. Directory.GetFiles(folder, "*.zip").Select(static path => Path.GetFileNameWithoutExtension(path))
                .Where(name => ResourceVersion.IsVersion(name) && ResourceVersion.Compare(name, version) > 0)
                .Order(Comparer<string>.Create(ResourceVersion.Compare)).Select(Describe).OfType<object>(),
        ];
        return new() { ["RetCode"] = 0, ["UpdateType"] = packs.Length == 0 ? EnterGame : DownloadPacks, ["NodeList"] = packs };
    }

    private Dictionary<string, object>? Describe(string version)
    {
        string path = Path.Combine(folder, version + ".zip");
        if (PackList.ReadBuilds(path) is not var (build, nextBuild))
            return null;
        // The size and the hash come from the same open file, and are worked out anew at each
        // question.
        using var pack = File.OpenRead(path);
        return new()
        {
            ["DestVer"] = version,
            ["ResUrl"] = $"http://{ports.Address}:{ports.Http}/updates/{version}.zip",
            ["FileSize"] = pack.Length,
            ["FileMd5"] = Convert.ToHexStringLower(MD5.HashData(pack)),
            ["Build"] = build,
            ["NextBuild"] = nextBuild,
        };
    }

    private async Task SendPackAsync(HttpContext context)
    {
        string name = (string)context.Request.RouteValues["name"]!;
        string path = Path.Combine(folder, name);
        // The ending is tested first, so cutting off four characters can't fail. Ranges let a
        // broken download go on where it stopped.
        var answer = name.EndsWith(".zip", StringComparison.Ordinal) && ResourceVersion.IsVersion(name[..^4]) && File.Exists(path)
            ? Results.File(path, "application/zip", enableRangeProcessing: true)
            : Results.NotFound();
        await answer.ExecuteAsync(context);
    }
}
