/*
 * Round-trips a folder and a loose file through ZipHelper, then hands it archives with an entry
 * that has no place in the target folder. The first test works with paths on disk, with and
 * without a password; the second builds its archive in memory and plants the bad name by
 * reflection. xUnit makes a new object for each case, so a case has a temporary directory of its
 * own, which Dispose deletes.
 */
using GameFramework.Kestrav;
using ICSharpCode.SharpZipLib.Zip;

namespace GameTests.Updates;

public sealed class ZipTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("kestrav-zip-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(null)]
    [InlineData("secret")]
    public void A_packed_folder_comes_out_as_it_went_in(string? password)
    {
        string source = Path.Combine(folder, "Bundles");
        Directory.CreateDirectory(Path.Combine(source, "atlas"));
        File.WriteAllText(Path.Combine(source, "atlas", "common"), "sprites");
        string single = Path.Combine(folder, "record.txt");
        File.WriteAllText(single, "1");
        string zip = Path.Combine(folder, "pack.zip"), target = Path.Combine(folder, "out");

        Assert.True(ZipHelper.Zip([source, single], zip, password));
        Assert.True(ZipHelper.UnzipFile(zip, target, password));

        Assert.Equal("sprites", File.ReadAllText(Path.Combine(target, "Bundles", "atlas", "common")));
        Assert.Equal("1", File.ReadAllText(Path.Combine(target, "record.txt")));
        // One missing source makes Zip return false, even beside a file that exists.
        Assert.False(ZipHelper.Zip([single, Path.Combine(folder, "nothing")], zip));
    }

    [Theory]
    [InlineData("../outside", true)]
    [InlineData("a/../../outside", true)]
    [InlineData("/tmp/kestrav-zip-outside", false)]
    [InlineData("../out-of-the-way/outside", true)]
    [InlineData("folder-without-an-entry/file", false)]
    public void An_entry_with_no_place_in_the_folder_ends_the_unpacking(string name, bool isDamage)
    {
        // The target is "out", so this sibling's full path begins with the target's: a bare prefix
        // check would take "../out-of-the-way/outside" for a place inside.
        Directory.CreateDirectory(Path.Combine(folder, "out-of-the-way"));
        using var bytes = new MemoryStream();
        using (var zip = new ZipOutputStream(bytes) { IsStreamOwner = false })
        {
            zip.PutNextEntry(new ZipEntry("a/"));
            zip.PutNextEntry(new ZipEntry("placeholder") { Size = 1 });
            zip.WriteByte(1);
            zip.CloseEntry();
            // The library's own entries clean their names.
            var entry = new ZipEntry("x");
            typeof(ZipEntry).GetField("name", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.SetValue(entry, name);
            zip.PutNextEntry(entry);
            zip.WriteByte(1);
            zip.CloseEntry();
        }

        bool Unzip() => ZipHelper.UnzipFile(bytes.ToArray(), Path.Combine(folder, "out"));
        if (isDamage)
            Assert.Throws<ZipException>(() => Unzip());
        else
            Assert.False(Unzip());

        // "placeholder" comes before the bad entry, so finding it, and no other file, shows that
        // unpacking had begun and stopped there.
        Assert.Equal(["placeholder"], Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Select(Path.GetFileName));
        Assert.False(File.Exists("/tmp/kestrav-zip-outside"));
    }
}
