/*
 * Picks, from a member's type and its column's settings, the function that turns cell text into a
 * boxed value. For tests the types once and returns the function, so a cell costs only the parse.
 * It handles conversions and lists itself and leaves single values to Plain.
 */
namespace HotFix.Kestrav;

/// <summary>The reading forms of cells: one function from text to value for each type a row member can have.</summary>
internal static class CellReader
{
    private const char ListSeparator = '+';

    public static Func<string, object> For(Type memberType, ColumnAttribute column)
    {
        var cellType = column.ReadAs ?? memberType;
        if (cellType != memberType)
        {
            // Only single values work here: Plain throws for a list type, and Convert.ChangeType
            // can't turn a number into an enum.
            var read = Plain(cellType);
            return cell => Convert.ChangeType(read(cell), memberType);
        }

        if (memberType == typeof(List<int>))
            return column.Strict ? cell => StrictNumbers(cell).ToList() : cell => EXTool.SpiltStringInt(cell, ListSeparator).ToList();
        if (memberType == typeof(int[]))
            return column.Strict ? StrictNumbers : cell => EXTool.SpiltStringInt(cell, ListSeparator);
        // "a+b" gives two texts; an empty cell gives one empty text, not an empty array.
        if (memberType == typeof(string[]))
            return cell => cell.Split(ListSeparator);
        return Plain(memberType);
    }

    /// <summary>What a cell of this type holds, for messages.</summary>
    public static string Describe(Type type)
    {
        if (type == typeof(int) || type == typeof(long))
            return "a whole number in range";
        if (type == typeof(ulong))
            return "a whole number of 0 or more";
        if (type == typeof(float) || type == typeof(double))
            return "a number";
        if (type.IsEnum)
            return $"a value of {type.Name}";
        // A type newly added to Plain needs its own case above, or it is described as a list.
        return "a list of whole numbers joined by \"+\"";
    }

    private static Func<string, object> Plain(Type type)
    {
        if (type == typeof(int))
            return cell => EXTool.ToInt(cell);
        if (type == typeof(long))
            return cell => EXTool.ToLong(cell);
        if (type == typeof(ulong))
            return cell => EXTool.ToULong(cell);
        if (type == typeof(float))
            return cell => EXTool.ToFloat(cell);
        if (type == typeof(double))
            return cell => EXTool.ToDouble(cell);
        if (type == typeof(string))
            return cell => cell;
        // With OpenAnimationEnum, "1" gives Alpha, while "2" has no member and throws.
        if (type.IsEnum)
            return cell => Enum.IsDefined(type, EXTool.ToInt(cell)) ? Enum.ToObject(type, EXTool.ToInt(cell)) : throw new FormatException();
        // Thrown while the reader is being chosen, before any cell is read.
        throw new NotSupportedException($"no reading form for {type}");
    }

    private static int[] StrictNumbers(string cell) => Array.ConvertAll(cell.Split(ListSeparator), EXTool.ToInt);
}
