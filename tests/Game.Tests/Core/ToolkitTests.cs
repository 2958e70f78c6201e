/*
 * Pins how EXTool and CountedWords turn amounts, times and words into text, and how table cells
 * are read back. Most tests are plain pairs of input and expected text. The time zone is static
 * state of EXTool, so it is saved when a test object is built and put back in Dispose, and a test
 * may change it freely.
 */
using System.Numerics;

namespace GameTests.Core;

/// <summary>How numbers and times are written and read.</summary>
public sealed class ToolkitTests : IDisposable
{
    private readonly TimeZoneInfo zone = EXTool.LocalZone;

    public void Dispose() => EXTool.LocalZone = zone;

    [Theory]
    [InlineData(0, "0")]
    [InlineData(12.9, "12")]
    [InlineData(9999.9, "9999")]
    [InlineData(10_000, "10.0a")]
    [InlineData(99_999, "99.9a")]
    [InlineData(999_999.9, "999a")]
    [InlineData(1_999_999, "1.99b")]
    [InlineData(1e15, "1.00e")]
    [InlineData(1e36, "1.00L")]
    [InlineData(1e81, "1.00aa")]
    [InlineData(1e156, "1.00az")]
    [InlineData(-12_345, "-12.3a")]
    [InlineData(double.PositiveInfinity, null)]
    public void Large_amounts_are_cut_to_three_digits(double amount, string? text)
    {
        // Each letter stands for three more digits: 1e36 is the 12th step and gives L, 1e81 the
        // 27th and gives aa, 1e156 the 52nd and gives az. Digits are cut, not rounded, so
        // 1,999,999 is 1.99b. Infinity has no expected text; the call only has to return.
        string written = EXTool.GetBigLongNumber(amount);
        if (text is not null)
            Assert.Equal(text, written);
    }

    /// <summary>
    /// The cut comes before the zeros go: 0.105 becomes 0.10 and then 0.1. Large values must not
    /// slip into exponent notation.
    /// </summary>
    [Theory]
    [InlineData(1.26f, 1, "1.2")]
    [InlineData(3f, 2, "3")]
    [InlineData(0.105f, 2, "0.1")]
    [InlineData(12.5f, 0, "12")]
    [InlineData(1.2f, 3, "1.2")]
    [InlineData(12_500_000f, 1, "12500000")]
    public void Decimals_are_cut_and_lose_their_zeros(float value, int decimals, string text) => Assert.Equal(text, EXTool.GetFloatValue(value, decimals));

    /// <summary>
    /// Kinds that are parts count in ten-thousandths, so 2550 is 25.5%; kind 4 is written as it is.
    /// </summary>
    [Theory]
    [InlineData(4, 1500, "1500")]
    [InlineData(8, 1500, "15%")]
    [InlineData(31, 2550, "25.5%")]
    public void Attributes_are_numbers_or_parts(int kind, float value, string text) => Assert.Equal(text, EXTool.GetTypeExplainValueStr(kind, value));

    /// <summary>
    /// The largest unit takes all that is left over: 3725 seconds are 62 minutes and 5 seconds when
    /// there are no hours.
    /// </summary>
    [Theory]
    [InlineData(3725, "01:02:05", "62:05")]
    [InlineData(360_000, "100:00:00", "6000:00")]
    [InlineData(-1, null, "00:00")]
    public void Times_are_not_capped_and_end_at_zero(long seconds, string? withHours, string minutes)
    {
        if (withHours is not null)
            Assert.Equal(withHours, EXTool.FormatTime(seconds));
        Assert.Equal(minutes, EXTool.FormatTime2(seconds));
    }

    /// <summary>
    /// A text "1" counts as one, too. Null leaves the number empty and takes the plural.
    /// </summary>
    [Theory]
    [InlineData(1, "Merge 1 time")]
    [InlineData(2, "Merge 2 times")]
    [InlineData("1", "Merge 1 time")]
    [InlineData(null, "Merge  times")]
    public void Words_fit_their_number(object? count, string text) =>
        Assert.Equal(text, string.Format(CountedWords.Instance, "Merge {0} {0:time|times}", count));

    [Fact]
    public void Dates_follow_the_summer_time_of_their_own_day()
    {
        EXTool.LocalZone = SummerTime.Zone;
        var summer = new DateTime(2030, 7, 1, 12, 0, 0);
        long stamp = EXTool.GetTimeStamp(summer);
        // Noon in July is 10:00 UTC here, so the two hours of summer time must be taken off.
        Assert.Equal(new DateTimeOffset(2030, 7, 1, 10, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds(), stamp);
        Assert.Equal(summer, EXTool.GetServerNowTime(stamp));
        // 30 June 2030 is a Sunday.
        Assert.False(EXTool.CheckSameWeek(stamp, stamp - 12 * 3600 - 1));
        // The stamp is a Monday noon. Twelve hours and a second earlier is still Sunday, six days
        // later is the next Sunday, so weeks begin on Monday.
        Assert.True(EXTool.CheckSameWeek(stamp, stamp + 6 * 86400));
    }

    /// <summary>A wrong clock must not stop everything that asks for the day.</summary>
    [Theory]
    [InlineData(long.MaxValue)]
    [InlineData(long.MinValue)]
    public void A_server_can_send_any_time(long stamp) => Assert.NotEqual(default, EXTool.GetServerNowTime(stamp).Date.AddDays(1));

    [Fact]
    public void Cells_are_read_strictly_and_lists_leniently()
    {
        foreach (string bad in (string[])["", "12a", "3000000000"])
            Assert.ThrowsAny<Exception>(() => EXTool.ToInt(bad));
        // An entry that is no number becomes 0 and keeps its place, so that later entries do not
        // move up.
        Assert.Equal([1, 0, 3], EXTool.SpiltStringInt("1|x|3", '|'));
        Assert.Equal([0], EXTool.SpiltStringInt("", '|'));
        Assert.Equal(new Vector3(1.5f, 2, 0), EXTool.ToVector("1.5+2"));
        Assert.Equal(Vector3.Zero, EXTool.ToVector("7"));
        // The second list names the columns: b is the second, so the second value is taken.
        Assert.Equal(20, EXTool.GetDataTableInt("10,20", "a,b", "b"));
        Assert.Equal(0, EXTool.GetDataTableInt("10,20", "a,b", "c"));
        Assert.Equal([1u, 0, 2], new[] { EXTool.GetbitValue(5, 0), EXTool.GetbitValue(5, 1), EXTool.GetbitValue(5, 32) });
    }
}
