namespace LocalServer.Player;

/// <param name="Guild">What strangers from elsewhere call theirs; a neighbour's is known by <see cref="Guilds"/>.</param>
/// <param name="Best">The best stage cleared.</param>
public sealed record Rival(string Name, string Guild, int Best, int Level, uint Head);

/// <summary>
/// Invents the other players of a world: the same ones all day, a little further on the next. A few are far ahead, many are
/// beginners, so that a new player passes somebody with almost every stage.
/// </summary>
public sealed class Robots(GameTables tables) : IServerPart
{
    public const int Count = 2000;

    /// <summary>The best strangers are in guilds, so many in each.</summary>
    private const int MembersOfGuild = 14;

    /// <summary>From one place's name to the next one's. A prime, so that all names have their turn before one comes again.</summary>
    private const int Stride = 7919;

    private const int StageOfTheFirst = 640;
    private const double Steepness = 5;

    /// <summary>When all of them began. Whoever is far ahead gains a stage every other day in the first months, and one a week after a year.</summary>
    private static readonly int FirstDay = new DateOnly(2026, 12, 1).DayNumber;

    /// <summary>The robot's best stage falls with every place, down to 4.</summary>
    public static int BestOf(int place, int day) => (int)(StageOfTheFirst * Math.Exp(-Steepness * (place - 1) / Count) * ProgressAt(day));

    /// <summary>How many times as far as on the first day everybody is: ever more slowly, but nobody falls back.</summary>
    public static double ProgressAt(int day) => 1 + (Math.Sqrt(Math.Max(0, day - FirstDay)) * 0.01);

    /// <summary>About how strong six devils are that can clear a stage.</summary>
    public static double StrengthAt(int stage) => Math.Floor(3 * Math.Pow(stage, 2.26));

    /// <summary>About how hard the best of those devils strikes.</summary>
    public static double AttackAt(int stage) => Math.Floor(StrengthAt(stage) / 10);

    /// <summary>How many robots have got further than that stage.</summary>
    public static int CountAhead(int best, int day) => CountAhead(place => BestOf(place, day), best);

    /// <param name="valueAt">What the robot at a place has, from 1 on; it never grows with the place.</param>
    public static int CountAhead(Func<int, double> valueAt, double value)
    {
        int low = 0, high = Count;
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (valueAt(middle + 1) > value)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }

    /// <param name="place">1 for the best robot.</param>
    /// <param name="language">Names are made from that language's parts.</param>
    public Rival At(int place, int server, int day, int language)
    {
        var dice = new Random(HashCode(server, place));
        int best = BestOf(place, day);
        return new Rival(Name(language, server, place), GuildOfStranger(place, server, language), best, 1 + (best / 4), HeadFor(1 + (best / 4), dice));
    }

    /// <summary>The place of the best robot who goes by that name in the language, in small or capital letters; 0 for nobody.</summary>
    public int FindByName(string name, int server, int language) => Enumerable.Range(1, Count).FirstOrDefault(
        place => Name(language, server, place).Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>A number from 0 on and below that many, always the same for the same values.</summary>
    public static int Roll(int sides, params ReadOnlySpan<int> values)
    {
        // Neighbouring values must not lead to neighbouring numbers.
        uint hash = (uint)HashCode(values);
        hash = (hash ^ (hash >> 16)) * 0x7FEB352D;
        hash = (hash ^ (hash >> 15)) * 0x846CA68B;
        return (int)((hash ^ (hash >> 16)) % (uint)sides);
    }

    /// <summary>Unlike the built-in one, the same in every run.</summary>
    private static int HashCode(params ReadOnlySpan<int> values)
    {
        int hash = 17;
        foreach (int value in values)
            hash = unchecked((hash * 486_187_739) + value);
        return hash;
    }

    private static string GuildOfStranger(int place, int server, int language)
    {
        int guild = (place - 1) / MembersOfGuild;
        return guild < InventedGuilds.All.Count ? InventedGuilds.Translate(InventedGuilds.All[(guild + server) % InventedGuilds.All.Count].Name[^1], language) : "";
    }

    /// <summary>There are fewer names than people, but whoever stand near each other, as in a guild or a ranking, have different ones.</summary>
    private string Name(int language, int server, int place)
    {
        var parts = tables.Rows<RandomNameConfig>().Where(row => row.language_id == language).ToArray();
        if (parts.Length == 0)
            return "?";
        var (first, second) = Math.DivRem(((place * Stride) + (server * 31)) % (parts.Length * parts.Length), parts.Length);
        return parts[first].firstName + parts[second].secondName;
    }

    private uint HeadFor(int level, Random dice)
    {
        var open = tables.Rows<PlayerHeadIconConfig>().Where(head => head.level <= level).ToArray();
        return (uint)open[dice.Next(open.Length)].ID;
    }
}
