/*
 * Calculates with amounts kept as a mantissa and a power of ten, and writes them in short form.
 * The public constructor sends its values through CutNumber, so results come out with one digit
 * before the point, while amounts below 1 stay at power 0. Sums and comparisons first bring both
 * sides to the larger power with Align, which relies on ChangeScale. ToString picks a style by the
 * power and leaves the grouped forms to WriteGroup.
 */
using System.Globalization;

namespace HotFix.Kestrav;

public enum BigNumberStringFormat
{
    Scientific = 0,
    UseLetters = 1,
    ChineseAndLetters = 2,
}

/// <summary>
/// An amount of any size: a mantissa with one digit before the point, and a power of ten. Beside an amount that is over 14
/// powers of ten larger, a small one counts as nothing.
/// </summary>
public readonly struct BigNumber : IEquatable<BigNumber>
{
    /// <summary>
    /// Beyond this gap ChangeScale turns the mantissa into 0, so the smaller term drops out of a
    /// sum.
    /// </summary>
    private const int MaxDigitScale = 14;
    private const string Letters = "abcdefghijklmnopqrstuvwxyz";

    private readonly double num;
    private readonly double scale;

    public BigNumber(double num, double scale = 0)
    {
        // The power must be whole, so its fraction moves into the mantissa: the square root of
        // 4000 arrives from Pow as 2 and 1.5, and becomes 6.32 and 1.
        double whole = Math.Floor(scale);
        num *= Math.Pow(10, scale - whole);
        (this.num, this.scale) = CutNumber(num, whole);
    }

    /// <summary>
    /// Stores the pair uncut, since ChangeScale needs mantissas outside the usual range, which the
    /// public constructor would undo.
    /// </summary>
    private BigNumber((double Num, double Scale) exact) => (num, scale) = exact;

    // Every number type of the language turns into a double by itself.
    public static implicit operator BigNumber(double value) => new(value);

    public static BigNumber operator +(BigNumber a, BigNumber b)
    {
        Align(ref a, ref b);
        return new BigNumber(a.num + b.num, a.scale);
    }

    public static BigNumber operator -(BigNumber a, BigNumber b)
    {
        Align(ref a, ref b);
        return new BigNumber(a.num - b.num, a.scale);
    }

    public static BigNumber operator *(BigNumber a, BigNumber b) => new(a.num * b.num, a.scale + b.scale);

    public static BigNumber operator /(BigNumber a, BigNumber b)
    {
        // Raising a first keeps the resulting power from going below 0: 5 / 200 becomes 0.05 / 2,
        // which is 0.025 at power 0.
        if (a.scale < b.scale)
            a = a.ChangeScale(b.scale);
        return new BigNumber(a.num / b.num, a.scale - b.scale);
    }

    public static bool operator >(BigNumber a, BigNumber b)
    {
        Align(ref a, ref b);
        return a.num > b.num;
    }

    public static bool operator <(BigNumber a, BigNumber b) => b > a;

    public static bool operator ==(BigNumber a, BigNumber b)
    {
        Align(ref a, ref b);
        return a.num == b.num;
    }

    public static bool operator !=(BigNumber a, BigNumber b) => !(a == b);

    public static BigNumber Pow(BigNumber x, double y) => new(Math.Pow(x.num, y), x.scale * y);

    /// <summary>The same value with another power of ten, which may lie at most four below the present one.</summary>
    public BigNumber ChangeScale(double newScale)
    {
        double difference = newScale - scale;
        if (difference < -4)
            throw new InvalidOperationException("不允许的移位方向。");
        return new BigNumber((difference > MaxDigitScale ? 0 : num / Math.Pow(10, difference), newScale));
    }

    /// <summary>Whether mantissa and power are the same.</summary>
    public bool Equals(BigNumber other) => num == other.num && scale == other.scale;

    public override bool Equals(object? obj) => obj is BigNumber other && Equals(other);

    public override int GetHashCode() => HashCode.Combine(num, scale);

    public override string ToString() => ToString(BigNumberStringFormat.UseLetters);

    public string ToString(BigNumberStringFormat format)
    {
        if (num == 0)
            return "0";
        return format switch
        {
            BigNumberStringFormat.Scientific when scale <= 3 => Plain,
            BigNumberStringFormat.Scientific when scale <= 6 => Write(num * Math.Pow(10, scale), "0"),
            BigNumberStringFormat.Scientific => $"{Write(num, "0.###")}e{Write(scale, "0")}",
            BigNumberStringFormat.ChineseAndLetters when scale < 4 => Plain,
            BigNumberStringFormat.ChineseAndLetters when scale <= 15 => WriteGroup(4, "0.##", static group => group switch { 4 => "万", 8 => "亿", _ => "兆" }),
            _ when scale < 3 => Plain,
            _ => WriteGroup(3, "0.###", static group => group switch { 3 => "k", 6 => "m", 9 => "b", 12 => "t", _ => GetLetters(group) }),
        };
    }

    private string Plain => Write(num * Math.Pow(10, scale), "0.###");

    /// <summary>
    /// Only the lower power is raised, so ChangeScale can't throw here: 700 beside 5000 becomes 0.7
    /// at power 3.
    /// </summary>
    private static void Align(ref BigNumber a, ref BigNumber b)
    {
        if (a.scale < b.scale)
            a = a.ChangeScale(b.scale);
        else
            b = b.ChangeScale(a.scale);
    }

    private static (double Num, double Scale) CutNumber(double num, double scale)
    {
        // These have no usable logarithm, so they keep the power they came with.
        if (num == 0 || !double.IsFinite(num))
            return (num, scale);
        // A difference can leave a mantissa below 1: 0.1 at power 6 becomes 1 at power 5. The loop
        // ends at power 0, where fractions stay.
        for (; scale > 0 && Math.Abs(num) < 1; scale--)
            num *= 10;
        int digits = Math.Max(0, (int)Math.Log10(Math.Abs(num)));
        num /= Math.Pow(10, digits);
        // The logarithm may miss a power of ten by a hair.
        return Math.Abs(num) >= 10 ? (num / 10, scale + digits + 1) : (num, scale + digits);
    }

    /// <summary>"aa" for 15, "ab" for 18, up to "zz" and on.</summary>
    private static string GetLetters(double scale)
    {
        // Subtracting 13 leaves two thirds over for multiples of 3, so the cut to a whole index
        // can't slip down: 93 gives 26.67, hence "a" after "b", "ba".
        double place = (scale - 13) / 3;
        string text = Letters[(int)(place % 26)].ToString();
        double rest = Math.Truncate(place / 26 + 1);
        for (; rest > 26; rest = Math.Truncate(rest / 26))
            text = Letters[(int)(rest % 26)] + text;
        return Letters[(int)rest - 1] + text;
    }

    private static string Write(double value, string format) => value.ToString(format, CultureInfo.InvariantCulture);

    private string WriteGroup(int size, string format, Func<double, string> suffix)
    {
        // Rounds the power down to a multiple of size, at most 3 lower, which ChangeScale allows:
        // 12345 has power 4, group 3, and is written "12.345k".
        double group = scale - scale % size;
        return Write(ChangeScale(group).num, format) + suffix(group);
    }
}
