namespace ContentBuilder.Tables;

/// <summary>A table cut into cells, each row with the line it stands on, counted from 1.</summary>
internal sealed class TableLines
{
    public TableLines(TableSource source)
    {
        Source = source;
        string[] lines = source.Text.TrimStart('\uFEFF').Replace("\r", "").Split('\n');
        Header = lines[0].Split(',');
        Rows = [.. lines.Select((line, index) => new TableLine(index + 1, line.Split(','))).Skip(1).Where(row => row.Cells is not [""])];
    }

    public TableSource Source { get; }

    public IReadOnlyList<string> Header { get; }

    public IReadOnlyList<TableLine> Rows { get; }

    /// <summary>The whole numbers of one column, those of lists each by itself.</summary>
    public HashSet<int> NumbersIn(string column)
    {
        int position = Header.ToList().IndexOf(column);
        return position < 0 ? [] : [.. Rows.SelectMany(row => row.NumbersAt(position))];
    }
}

internal sealed record TableLine(int Number, string[] Cells)
{
    public string CellAt(int position) => position < Cells.Length ? Cells[position] : "";

    public IEnumerable<int> NumbersAt(int position)
    {
        foreach (string part in CellAt(position).Split('+'))
        {
            if (int.TryParse(part, out int number))
                yield return number;
        }
    }
}
