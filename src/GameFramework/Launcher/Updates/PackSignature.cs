using System.Security.Cryptography;
using System.Text;

namespace GameFramework.Kestrav;

/// <summary>
/// An update pack carries a signature over its version and everything in it, so that no pack but the maker's is ever applied,
/// and none under another version than its own.
/// </summary>
public static class PackSignature
{
    public const string FileName = "Pack.sig";

    /// <summary>Signs a folder that is to become the pack.</summary>
    public static void Write(string folder, string version, Func<byte[], byte[]> sign) =>
        File.WriteAllBytes(Path.Combine(folder, FileName), sign(Describe(folder, version)));

    /// <summary>Whether an unpacked folder is whole and the maker's.</summary>
    public static bool Verify(string folder, string version, string publicKey)
    {
        string signature = Path.Combine(folder, FileName);
        return File.Exists(signature) && ModuleSignature.Verify(Describe(folder, version), File.ReadAllBytes(signature), publicKey);
    }

    private static byte[] Describe(string folder, string version)
    {
        var text = new StringBuilder(version).Append('\n');
        var files = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Select(file => (Path: file, Name: Path.GetRelativePath(folder, file).Replace('\\', '/')))
            .Where(static file => file.Name != FileName).OrderBy(static file => file.Name, StringComparer.Ordinal);
        foreach (var (path, name) in files)
        {
            using var content = File.OpenRead(path);
            text.Append(Convert.ToHexStringLower(SHA256.HashData(content))).Append(' ').Append(name).Append('\n');
        }
        return Encoding.UTF8.GetBytes(text.ToString());
    }
}
