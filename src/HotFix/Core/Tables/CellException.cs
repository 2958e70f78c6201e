namespace HotFix.Kestrav;

/// <summary>A cell that its row class cannot read. The table, which knows the line, turns it into a <see cref="DataTableException"/>.</summary>
public sealed class CellException(string column, string reason, Exception? inner = null) : Exception(reason, inner)
{
    public string Column { get; } = column;
}
