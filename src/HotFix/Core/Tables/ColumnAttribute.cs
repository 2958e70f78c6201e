namespace HotFix.Kestrav;

/// <summary>
/// Names the column that fills a member of a row class. The member's type decides how the cell is read: numbers
/// strictly, texts unchanged, lists split at "+".
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ColumnAttribute(string name) : Attribute
{
    /// <summary>The column's name in the header; for numbered columns a pattern such as "p{0}".</summary>
    public string Name { get; } = name;

    /// <summary>How many numbered columns fill the member, an array of that length. 0: one plain column.</summary>
    public int Count { get; init; }

    /// <summary>The number of the first of the numbered columns.</summary>
    public int First { get; init; } = 1;

    /// <summary>A table without this column leaves the member as it is.</summary>
    public bool Optional { get; init; }

    /// <summary>Every part of a list of numbers must be a number; else such a part counts 0.</summary>
    public bool Strict { get; init; }

    /// <summary>Reads the cell as this narrower type and widens the number to the member's type.</summary>
    public Type? ReadAs { get; init; }
}
