namespace HotFix.Kestrav;

/// <summary>Names the file that holds the rows of a row class.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableAttribute(string file) : Attribute
{
    public string File { get; } = file;

    /// <summary>The column by which rows are looked up; no two rows share a value there. Empty in tables that are read as lists.</summary>
    public string Key { get; init; } = "";
}
