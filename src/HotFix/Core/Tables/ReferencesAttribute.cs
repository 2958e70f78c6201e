namespace HotFix.Kestrav;

/// <summary>
/// Says that a member holds the key of a row in another table, or several in a list. 0 stands for none. The content
/// checker reports keys without a row; the game itself does not look. On a row class it speaks of the row's id.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class)]
public sealed class ReferencesAttribute(Type rowType, string column = "") : Attribute
{
    public Type RowType { get; } = rowType;

    /// <summary>The column that holds the value there; empty for the table's key.</summary>
    public string Column { get; } = column;
}
