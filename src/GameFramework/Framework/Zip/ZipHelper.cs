using ICSharpCode.SharpZipLib;
using ICSharpCode.SharpZipLib.Zip;

namespace GameFramework.Kestrav;

/// <summary>
/// Unpacks zip archives into a folder and packs files and folders, on the calling thread. Each operation returns whether it
/// worked; a callback hears of every entry and of the end.
/// </summary>
public static class ZipHelper
{
    /// <summary>Hears how an archive is unpacked.</summary>
    public interface UnzipCallback
    {
        /// <summary>Whether to unpack this entry.</summary>
        bool OnPreUnzip(ZipEntry entry);

        /// <summary>A file has been written.</summary>
        void OnPostUnzip(ZipEntry entry);

        void OnFinished(bool result);
    }

    /// <summary>Hears how an archive is packed.</summary>
    public interface ZipCallback
    {
        /// <summary>Whether to pack this entry; a refused folder is left out with all that is in it.</summary>
        bool OnPreZip(ZipEntry entry);

        void OnPostZip(ZipEntry entry);

        void OnFinished(bool result);
    }

    public static bool UnzipFile(string pZipFilePath, string pOutPath, string? pPassword = null, UnzipCallback? pCB = null) =>
        UnzipFile(pZipFilePath.Length > 0 && pOutPath.Length > 0 ? File.OpenRead(pZipFilePath) : null, pOutPath, pPassword, pCB);

    public static bool UnzipFile(byte[]? pFileBytes, string pOutPath, string? pPassword = null, UnzipCallback? pCB = null) =>
        UnzipFile(pFileBytes is null ? null : new MemoryStream(pFileBytes), pOutPath, pPassword, pCB);

    /// <summary>
    /// Unpacks over what is there and closes the stream. A folder must stand in the archive before its files. An entry that
    /// leads out of the target folder counts as damage. Throws <see cref="SharpZipBaseException"/> when the archive is damaged.
    /// </summary>
    public static bool UnzipFile(Stream? pInputStream, string pOutPath, string? pPassword = null, UnzipCallback? pCB = null)
    {
        bool unpacked = pInputStream is not null && pOutPath.Length > 0 && Unpack(pInputStream, pOutPath, pPassword, pCB);
        pCB?.OnFinished(unpacked);
        return unpacked;
    }

    /// <summary>Packs files and whole folders into a new archive.</summary>
    /// <param name="pZipLevel">From 0 for no compression to 9 for the best.</param>
    public static bool Zip(string[]? pFileOrDirArray, string pZipFilePath, string? pPassword = null, ZipCallback? pCB = null, int pZipLevel = 6)
    {
        bool packed = false;
        if (pFileOrDirArray is not null && pZipFilePath.Length > 0)
        {
            using var output = new ZipOutputStream(File.Create(pZipFilePath));
            output.SetLevel(pZipLevel);
            if (!string.IsNullOrEmpty(pPassword))
                output.Password = pPassword;
            packed = Array.TrueForAll(pFileOrDirArray, path =>
                Directory.Exists(path) ? ZipDirectory(path, "", output, pCB) : File.Exists(path) && ZipFile(path, "", output, pCB));
        }
        pCB?.OnFinished(packed);
        return packed;
    }

    /// <summary>Adds one file below a folder of the archive, whose name ends with "/".</summary>
    public static bool ZipFile(string pFileName, string pParentPath, ZipOutputStream output, ZipCallback? pCB = null)
    {
        try
        {
            var entry = new ZipEntry(pParentPath + Path.GetFileName(pFileName));
            if (pCB?.OnPreZip(entry) == false)
                return true;
            byte[] content = File.ReadAllBytes(pFileName);
            entry.Size = content.Length;
            output.PutNextEntry(entry);
            output.Write(content);
            output.CloseEntry();
            pCB?.OnPostZip(entry);
            return true;
        }
        catch (Exception error) when (IsFault(error))
        {
            Log.Error("[ZipUtility.ZipFile]: " + error.Message);
            return false;
        }
    }

    /// <summary>Adds a folder with everything in it.</summary>
    public static bool ZipDirectory(string pDirPath, string pParentPath, ZipOutputStream output, ZipCallback? pCB = null)
    {
        var entry = new ZipEntry(pParentPath + GetDirName(pDirPath)) { Size = 0 };
        try
        {
            if (pCB?.OnPreZip(entry) == false)
                return true;
            output.PutNextEntry(entry);
            output.CloseEntry();
            foreach (string file in Directory.GetFiles(pDirPath))
                if (!ZipFile(file, entry.Name, output, pCB))
                    return false;
        }
        catch (Exception error) when (IsFault(error))
        {
            Log.Error("[ZipDirectory]: " + error.Message);
            return false;
        }
        if (!Array.TrueForAll(Directory.GetDirectories(pDirPath), folder => ZipDirectory(folder, entry.Name, output, pCB)))
            return false;
        pCB?.OnPostZip(entry);
        return true;
    }

    /// <summary>The last folder of a path with a "/" behind it; empty when there is no such folder.</summary>
    public static string GetDirName(string pPath)
    {
        string path = pPath.Replace('\\', '/').TrimEnd('/');
        return Directory.Exists(path) ? path[(path.LastIndexOf('/') + 1)..] + "/" : "";
    }

    private static bool Unpack(Stream input, string folder, string? password, UnzipCallback? callback)
    {
        using var archive = new ZipInputStream(input);
        if (!string.IsNullOrEmpty(password))
            archive.Password = password;
        string root = Path.GetFullPath(folder).TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar;
        Directory.CreateDirectory(root);
        while (archive.GetNextEntry() is { } entry)
        {
            if (entry.Name.Length == 0 || callback?.OnPreUnzip(entry) == false)
                continue;
            try
            {
                string target = GetTarget(root, entry.Name);
                if (entry.IsDirectory)
                {
                    Directory.CreateDirectory(target);
                    continue;
                }
                using (var file = File.Create(target))
                {
                    archive.CopyTo(file);
                    // What follows builds on these files; a power cut must not take them back.
                    file.Flush(flushToDisk: true);
                }
                callback?.OnPostUnzip(entry);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Error("[UnzipFile]: " + error.Message);
                return false;
            }
        }
        return true;
    }

    private static string GetTarget(string root, string name)
    {
        string target = name.Contains('\0') ? "" : Path.GetFullPath(Path.Combine(root, name));
        return target.StartsWith(root, StringComparison.Ordinal) ? target : throw new ZipException($"The entry \"{name}\" leads out of the folder");
    }

    private static bool IsFault(Exception error) => error is IOException or UnauthorizedAccessException or SharpZipBaseException or ArgumentException;
}
