namespace HotFix.Kestrav;

/// <summary>
/// Says that a column counts from one number to another and leaves none out, because the game asks for the next row by
/// number. The content checker reports gaps.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NumberedAttribute(string column, int first) : Attribute
{
    public string Column { get; } = column;

    public int First { get; } = first;

    /// <summary>The least that the last number must be.</summary>
    public int Last { get; init; }

    /// <summary>A column by which rows are grouped; each group counts by itself.</summary>
    public string Within { get; init; } = "";
}
