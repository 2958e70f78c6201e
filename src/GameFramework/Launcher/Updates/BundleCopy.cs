using System.Security.Cryptography;
using System.Text.Json;

namespace GameFramework.Kestrav;

/// <summary>
/// The player's own copy of the bundles, which updates change. A pack is first unpacked and checked beside it and then moved in;
/// whenever the program is killed, the next start finds the old content, or ends the move and has the new one.
/// </summary>
public sealed class BundleCopy(DataFolders folders, SettingsStore settings)
{
    public const string RecordFile = "AssetVersion.txt";
    private const string ListFile = "FileInfo.txt";
    private const string BuildKey = "Copied_Build";
    private const int Copied = 2;

    private readonly string installed = Path.Combine(folders.Install, "AssetBundles");
    private readonly string folder = Path.Combine(folders.Persistent, "AssetBundles");
    private readonly string unpacking = Path.Combine(folders.Persistent, "Update.unpacking");

    /// <summary>Holds one folder, named after its version: a checked pack on its way into the copy.</summary>
    private readonly string ready = Path.Combine(folders.Persistent, "Update.ready");

    /// <summary>The version that the copy has reached.</summary>
    public string Version => settings.GetString(GlobalVariable.Version_Save_Key);

    public bool IsMade => settings.GetInt(GlobalVariable.Is_Move_Res) == Copied;

    /// <summary>Whether the copy was made of other bundles than those that the program has now.</summary>
    public bool IsOfAnotherBuild => settings.GetString(BuildKey) != GetInstalledBuild();

    /// <summary>Deletes the copy and everything on its way there, so that the next start makes it anew.</summary>
    public void Delete()
    {
        // The settings first: a copy without them is made again, however much of it is left.
        settings.Delete(GlobalVariable.Is_Move_Res);
        settings.Delete(GlobalVariable.Version_Save_Key);
        foreach (string old in (string[])[ready, unpacking, folder])
            if (Directory.Exists(old)) Directory.Delete(old, recursive: true);
    }

    /// <summary>Copies every installed bundle, ten in a frame.</summary>
    /// <param name="progress">Takes the number of finished files and of all.</param>
    public async Task Make(string version, Action<int, int> progress)
    {
        string[] names = ReadList();
        for (int i = 0; i < names.Length; i++)
        {
            string target = PathOf(names[i]);
            StorageException.Watch(() =>
            {
                Clear(target);
                File.Copy(Path.Combine(installed, names[i]), target, overwrite: true);
            });
            progress(i + 1, names.Length);
            if (i % 10 == 9) await GameEngine.Current.Scheduler.EndOfFrame();
        }
        settings.SetString(BuildKey, GetInstalledBuild());
        settings.SetString(GlobalVariable.Version_Save_Key, version);
        settings.SetInt(GlobalVariable.Is_Move_Res, Copied);
    }

    /// <summary>Whether each bundle that was copied is still there, and the record can be read.</summary>
    public bool IsWhole() => Array.TrueForAll(ReadList(), name => Path.Exists(PathOf(name))) && HasRecord();

    /// <summary>
    /// Unpacks a downloaded pack beside the copy and checks it; on any thread. Throws <see cref="UpdateException"/> when it can't be
    /// applied, and the copy is as before.
    /// </summary>
    public void Unpack(string pack, string version, string publicKey, ZipHelper.UnzipCallback callback)
    {
        try
        {
            if (Directory.Exists(unpacking)) Directory.Delete(unpacking, recursive: true);
            if (!ZipHelper.UnzipFile(pack, unpacking, null, callback)) throw new UpdateException(UpdateFault.Disk, $"The pack {version} can't be unpacked");
            PackList.Check(unpacking, folder, version, publicKey);
            Directory.CreateDirectory(ready);
            Directory.Move(unpacking, Path.Combine(ready, version));
        }
        catch (Exception error) when (error is ICSharpCode.SharpZipLib.SharpZipBaseException)
        {
            throw new UpdateException(UpdateFault.Pack, $"The pack {version} is damaged: {error.Message}", error);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new UpdateException(UpdateFault.Disk, $"The pack {version} can't be unpacked: {error.Message}", error);
        }
    }

    /// <summary>Moves an unpacked pack into the copy, if there is one. Called at each start, it ends what was interrupted.</summary>
    public void Apply()
    {
        if (!Directory.Exists(ready)) return;
        foreach (string pack in Directory.GetDirectories(ready))
        {
            foreach (string file in Directory.GetFiles(pack, "*", SearchOption.AllDirectories))
            {
                string target = PathOf(Path.GetRelativePath(pack, file));
                Clear(target);
                File.Move(file, target, overwrite: true);
            }
            settings.SetString(GlobalVariable.Version_Save_Key, Path.GetFileName(pack));
        }
        Directory.Delete(ready, recursive: true);
    }

    private bool HasRecord()
    {
        try
        {
            return JsonSerializer.Deserialize<AssetBundleVersionInfo>(File.ReadAllText(PathOf(RecordFile))) != null;
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            return false;
        }
    }

    /// <summary>A bundle may have the name of what was a folder in an earlier build, and the other way round.</summary>
    private void Clear(string target)
    {
        if (Directory.Exists(target)) Directory.Delete(target, recursive: true);
        string parent = Path.GetDirectoryName(target)!;
        for (string above = parent; above.Length > folder.Length; above = Path.GetDirectoryName(above)!)
            if (File.Exists(above)) File.Delete(above);
        Directory.CreateDirectory(parent);
    }

    private string GetInstalledBuild() => Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(Path.Combine(installed, RecordFile))));

    private string PathOf(string name) => Path.Combine(folder, name.Replace('\\', '/'));

    /// <summary>The list's lines end as on Windows, whatever the system.</summary>
    private string[] ReadList() => File.ReadAllText(Path.Combine(installed, ListFile)).Split("\r\n", StringSplitOptions.RemoveEmptyEntries);
}
