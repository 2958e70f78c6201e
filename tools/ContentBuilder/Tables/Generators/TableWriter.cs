using System.Globalization;
using System.Text;

namespace ContentBuilder.Tables;

/// <summary>Writes a data table the way the game reads it: comma separated, no quoting, a line feed after every line.</summary>
internal sealed class TableWriter
{
    private readonly StringBuilder text = new();
    private readonly int columns;

    public TableWriter(string header)
    {
        columns = header.Split(',').Length;
        text.Append(header).Append('\n');
    }

    /// <summary>Adds a row. Lists of whole numbers are joined by "+".</summary>
    public void Add(params object[] cells)
    {
        if (cells.Length != columns)
            throw new ArgumentException($"{cells.Length} cells for {columns} columns", nameof(cells));
        text.AppendJoin(',', cells.Select(Cell)).Append('\n');
    }

    public override string ToString() => text.ToString();

    private static string Cell(object value)
    {
        string cell = value switch
        {
            IEnumerable<int> numbers => string.Join('+', numbers),
            IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
            _ => value.ToString() ?? "",
        };
        return cell.AsSpan().IndexOfAny(",\"\n") < 0 ? cell : throw new ArgumentException($"a cell may not hold a comma, a quote or a line feed: {cell}");
    }
}
