using System.Text;

namespace ContentBuilder.Building;

/// <summary>
/// Finished assets by the digest of what they were made from, shared by all output folders. A file that is there is whole:
/// it gets its name when it is written.
/// </summary>
public sealed class ContentCache(string folder)
{
    private static readonly TimeSpan KeptUnused = TimeSpan.FromDays(14);

    public BuiltContent? Find(ContentItem item)
    {
        string file = FileOf(item);
        if (!File.Exists(file))
            return null;
        byte[] bytes = File.ReadAllBytes(file);
        int headLength = BitConverter.ToInt32(bytes);
        string head = Encoding.UTF8.GetString(bytes, sizeof(int), headLength);
        return new BuiltContent(bytes.AsMemory(sizeof(int) + headLength), head.Split('\n', StringSplitOptions.RemoveEmptyEntries));
    }

    public bool Has(ContentItem item) => File.Exists(FileOf(item));

    public void Store(ContentItem item, BuiltContent content)
    {
        Directory.CreateDirectory(folder);
        byte[] head = Encoding.UTF8.GetBytes(string.Join('\n', content.Dependencies));
        string fresh = Path.Combine(folder, Path.GetRandomFileName());
        using (var stream = File.Create(fresh))
        {
            stream.Write(BitConverter.GetBytes(head.Length));
            stream.Write(head);
            stream.Write(content.Data.Span);
        }
        File.Move(fresh, FileOf(item), overwrite: true);
    }

    /// <summary>Drops what no build has used for some weeks.</summary>
    public void Clean(IEnumerable<ContentItem> used)
    {
        if (!Directory.Exists(folder))
            return;
        var kept = used.Select(FileOf).ToHashSet(StringComparer.Ordinal);
        var now = DateTime.UtcNow;
        foreach (string file in Directory.EnumerateFiles(folder))
        {
            if (kept.Contains(file))
                File.SetLastWriteTimeUtc(file, now);
            else if (now - File.GetLastWriteTimeUtc(file) > KeptUnused)
                File.Delete(file);
        }
    }

    private string FileOf(ContentItem item) => Path.Combine(folder, item.Digest);
}
