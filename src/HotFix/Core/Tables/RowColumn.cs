using System.Reflection;

namespace HotFix.Kestrav;

/// <summary>One column that a row class reads, and the way of its cells into the row.</summary>
public sealed class RowColumn
{
    private readonly Func<string, object> read;
    private readonly Action<object, object> store;
    private readonly Type cellType;

    internal RowColumn(MemberInfo member, string name, ColumnAttribute column, int element)
    {
        Member = member;
        Name = name;
        Optional = column.Optional;

        var type = member is FieldInfo plain ? plain.FieldType : ((PropertyInfo)member).PropertyType;
        if (element >= 0)
            type = type.GetElementType()!;
        cellType = column.ReadAs ?? type;
        read = CellReader.For(type, column);
        store = member switch
        {
            FieldInfo field when element >= 0 => (row, value) => ((Array)field.GetValue(row)!).SetValue(value, element),
            FieldInfo field => field.SetValue,
            PropertyInfo property => property.SetValue,
            _ => throw new NotSupportedException($"{member} cannot be filled from a column"),
        };
    }

    public string Name { get; }

    public MemberInfo Member { get; }

    public bool Optional { get; }

    /// <summary>The value that a cell gives the member; a cell that does not fit raises a <see cref="CellException"/>.</summary>
    public object Read(string cell)
    {
        try
        {
            return read(cell);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            throw new CellException(Name, $"\"{cell}\" is not {CellReader.Describe(cellType)}", error);
        }
    }

    internal void Fill(object row, string cell) => store(row, Read(cell));
}
