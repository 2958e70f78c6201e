using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Unix times, the device's calendar and clock texts.</summary>
public static partial class EXTool
{
    /// <summary>Times come from servers, and a calendar ends. Here it ends with the year 8999, so that days can still be added.</summary>
    private const long LatestTime = 221_845_392_000;

    /// <summary>The device's date and time at a Unix time in seconds.</summary>
    public static DateTime GetServerNowTime(long seconds) =>
        TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(seconds, 0, LatestTime)), LocalZone).DateTime;

    /// <summary>The Unix time in seconds of a date and time of the device: the inverse of <see cref="GetServerNowTime"/>.</summary>
    public static long GetTimeStamp(DateTime time)
    {
        var local = DateTime.SpecifyKind(time, DateTimeKind.Unspecified);
        return new DateTimeOffset(local, LocalZone.GetUtcOffset(local)).ToUnixTimeSeconds();
    }

    /// <summary>The device's time now, in Unix milliseconds.</summary>
    public static long GetTimeStamp() => GameEngine.Current.Clock.Now.ToUnixTimeMilliseconds();

    /// <summary>The device's time now, in Unix seconds.</summary>
    public static long GetTimeStamp2() => GameEngine.Current.Clock.Now.ToUnixTimeSeconds();

    /// <summary>Hours, minutes and seconds, as in "01:02:05"; the hours aren't capped.</summary>
    public static string FormatTime(long second) => $"{TwoDigits(second / 3600)}:{TwoDigits(second % 3600 / 60)}:{TwoDigits(second % 60)}";

    /// <summary>Minutes and seconds; the minutes aren't capped.</summary>
    public static string FormatTime2(int second) => $"{TwoDigits(second / 60)}:{TwoDigits(second % 60)}";

    /// <summary>Minutes and seconds; a time that has run out reads "00:00".</summary>
    public static string FormatTime2(long second) => $"{TwoDigits(Math.Max(0, second / 60))}:{TwoDigits(Math.Max(0, second % 60))}";

    /// <summary>Whether two Unix times fall into one week of the device's calendar, which begins on Monday.</summary>
    public static bool CheckSameWeek(long baseStamp, long targetStamp) => GetMonday(baseStamp) == GetMonday(targetStamp);

    /// <summary>The device's time zone; a test puts another here.</summary>
    internal static TimeZoneInfo LocalZone { get; set; } = TimeZoneInfo.Local;

    private static DateTime GetMonday(long stamp)
    {
        var date = GetServerNowTime(stamp).Date;
        return date.AddDays(-(((int)date.DayOfWeek + 6) % 7));
    }

    private static string TwoDigits(long number) => number.ToString("00", CultureInfo.InvariantCulture);
}
