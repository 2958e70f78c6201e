namespace GameFramework.Kestrav;

/// <summary>A row that reads itself from one line of its file. It needs a constructor without parameters.</summary>
public interface IDataTableRow
{
    int Id { get; }

    void ParseRowData(string data);
}

/// <summary>The rows of one class, in the order of their file.</summary>
public interface IDataTable<T> where T : class, IDataTableRow
{
    int Count { get; }

    /// <summary>The row, or null.</summary>
    T? this[int id] { get; }

    bool HasDataRow(int id);

    T? GetDataRow(int id);

    T[] GetAllDataRows();
}

public abstract class DataTableBase
{
    public abstract void AddDataRow(string dataRowText);
}
