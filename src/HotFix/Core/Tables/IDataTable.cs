namespace HotFix.Kestrav;

/// <summary>A loaded table. Rows are known by the number of their line, the header being line 0.</summary>
public interface IDataTable<T>
    where T : class, IDataTableRow
{
    int Count { get; }

    T? this[int id] { get; }

    bool HasDataRow(int id);

    T? GetDataRow(int id);

    /// <summary>Every row, in file order.</summary>
    IReadOnlyList<T> GetAllDataRows();
}
