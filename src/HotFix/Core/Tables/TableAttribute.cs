namespace HotFix.Kestrav;

/// <summary>Names the file that holds the rows of a row class.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableAttribute(string file) : Attribute
{
    public string File { get; } = file;
}
