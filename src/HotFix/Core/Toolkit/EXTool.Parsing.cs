using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>
/// The number readers of table cells and server texts. The strict ones know no default: an empty, malformed or
/// out-of-range text raises a <see cref="FormatException"/> or an <see cref="OverflowException"/>.
/// </summary>
public static partial class EXTool
{
    public static int ToInt(string value) => int.Parse(value, NumberStyles.Integer, CultureInfo.InvariantCulture);

    public static int ToNumber(string value) => ToInt(value);

    public static long ToLong(string value) => long.Parse(value, NumberStyles.Integer, CultureInfo.InvariantCulture);

    public static ulong ToULong(string value) => ulong.Parse(value, NumberStyles.Integer, CultureInfo.InvariantCulture);

    public static float ToFloat(string value)
    {
        float number = float.Parse(value, NumberStyles.Float, CultureInfo.InvariantCulture);
        return float.IsFinite(number) ? number : throw new OverflowException($"\"{value}\" is out of range");
    }

    public static double ToDouble(string value)
    {
        double number = double.Parse(value, NumberStyles.Float, CultureInfo.InvariantCulture);
        return double.IsFinite(number) ? number : throw new OverflowException($"\"{value}\" is out of range");
    }

    /// <summary>Reads whole numbers joined by <paramref name="spilt"/>. Never fails: a part that is no number counts 0.</summary>
    public static int[] SpiltStringInt(string values, char spilt)
    {
        string[] parts = values.Split(spilt);
        var numbers = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            int.TryParse(parts[i], NumberStyles.Integer, CultureInfo.InvariantCulture, out numbers[i]);
        return numbers;
    }
}
