/*
 * Serves as format provider and formatter in one: GetFormat returns the object itself, so
 * composite formatting passes each argument to Format.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Lets a text choose between one and many: "Merge {0} {0:time|times}".</summary>
internal sealed class CountedWords : IFormatProvider, ICustomFormatter
{
    public static readonly CountedWords Instance = new();

    public object? GetFormat(Type? formatType) =>
        formatType == typeof(ICustomFormatter) ? this : CultureInfo.InvariantCulture.GetFormat(formatType);

    public string Format(string? format, object? arg, IFormatProvider? formatProvider)
    {
        string text = arg is IFormattable value && format?.Contains('|') != true
            ? value.ToString(format, CultureInfo.InvariantCulture)
            : Convert.ToString(arg, CultureInfo.InvariantCulture) ?? "";
        // With "time|times", 1 gives "time", 0 and 5 give "times"; without exactly one bar the
        // value's own text is returned.
        return format?.Split('|') is [var one, var many] ? text == "1" ? one : many : text;
    }
}
