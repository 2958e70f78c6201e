namespace LocalServer.Social;

/// <summary>Invented players as others meet them: with the number of a role, and at certain hours.</summary>
public static class Neighbours
{
    /// <summary>The number of the first one's role, less one. Real roles never get that far.</summary>
    public const ulong First = 1_000_000_000;

    private const int Hour = 3600;

    /// <summary>One in so many hours of the day they play, besides the one in which they sign in.</summary>
    private const int Laziness = 7;

    private const int GetsUp = 7;

    public static bool Has(ulong role) => role > First;

    /// <summary>The place among the world's robots.</summary>
    public static int PlaceOf(ulong role) => (int)(role - First);

    public static ulong At(int place) => First + (ulong)place;

    /// <summary>The hour of the day in which a neighbour signs in at his guild.</summary>
    public static int SignInHour(int place, int day) => GetsUp + Robots.Roll(GameTime.HoursOfDay - GetsUp, place, day);

    /// <summary>The seconds since a neighbour last played; 0 while he does.</summary>
    /// <param name="hour">Counts on from day to day, 24 each.</param>
    public static uint GetTimeAway(int place, int hour, int secondOfHour)
    {
        int away = secondOfHour;
        while (!Plays(place, hour))
        {
            hour--;
            away += Hour;
        }
        return (uint)Math.Max(0, away - TimeOfPlay(place, hour));
    }

    private static int TimeOfPlay(int place, int hour) => Hour / 4 + Robots.Roll(Hour / 2, hour, place);

    private static bool Plays(int place, int hour)
    {
        var (day, ofDay) = Math.DivRem(hour, GameTime.HoursOfDay);
        return ofDay == SignInHour(place, day) || (ofDay >= GetsUp && Robots.Roll(Laziness, place, hour) == 0);
    }
}
