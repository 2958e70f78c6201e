namespace ContentBuilder.Tables;

/// <summary>A data table as text, and the file that a person would edit to change it.</summary>
public sealed record TableSource(string Path, string Text)
{
    public string Name => System.IO.Path.GetFileName(Path);

    /// <summary>Every table that lies in the folder as it ships.</summary>
    public static IReadOnlyList<TableSource> ReadFolder(string folder) =>
        [.. Directory.GetFiles(folder, "?_type_*.txt").Order(StringComparer.Ordinal).Select(path => new TableSource(path, File.ReadAllText(path)))];

    /// <summary>Every table, the written ones and those that are reckoned from the folder's "source".</summary>
    public static IReadOnlyList<TableSource> ReadAll(string folder)
    {
        string source = System.IO.Path.Combine(folder, "source");
        return [.. ReadFolder(folder), .. TableGenerator.GenerateAll(source).Select(table => new TableSource(System.IO.Path.Combine(source, table.Key), table.Value))];
    }
}
