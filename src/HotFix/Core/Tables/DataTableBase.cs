namespace HotFix.Kestrav;

/// <summary>What all tables share, whatever their row class.</summary>
public abstract class DataTableBase
{
    /// <summary>Adds the row that one line of the file holds; <paramref name="id"/> is the line's number, counted from 0.</summary>
    public abstract void AddDataRow(string dataRowText, string keys, int id);
}
