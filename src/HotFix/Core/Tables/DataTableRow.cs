namespace HotFix.Kestrav;

/// <summary>A row whose members say with a <see cref="ColumnAttribute"/> which column fills them.</summary>
public abstract class DataTableRow : IDataTableRow
{
    public virtual int ID { get; set; }

    public void ParseRowData(string[] dataArray, Dictionary<string, int> dataIndex) =>
        RowBinder.For(GetType()).Fill(this, dataArray, dataIndex);
}

/// <summary>A row of a table with a column "id".</summary>
public abstract class IdentifiedRow : DataTableRow
{
    [Column("id")] public override int ID { get; set; }
}
