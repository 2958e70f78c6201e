using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using Framework = global::GameFramework.Kestrav.EXTool;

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
    public static int[] SpiltStringInt(string values, char spilt) => Framework.InSpiltStringInt(values, spilt);

    /// <summary>Reads two or three numbers joined by "+". Never fails: a part that is no number counts 0, and a single one is no place.</summary>
    public static Vector3 ToVector(string str)
    {
        string[] parts = str.Split('+');
        return parts.Length < 2 ? Vector3.Zero : new Vector3(Read(0), Read(1), Read(2));

        float Read(int index) =>
            float.TryParse(parts.ElementAtOrDefault(index), NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : 0;
    }

    /// <summary>Takes the value that stands in a comma row where the key stands in its own; "0" for a key that is absent.</summary>
    public static string GetDataTableString(string values, string keys, string targetKey) => Framework.InGetDataTableString(values, keys, targetKey);

    public static int GetDataTableInt(string values, string keys, string targetKey) => ToInt(GetDataTableString(values, keys, targetKey));

    public static long GetDataTableLong(string values, string keys, string targetKey) => ToLong(GetDataTableString(values, keys, targetKey));

    public static ulong GetDataTableULong(string values, string keys, string targetKey) => ToULong(GetDataTableString(values, keys, targetKey));

    public static float GetDataTableFloat(string values, string keys, string targetKey) => ToFloat(GetDataTableString(values, keys, targetKey));

    public static double GetDataTableDouble(string values, string keys, string targetKey) => ToDouble(GetDataTableString(values, keys, targetKey));

    public static int[] GetDataTableSpiltString(string values, string keys, string targetKey, char spilt) =>
        SpiltStringInt(GetDataTableString(values, keys, targetKey), spilt);
}
