namespace GameTests;

/// <summary>The time of Berlin, where the clocks change twice a year. Windows has a name of its own for it.</summary>
internal static class SummerTime
{
    public static TimeZoneInfo Zone { get; } =
        TimeZoneInfo.FindSystemTimeZoneById(OperatingSystem.IsWindows() ? "W. Europe Standard Time" : "Europe/Berlin");
}
