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

    /// <summary>The arena's best neighbours change places within groups of so many.</summary>
    private const int Shuffled = 10;

    /// <summary>Of a hundred stages beyond the first rebirth, so many cost another one, or up to twice as many.</summary>
    private const int FewestRebirths = 14;

    /// <summary>The part of the best stage that is reached in most lives.</summary>
    private const double UsualLife = 0.9;

    public static bool Has(ulong role) => role is > First and <= First + Robots.Count;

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

    public static int CountRebirths(int place, int best, IReadOnlyDictionary<int, int> parameters)
    {
        int beyond = best - parameters[GameParameter.RebirthStage];
        return beyond < 0 ? 0 : 1 + (beyond * (FewestRebirths + Robots.Roll(FewestRebirths, place)) / 100);
    }

    /// <summary>About what so many rebirths have paid.</summary>
    public static double SumSouls(int rebirths, int best, IReadOnlyDictionary<int, int> parameters) =>
        Math.Floor(rebirths * Enumerable.Range(1, (int)(best * UsualLife)).Sum(stage => StageFormulas.SoulOfStage(stage, parameters)));

    /// <summary>The place through all divisions of the arena; 0 for those who find no place there.</summary>
    public static int ArenaPlaceOf(int place, IEnumerable<ArenaLevelConfig> levels)
    {
        var (group, ofGroup) = Math.DivRem(place - 1, Shuffled);
        // A step that shares no divisor with the group's size meets every place once.
        int arenaPlace = (group * Shuffled) + (((ofGroup * 7) + Robots.Roll(Shuffled, group)) % Shuffled) + 1;
        return arenaPlace <= levels.Sum(static level => level.people) ? arenaPlace : 0;
    }

    private static int TimeOfPlay(int place, int hour) => Hour / 4 + Robots.Roll(Hour / 2, hour, place);

    private static bool Plays(int place, int hour)
    {
        var (day, ofDay) = Math.DivRem(hour, GameTime.HoursOfDay);
        return ofDay == SignInHour(place, day) || (ofDay >= GetsUp && Robots.Roll(Laziness, place, hour) == 0);
    }
}
