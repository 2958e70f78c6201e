using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace HotFix.Kestrav;

/// <summary>Fills rows of one class by the column attributes of its members, which it looks up once.</summary>
public sealed class RowBinder
{
    private static readonly ConcurrentDictionary<Type, RowBinder> Binders = new();

    private RowBinder(Type rowType)
    {
        Columns = rowType.GetMembers(BindingFlags.Public | BindingFlags.Instance)
            .OrderBy(member => member.DeclaringType == rowType)
            .ThenBy(member => member.MetadataToken)
            .SelectMany(ColumnsOf)
            .ToArray();
    }

    /// <summary>Every column that the class reads, numbered ones each by itself, in the order of the members.</summary>
    public IReadOnlyList<RowColumn> Columns { get; }

    public static RowBinder For(Type rowType) => Binders.GetOrAdd(rowType, type => new RowBinder(type));

    /// <summary>Fills <paramref name="row"/> from its cells; the first cell that does not fit ends it with a <see cref="CellException"/>.</summary>
    public void Fill(object row, string[] cells, Dictionary<string, int> positions)
    {
        foreach (var column in Columns)
        {
            if (!positions.TryGetValue(column.Name, out int position))
            {
                if (column.Optional)
                    continue;
                throw new CellException(column.Name, "the header lacks this column");
            }

            if (position >= cells.Length)
                throw new CellException(column.Name, $"the line ends after {cells.Length} cells");
            column.Fill(row, cells[position]);
        }
    }

    private static IEnumerable<RowColumn> ColumnsOf(MemberInfo member)
    {
        if (member.GetCustomAttribute<ColumnAttribute>() is not { } column)
            return [];
        if (column.Count == 0)
            return [new RowColumn(member, column.Name, column, -1)];
        return Enumerable.Range(0, column.Count).Select(element =>
        {
            string name = string.Format(CultureInfo.InvariantCulture, column.Name, column.First + element);
            return new RowColumn(member, name, column, element);
        });
    }
}
