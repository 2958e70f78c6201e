using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder.Building;

/// <summary>Turns one kind of source file into assets. Each kind has its own step, listed in <see cref="ContentSteps"/>.</summary>
public interface IContentStep
{
    /// <summary>Lists what is to be made. This runs at every build, so it looks at files but makes nothing yet.</summary>
    void Plan(ContentPlan plan);
}

/// <summary>Everything that a build is to make, with the names that templates may use.</summary>
/// <param name="root">The folder content/ of the project.</param>
public sealed class ContentPlan(string root)
{
    private readonly ConcurrentDictionary<string, byte[]> digests = new(StringComparer.Ordinal);
    private readonly Dictionary<string, ContentItem> items = new(StringComparer.Ordinal);

    public string Root { get; } = Path.GetFullPath(root);

    /// <summary>Whether a short sound stands in for each piece of music: more than half of the game's bytes, which no test listens to.</summary>
    public bool HasShortMusic { get; init; }

    public ContentNames Names { get; } = new();

    public IReadOnlyCollection<ContentItem> Items => items.Values;

    public List<ContentProblem> Problems { get; } = [];

    /// <summary>What the build can't mend and does without.</summary>
    public List<ContentProblem> Warnings { get; } = [];

    public void Add(ContentItem item)
    {
        if (!items.TryAdd(item.Path, item))
            throw new ContentException(item.Path, 1, "this asset is made twice");
        Names.AddAsset(item.Path);
    }

    public string PathOf(string relative) => Path.Combine(Root, relative);

    /// <summary>The files below a folder of the content in a fixed order; none when there is no such folder.</summary>
    public string[] Files(string folder, string pattern = "*")
    {
        string full = PathOf(folder);
        return Directory.Exists(full) ? [.. Directory.EnumerateFiles(full, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal)] : [];
    }

    /// <summary>
    /// The source files that make a kind of asset, by their folders from the project's own: they belong into its digest, so that
    /// whoever improves a step gets what the new code makes. A builder away from its sources has none.
    /// </summary>
    public string[] Code(params string[] folders) =>
        [.. folders.Select(folder => Path.Combine(Root, "..", folder)).Where(Directory.Exists)
            .SelectMany(static folder => Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)).Order(StringComparer.Ordinal)];

    /// <summary>A digest of files by name and content, and of any texts.</summary>
    public string Digest(IEnumerable<string> files, params ReadOnlySpan<string> texts)
    {
        using var all = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string file in files)
        {
            all.AppendData(Encoding.UTF8.GetBytes(Path.GetFileName(file)));
            all.AppendData(digests.GetOrAdd(file, static path => SHA256.HashData(File.ReadAllBytes(path))));
        }
        foreach (string text in texts)
            all.AppendData(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
        return Convert.ToHexStringLower(all.GetHashAndReset().AsSpan(0, 16));
    }
}
