namespace GameFramework.Kestrav;

/// <summary>Where the parts of a download lie.</summary>
public static class DownloadUtil
{
    public static string GetTmpPath(string localPath, int i) => $"{localPath}_{i}";

    /// <summary>Makes the folder of a file when it is missing.</summary>
    public static void CheckDir(string filePath) => Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(filePath))!);
}
