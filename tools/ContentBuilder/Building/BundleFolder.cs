using System.Text.Json;
using Engine;
using GameFramework.Kestrav;

namespace ContentBuilder.Building;

/// <summary>
/// The folder "AssetBundles" beside a program: the bundles, the list of them with what they need, the version record and the
/// list of files. Writes only bundles whose content changed and removes those that nothing makes any more.
/// </summary>
public sealed class BundleFolder(string folder, bool scramble)
{
    public const string ManifestBundle = "AssetBundles";
    private const string VersionFile = "AssetVersion.txt";
    private const string ListFile = "FileInfo.txt";
    private const string StateFile = ".state";

    private static readonly JsonSerializerOptions Format = new() { WriteIndented = true };

    /// <summary>True when the folder holds exactly what the plan makes, judged by the plan's digests alone.</summary>
    public bool IsUpToDate(ContentPlan plan) =>
        File.Exists(PathOf(StateFile)) && File.ReadLines(PathOf(StateFile)).FirstOrDefault() == Summary(plan)
        && plan.Items.Select(item => item.Bundle).Distinct().All(bundle => File.Exists(PathOf(bundle)));

    /// <summary>Returns how many bundles were written. Everything must have been made without a problem.</summary>
    public int Write(ContentBuild build)
    {
        Directory.CreateDirectory(folder);
        var earlier = ReadState();
        File.Delete(PathOf(StateFile));
        RemoveOthers([VersionFile, ListFile, ManifestBundle, .. build.Plan.Items.Select(item => item.Bundle)]);
        var needs = new SortedDictionary<string, string[]>(StringComparer.Ordinal);
        var hashes = new List<AssetHashInfo>();
        int written = 0;
        foreach (var group in build.Plan.Items.GroupBy(item => item.Bundle).OrderBy(group => group.Key, StringComparer.Ordinal))
        {
            ContentItem[] items = [.. group.OrderBy(item => item.Path, StringComparer.Ordinal)];
            string hash = build.Plan.Digest([], [.. items.Select(item => $"{item.Path} {item.Kind} {item.Digest} {scramble} {EXTool.key}")]);
            hashes.Add(new AssetHashInfo { Name = group.Key, Hash = hash });
            var contents = Array.ConvertAll(items, item => build.Make(item) ?? throw new InvalidOperationException($"{item.Path} could not be made"));
            needs[group.Key] = [.. contents.SelectMany(content => content.Dependencies).Distinct().Where(other => other != group.Key).Order(StringComparer.Ordinal)];
            if (earlier.GetValueOrDefault(group.Key) == hash && File.Exists(PathOf(group.Key)))
                continue;
            WriteBundle(group.Key, [.. items.Zip(contents, static (item, content) => new BundleEntry(item.Path, item.Kind, content.Data))]);
            written++;
        }
        WriteBundle(ManifestBundle, [new BundleEntry(AssetBundleManifest.AssetName, AssetReader.Manifest, AssetBundleManifest.Write(needs))]);
        var record = new AssetBundleVersionInfo { Version = NextVersion(), IsEncrypt = scramble, ManifestAssetBundle = ManifestBundle, AssetHashInfos = hashes };
        File.WriteAllText(PathOf(VersionFile), JsonSerializer.Serialize(record, Format));
        // The game splits this list at Windows line ends, whatever the system.
        File.WriteAllText(PathOf(ListFile), string.Concat(((string[])[VersionFile, ManifestBundle, .. needs.Keys]).Select(static name => name + "\r\n")));
        File.WriteAllLines(PathOf(StateFile), [Summary(build.Plan), .. hashes.Select(static info => $"{info.Name}\t{info.Hash}")]);
        return written;
    }

    /// <summary>Builds are counted by folder.</summary>
    private int NextVersion() => File.Exists(PathOf(VersionFile))
        ? JsonSerializer.Deserialize<AssetBundleVersionInfo>(File.ReadAllText(PathOf(VersionFile)))!.Version + 1
        : 1;

    private string PathOf(string name) => Path.Combine(folder, name);

    private string Summary(ContentPlan plan) => plan.Digest(
        [], [.. plan.Items.Select(item => $"{item.Path} {item.Kind} {item.Digest}").Order(StringComparer.Ordinal), $"{scramble} {EXTool.key} {typeof(BundleFolder).Module.ModuleVersionId}"]);

    private Dictionary<string, string> ReadState() => File.Exists(PathOf(StateFile))
        ? File.ReadLines(PathOf(StateFile)).Skip(1).Select(static line => line.Split('\t')).ToDictionary(static part => part[0], static part => part[1])
        : [];

    private void WriteBundle(string name, BundleEntry[] entries)
    {
        byte[] bytes = BundleFormat.Write(name.ToLowerInvariant(), entries);
        if (scramble)
            EXTool.Encypt(ref bytes);
        string file = PathOf(name);
        // An empty folder of an earlier build may stand where a bundle belongs now.
        if (Directory.Exists(file))
            Directory.Delete(file, recursive: true);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
    }

    private void RemoveOthers(HashSet<string> wanted)
    {
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).ToArray())
            if (!wanted.Contains(Path.GetRelativePath(folder, file).Replace('\\', '/')))
                File.Delete(file);
    }
}
