using System.Security.Cryptography;
using System.Text;
using ContentBuilder.Building;
using GameFramework.Kestrav;

namespace GameTests.Updates;

/// <summary>A real update pack: the installed game with another word on the version line and other game logic.</summary>
internal static class TestPack
{
    private static readonly string Installed = Path.Combine(AppContext.BaseDirectory, "AssetBundles");
    private static readonly Dictionary<string, byte[]> Made = [];

    /// <summary>The maker's own pack for a version.</summary>
    public static byte[] Get(string version) => Made.TryGetValue(version, out byte[]? pack) ? pack : Made[version] = Create(version);

    /// <param name="stranger">Signs the pack in the maker's place.</param>
    /// <param name="isWhole">False leaves out a bundle, as if the player had it already.</param>
    public static byte[] Create(string version, ECDsa? stranger = null, bool isWhole = true)
    {
        using var key = new SigningKey(Path.Combine(Repository.Root, "keys"));
        var folder = Directory.CreateTempSubdirectory("kestrav-test-pack-");
        try
        {
            byte[] module = [];
            Change(folder.FullName, "datatable/localization", static (_, text) =>
                Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(text).Replace("##Version \n", "##Edition \n", StringComparison.Ordinal)));
            Change(folder.FullName, "hotfix", (name, bytes) => name switch
            {
                "HotFix.dll.bytes" => module = [.. bytes, 1],
                "HotFix.dll.sig.bytes" => key.Sign(module),
                _ => bytes,
            });
            PackList.Write(folder.FullName, Installed, version, stranger is null ? key.Sign : bytes => ModuleSignature.Sign(bytes, stranger));
            if (!isWhole)
                File.Delete(Path.Combine(folder.FullName, "hotfix"));
            string zip = folder.FullName + ".zip";
            Assert.True(ZipHelper.Zip(Directory.GetFileSystemEntries(folder.FullName), zip));
            byte[] pack = File.ReadAllBytes(zip);
            File.Delete(zip);
            return pack;
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>Puts a changed edition of an installed bundle into a folder.</summary>
    public static void Change(string folder, string bundle, Func<string, byte[], byte[]> change)
    {
        var (name, entries) = BundleFormat.Read(File.ReadAllBytes(Path.Combine(Installed, bundle)));
        string target = Path.Combine(folder, bundle);
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.WriteAllBytes(target, BundleFormat.Write(name, Array.ConvertAll(entries, entry => entry with { Data = change(entry.Name, entry.Data.ToArray()) })));
    }
}
