namespace LocalServer;

/// <summary>Time as the game counts it: seconds since 1970, and days with a number that begin at the players' midnight.</summary>
public static class GameTime
{
    public const int DaysOfWeek = 7;
    public const int HoursOfDay = 24;

    extension(TimeProvider clock)
    {
        public long Milliseconds => clock.GetUtcNow().ToUnixTimeMilliseconds();

        public long Seconds => clock.GetUtcNow().ToUnixTimeSeconds();

        public int Today => DateOnly.FromDateTime(clock.GetLocalNow().DateTime).DayNumber;

        /// <summary>The first day of the present week. Day number 0 was a Monday.</summary>
        public int Monday => clock.Today - (clock.Today % DaysOfWeek);

        /// <summary>The second at which a day begins.</summary>
        public long StartOf(int day)
        {
            var midnight = DateOnly.FromDayNumber(day).ToDateTime(TimeOnly.MinValue);
            return new DateTimeOffset(midnight, clock.LocalTimeZone.GetUtcOffset(midnight)).ToUnixTimeSeconds();
        }

        /// <summary>The day in which that moment lies.</summary>
        public int DayOf(DateTimeOffset moment) => DateOnly.FromDateTime(TimeZoneInfo.ConvertTime(moment, clock.LocalTimeZone).DateTime).DayNumber;
    }
}
