namespace LocalServer.Modes;

/// <summary>A role's week in the arena.</summary>
public sealed class ArenaRun : IRoleState
{
    public static string Name => "arena";

    public RefillingStock Tickets = new();

    /// <summary>1 to 4 for C, B, A and S.</summary>
    public int Grade = 1;
    public int BestGrade;
    public int BestRank;

    public int Score;
    public int Fights;
    public int Victories;

    /// <summary>The number of the Monday on which the present week began; 0 before the first visit.</summary>
    public int Monday;

    /// <summary>How the last week ended; a rank of 0 when there was none.</summary>
    public int LastGrade = 1;
    public int LastRank;

    /// <summary>The opponent's place in the group, and who fights there.</summary>
    public int OpponentPlace;
    public List<ArenaRobotHero> OpponentHeroes = [];
    public uint Code;

    public List<ArenaRecord> Records = [];
}
