namespace Engine;

/// <summary>Writes files so that a crash at any moment leaves either the old content or the new one, whole.</summary>
public static class SafeFile
{
    /// <summary>Whether a write returns only when the disk has it, so that it outlives a power cut too. Tests don't wait for that.</summary>
    public static bool WaitsForDisk { get; set; } = true;

    public static void WriteAllText(string path, string text) => WriteAllBytes(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <param name="ownerOnly">Creates the file readable for its owner alone, from its first byte on.</param>
    public static void WriteAllBytes(string path, byte[] bytes, bool ownerOnly = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string fresh = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (ownerOnly && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        File.Delete(fresh);
        using (var stream = new FileStream(fresh, options))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: WaitsForDisk);
        }
        File.Move(fresh, path, overwrite: true);
    }
}
