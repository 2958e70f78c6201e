using System.Text.Json;
using ICSharpCode.SharpZipLib;

namespace GameFramework.Kestrav;

/// <summary>
/// The player's own copy of the bundles, which updates change. A pack is first unpacked and checked beside it and then moved in;
/// whenever the program is killed, the next start finds the old content, or ends the move and has the new one.
/// A method that meets a full disk, or a file that another program holds, throws what the system says, and may be called again.
/// </summary>
public sealed class BundleCopy(DataFolders folders, SettingsStore settings) : IDisposable
{
    public const string RecordFile = "AssetVersion.txt";
    private const string ListFile = "FileInfo.txt";
    private const string BuildKey = "Copied_Build";
    private const string DigestKey = "Copied_Digest";
    private const int Copied = 2;

    private readonly string installed = Path.Combine(folders.Install, "AssetBundles");
    private readonly string folder = Path.Combine(folders.Persistent, "AssetBundles");
    private readonly string unpacking = Path.Combine(folders.Persistent, "Update.unpacking");

    /// <summary>Holds one folder, named after its version: a checked pack on its way into the copy.</summary>
    private readonly string ready = Path.Combine(folders.Persistent, "Update.ready");

    private FileStream? hold;

    /// <summary>The version that the copy has reached.</summary>
    public string Version => settings.GetString(GlobalVariable.Version_Save_Key);

    public bool IsMade => settings.GetInt(GlobalVariable.Is_Move_Res) == Copied;

    /// <summary>Whether the copy was made of other bundles than those that the program has now.</summary>
    public bool IsOfAnotherBuild => settings.GetString(BuildKey) != PackList.GetBuild(installed);

    /// <summary>The build that the copy holds, as packs name it.</summary>
    public string GetBuild() => PackList.GetBuild(folder);

    /// <summary>Keeps other games away from the copy until this one ends. False when another one has it.</summary>
    public bool TryHold()
    {
        try
        {
            Directory.CreateDirectory(folders.Persistent);
            hold ??= new FileStream(Path.Combine(folders.Persistent, "AssetBundles.lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    public void Dispose()
    {
        hold?.Dispose();
        hold = null;
    }

    /// <summary>Deletes the copy and everything on its way there, so that it is made anew.</summary>
    public void Delete()
    {
        // The settings first: a copy without them is made again, however much of it is left.
        settings.Delete(GlobalVariable.Is_Move_Res);
        settings.Delete(GlobalVariable.Version_Save_Key);
        settings.Delete(DigestKey);
        foreach (string old in (string[])[ready, unpacking, folder])
            Guard.Run(old, DeleteFolder);
    }

    /// <summary>Copies every installed bundle, ten in a frame.</summary>
    /// <param name="progress">Takes the number of finished files and of all.</param>
    public async Task Make(string version, Action<int, int> progress)
    {
        // A pack that was on its way belongs to the copy before.
        DeleteFolder(ready);
        string[] names = ReadList();
        for (int i = 0; i < names.Length; i++)
        {
            string target = PathOf(names[i]);
            Clear(target);
            File.Copy(Path.Combine(installed, names[i]), target);
            progress(i + 1, names.Length);
            if (i % 10 == 9)
                await GameEngine.Current.Scheduler.EndOfFrame();
        }
        settings.SetString(BuildKey, PackList.GetBuild(installed));
        settings.SetString(DigestKey, await Task.Run(GetDigest));
        settings.SetString(GlobalVariable.Version_Save_Key, version);
        settings.SetInt(GlobalVariable.Is_Move_Res, Copied);
    }

    /// <summary>Whether the copy is as it was made, to the last byte. One from an earlier program only has to have a file for each bundle of its record.</summary>
    public async Task<bool> IsWhole()
    {
        string known = settings.GetString(DigestKey);
        try
        {
            if (known.Length > 0)
                return await Task.Run(GetDigest) == known;
            return JsonSerializer.Deserialize<AssetBundleVersionInfo>(File.ReadAllText(PathOf(RecordFile))) is { } record
                && record.AssetHashInfos.Select(static bundle => bundle.Name).Append(record.ManifestAssetBundle)
                    .All(name => new FileInfo(PathOf(name)) is { Exists: true, Length: > 0 });
        }
        catch (Exception error) when (error is JsonException or IOException or AggregateException)
        {
            return false;
        }
    }

    /// <summary>
    /// Unpacks a downloaded pack beside the copy and checks it; on any thread. Throws <see cref="UpdateException"/> when it is of no
    /// use. The copy is as before in any case.
    /// </summary>
    public void Unpack(string pack, string version, string publicKey, ZipHelper.UnzipCallback callback)
    {
        DeleteFolder(unpacking);
        try
        {
            PackList.CheckSignature(pack, version, publicKey);
            if (!ZipHelper.UnzipFile(pack, unpacking, null, callback))
                throw new StorageException($"The pack {version} can't be unpacked");
            PackList.Check(unpacking, folder, version, publicKey);
            Directory.CreateDirectory(ready);
            Directory.Move(unpacking, Path.Combine(ready, version));
        }
        catch (SharpZipBaseException error)
        {
            throw new UpdateException(UpdateFault.Pack, $"The pack {version} is damaged: {error.Message}", error);
        }
        finally
        {
            // What is of no use must not fill the disk.
            Guard.Run(unpacking, DeleteFolder);
        }
    }

    /// <summary>Moves an unpacked pack into the copy, if there is one. Called at each start, it ends what was interrupted.</summary>
    public void Apply()
    {
        DeleteFolder(unpacking);
        if (!Directory.Exists(ready))
            return;
        foreach (string pack in Directory.GetDirectories(ready))
        {
            foreach (string file in Directory.GetFiles(pack, "*", SearchOption.AllDirectories))
            {
                string target = PathOf(Path.GetRelativePath(pack, file));
                Clear(target);
                File.Move(file, target);
            }
            settings.SetString(GlobalVariable.Version_Save_Key, Path.GetFileName(pack));
            settings.SetString(DigestKey, GetDigest());
        }
        DeleteFolder(ready);
    }

    private static void DeleteFolder(string path)
    {
        if (Directory.Exists(path))
            Directory.Delete(path, recursive: true);
    }

    /// <summary>Makes room for a bundle. It may have the name of what was a folder in an earlier build, and the other way round.</summary>
    private void Clear(string target)
    {
        DeleteFolder(target);
        string parent = Path.GetDirectoryName(target)!;
        for (string above = parent; above.Length > folder.Length; above = Path.GetDirectoryName(above)!)
            if (File.Exists(above))
                File.Delete(above);
        Directory.CreateDirectory(parent);
        File.Delete(target);
    }

    private string GetDigest() => PackList.GetDigestOfAll(folder);

    private string PathOf(string name) => Path.Combine(folder, name.Replace('\\', '/'));

    /// <summary>The list's lines end as on Windows, whatever the system.</summary>
    private string[] ReadList() => File.ReadAllText(Path.Combine(installed, ListFile)).Split("\r\n", StringSplitOptions.RemoveEmptyEntries);
}
