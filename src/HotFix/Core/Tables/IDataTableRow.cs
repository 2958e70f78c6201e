namespace HotFix.Kestrav;

/// <summary>One row of a data table. A row class has a constructor without parameters.</summary>
public interface IDataTableRow
{
    /// <summary>The row's id, or 0 in tables that have none.</summary>
    int ID { get; set; }

    /// <summary>Fills the row from the cells of its line; <paramref name="dataIndex"/> gives the position of each column.</summary>
    void ParseRowData(string[] dataArray, Dictionary<string, int> dataIndex);
}
