using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace GameFramework.Kestrav;

/// <summary>
/// Every update pack holds the signed list of all bundles of the build that it leads to, those that it doesn't bring included.
/// So a pack is applied only when it is the maker's, under its own version, and when the result is that build to the last byte.
/// </summary>
public static class PackList
{
    private const string ListFile = "Pack.txt";
    private const string SignatureFile = "Pack.sig";
    private const int LargestList = 4 * 1024 * 1024;

    /// <summary>What lies beside the bundles of a program but not in a player's copy of them.</summary>
    private static readonly string[] Others = ["FileInfo.txt", ".state"];

    /// <summary>The names of all bundles of a build, the version record included.</summary>
    public static IEnumerable<string> GetNames(string build) => GetFiles(build).Except(Others).Order(StringComparer.Ordinal);

    /// <summary>Tells builds apart: a digest of the version record, which holds those of all bundles.</summary>
    public static string GetBuild(string bundles) => Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(Path.Combine(bundles, BundleCopy.RecordFile))));

    /// <summary>One digest for all files of a build.</summary>
    public static string GetDigestOfAll(string build)
    {
        string[] names = [.. GetNames(build)];
        string[] digests = new string[names.Length];
        Parallel.For(0, names.Length, i => digests[i] = $"{GetDigest(Path.Combine(build, names[i]))} {names[i]}");
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', digests))));
    }

    /// <summary>Notes on a finished pack which build it continues and which it leads to, so that the server can tell players.</summary>
    public static void WriteBuilds(string pack, string build, string nextBuild)
    {
        using var archive = ZipFile.Open(pack, ZipArchiveMode.Update);
        archive.Comment = $"{build} {nextBuild}";
    }

    /// <summary>The two builds that stand on a pack, both empty when none do; nothing for a file that isn't whole, such as one that is still being copied.</summary>
    public static (string Build, string NextBuild)? ReadBuilds(string pack)
    {
        try
        {
            using var archive = ZipFile.OpenRead(pack);
            return archive.Comment.Split(' ') is [var build, var next] ? (build, next) : ("", "");
        }
        catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Adds the list to a folder that is to become a pack.</summary>
    /// <param name="build">The bundles of the new build; those in the pack stand before them.</param>
    public static void Write(string pack, string build, string version, Func<byte[], byte[]> sign)
    {
        var text = new StringBuilder(version).Append('\n');
        foreach (string name in GetNames(pack).Union(GetNames(build)))
        {
            string file = Path.Combine(pack, name);
            text.Append(GetDigest(File.Exists(file) ? file : Path.Combine(build, name))).Append(' ').Append(name).Append('\n');
        }
        byte[] list = Encoding.UTF8.GetBytes(text.ToString());
        File.WriteAllBytes(Path.Combine(pack, ListFile), list);
        File.WriteAllBytes(Path.Combine(pack, SignatureFile), sign(list));
    }

    /// <summary>Throws <see cref="UpdateException"/> unless a pack holds a list that the maker signed for that version. Nothing else of it is unpacked before.</summary>
    public static void CheckSignature(string pack, string version, string publicKey)
    {
        try
        {
            using var archive = ZipFile.OpenRead(pack);
            ReadList(Read(ListFile), Read(SignatureFile), version, publicKey);

            byte[] Read(string name)
            {
                if (archive.GetEntry(name) is not { Length: <= LargestList } entry)
                    return [];
                using var content = entry.Open();
                byte[] bytes = new byte[entry.Length];
                content.ReadExactly(bytes);
                return bytes;
            }
        }
        catch (Exception error) when (error is InvalidDataException or EndOfStreamException)
        {
            throw new UpdateException(UpdateFault.Pack, $"The pack {version} is damaged: {error.Message}", error);
        }
    }

    /// <summary>
    /// Throws <see cref="UpdateException"/> unless the unpacked pack and the copy together are the maker's build of that version.
    /// Takes the list out of the pack.
    /// </summary>
    public static void Check(string pack, string copy, string version, string publicKey)
    {
        string listFile = Path.Combine(pack, ListFile), signatureFile = Path.Combine(pack, SignatureFile);
        byte[] list = File.Exists(listFile) ? File.ReadAllBytes(listFile) : [];
        byte[] signature = File.Exists(signatureFile) ? File.ReadAllBytes(signatureFile) : [];
        string[] lines = ReadList(list, signature, version, publicKey);
        File.Delete(listFile);
        File.Delete(signatureFile);

        var brought = GetFiles(pack).ToHashSet(StringComparer.Ordinal);
        foreach (string[] line in lines.Skip(1).Select(static line => line.Split(' ', 2)))
        {
            bool isNew = brought.Remove(line[1]);
            string file = Path.Combine(isNew ? pack : copy, line[1]);
            if (!File.Exists(file) || GetDigest(file) != line[0])
                throw new UpdateException(isNew ? UpdateFault.Pack : UpdateFault.Copy, $"The pack {version} can't be used: {line[1]} isn't the one that it needs");
        }
        if (brought.Count > 0)
            throw new UpdateException(UpdateFault.Pack, $"The pack {version} brings what its list lacks: {brought.First()}");
    }

    private static string[] ReadList(byte[] list, byte[] signature, string version, string publicKey)
    {
        string[] lines = Encoding.UTF8.GetString(list).Split('\n', StringSplitOptions.RemoveEmptyEntries);
        return ModuleSignature.Verify(list, signature, publicKey) && lines[0] == version
            ? lines
            : throw new UpdateException(UpdateFault.Pack, $"The pack {version} isn't signed by the maker of this game");
    }

    private static IEnumerable<string> GetFiles(string folder) =>
        Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'));

    private static string GetDigest(string file)
    {
        using var content = File.OpenRead(file);
        return Convert.ToHexStringLower(SHA256.HashData(content));
    }
}
