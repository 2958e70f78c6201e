using System.Globalization;

namespace GameFramework.Kestrav;

/// <summary>Small functions that launcher and game logic share: comma rows, widgets by key, size texts and files.</summary>
public static partial class EXTool
{
    /// <summary>The value that stands in a comma row where the key stands among the keys; "0" when the key is missing.</summary>
    public static string InGetDataTableString(string values, string keys, string targetKey)
    {
        int index = Array.IndexOf(keys.Split(','), targetKey);
        return index < 0 ? "0" : values.Split(',')[index];
    }

    public static int[] InGetDataTableSpiltString(string values, string keys, string targetKey, char spilt) =>
        InSpiltStringInt(InGetDataTableString(values, keys, targetKey), spilt);

    /// <summary>Reads a list of whole numbers; a piece that is none counts as 0.</summary>
    public static int[] InSpiltStringInt(string values, char spilt) =>
        Array.ConvertAll(
            values.Split(spilt),
            static piece => int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0);

    /// <summary>The object that the reference table of an object holds under a key, or null.</summary>
    public static SceneObject? GetReferceKey(SceneObject? go, string key) =>
        go.Exists() ? go.GetComponent<ReferenceCollector>()?.Get<SceneObject>(key) : null;

    /// <summary>A download size such as "976.56KB" or "2.5MB".</summary>
    public static string ConvertFileSize(long size)
    {
        var (value, unit) = size switch
        {
            < 1_000_000 => (size / 1024.0, "KB"),
            < 1_000_000_000 => (size / 1024.0 / 1024, "MB"),
            _ => (size / 1024.0 / 1024 / 1024, "GB"),
        };
        return Math.Round(value, 2).ToString(CultureInfo.InvariantCulture) + unit;
    }

    /// <summary>True for a text that contains "true" in any letter case.</summary>
    public static bool ToBool(string? str) => str is not null && str.Contains("true", StringComparison.OrdinalIgnoreCase);

    /// <summary>Every file of a folder: its own first, then those of each folder in it.</summary>
    public static string[] GetFiles(string path) =>
        [.. Directory.GetFiles(path), .. Directory.GetDirectories(path).SelectMany(GetFiles)];

    /// <summary>Copies a folder's files with their folders; what is there already is overwritten, the source stays.</summary>
    public static void MoveFiles(string srcPath, string dstPath)
    {
        foreach (string source in GetFiles(srcPath))
        {
            string target = Path.Combine(dstPath, Path.GetRelativePath(srcPath, source));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(source, target, overwrite: true);
        }
    }
}
