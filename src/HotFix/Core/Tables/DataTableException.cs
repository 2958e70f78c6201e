namespace HotFix.Kestrav;

/// <summary>A table that cannot be read. The message names file, line and column as an editor counts them.</summary>
public sealed class DataTableException(string table, int line, string column, string reason, Exception? inner = null)
    : Exception($"{table}, line {line}, column \"{column}\": {reason}", inner)
{
    public string Table { get; } = table;

    /// <summary>The line, counted from 1.</summary>
    public int Line { get; } = line;

    public string Column { get; } = column;

    public string Reason { get; } = reason;
}
