using System.Globalization;

namespace ContentBuilder.Tables;

/// <summary>
/// A small table of numbers that a designer turns, from which the big tables are reckoned. Comma separated, the first
/// line names the columns; lines that begin with "#" are remarks.
/// </summary>
internal sealed class SourceFile
{
    private SourceFile(IReadOnlyList<SourceRow> rows) => Rows = rows;

    public IReadOnlyList<SourceRow> Rows { get; }

    public static SourceFile Read(string path)
    {
        string[]? header = null;
        List<SourceRow> rows = [];
        int number = 0;
        foreach (string line in File.ReadLines(path))
        {
            number++;
            if (line.Length == 0 || line[0] == '#')
                continue;

            string[] cells = line.Split(',');
            if (header is null)
            {
                header = cells;
                continue;
            }

            if (cells.Length != header.Length)
                throw new ContentException(path, number, $"{cells.Length} cells under {header.Length} columns");
            rows.Add(new SourceRow(path, number, header, cells));
        }

        return new SourceFile(rows);
    }
}

/// <summary>One line of a source table. Cells are asked for by column name; a cell that does not fit is reported with its place.</summary>
internal sealed class SourceRow(string path, int line, string[] header, string[] cells)
{
    public string Text(string column)
    {
        int position = Array.IndexOf(header, column);
        return position >= 0 ? cells[position] : throw Error($"column \"{column}\" is missing");
    }

    public int Number(string column) =>
        int.TryParse(Text(column), CultureInfo.InvariantCulture, out int value) ? value : throw Error($"column \"{column}\" needs a whole number");

    public double Decimal(string column) =>
        double.TryParse(Text(column), CultureInfo.InvariantCulture, out double value) ? value : throw Error($"column \"{column}\" needs a number");

    /// <summary>A cell of whole numbers joined by "+".</summary>
    public int[] List(string column)
    {
        string[] parts = Text(column).Split('+');
        int[] numbers = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i]))
                throw Error($"column \"{column}\" needs whole numbers joined by \"+\"");
        }

        return numbers;
    }

    public ContentException Error(string message) => new(path, line, message);
}
