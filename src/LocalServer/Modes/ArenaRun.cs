namespace LocalServer.Modes;

/// <summary>What the arena knows of a role.</summary>
public sealed class ArenaRun : IRoleState
{
    public static string Name => "arena";

    public RefillingStock Tickets = new();
    public int BestGrade;
    public int BestRank;

    public ArenaWeek Week = new();

    /// <summary>The week that ended when the present one began; see <see cref="Period"/>.</summary>
    public ArenaWeek? Before;

    /// <summary>The rival's place in the group, and who fights for him.</summary>
    public int RivalPlace;
    public List<AreanPlayerHero> Rival = [];

    /// <summary>How strong rivals are beside the player. Victories make them stronger.</summary>
    public double Challenge;

    /// <summary>Seals the report of the fight that was begun.</summary>
    public uint Code;

    public ReportedFight<Msg_ArenaEndAck> Reported = new();

    public List<ArenaRecord> Records = [];
}

/// <summary>How a role stands in one week.</summary>
public sealed class ArenaWeek : IPeriod
{
    /// <summary>The number of the Monday on which it began; 0 before the first visit.</summary>
    public int Monday;

    /// <summary>1 to 4 for C, B, A and S.</summary>
    public int Grade = 1;

    public int Score;
    public int Fights;
    public int Victories;

    /// <summary>How the week before ended; a rank of 0 when the role didn't fight.</summary>
    public int LastGrade = 1;
    public int LastRank;

    /// <summary>Its letters are sent.</summary>
    public bool IsPaid;

    int IPeriod.FirstDay { get => Monday; set => Monday = value; }
}
