namespace LocalServer.Social;

/// <summary>Every guild of a world.</summary>
public sealed class GuildHall : IWorldState
{
    public static string Name => "guilds";

    public List<Guild> Guilds = [];
    public ulong LastId;

    public Guild? Of(ulong role) => Guilds.Find(guild => guild.Members.ContainsKey(role));
}

/// <summary>
/// A guild of players and of invented members, who do their share every day. Invented members are known by their place among
/// the world's robots.
/// </summary>
public sealed class Guild
{
    public ulong Id;
    public string Name = "";
    public int Icon;
    public bool IsHidden;
    public bool TakesEverybody = true;
    public string Introduction = "";
    public string Notice = "";

    public Dictionary<ulong, GuildMember> Members = [];
    public List<int> Robots = [];
    public List<GuildApplyList> Applications = [];
    public List<GuildRecordData> Records = [];

    /// <summary>What the guild and its chest have gained so far, up to the day to which the guild was last brought.</summary>
    public long Experience;
    public long ChestExperience;
    public int Day;

    public int Size => Members.Count + Robots.Count;

    public ulong? Leader => Members.Where(member => member.Value.Position == (int)EGuildPos.EGP_LEADER).Select(member => (ulong?)member.Key).FirstOrDefault();
}

public sealed class GuildMember
{
    /// <summary>The values of EGuildPos.</summary>
    public int Position;
    public long Experience;
    public long ChestExperience;

    /// <summary>The level of the last full week's chest, until its share is paid; -1 for nothing owed.</summary>
    public int OwedChest = -1;
}

/// <summary>A role signs in once a day, however often it changes its guild.</summary>
public sealed class GuildSignIn : IRoleState
{
    public static string Name => "guild sign-in";

    /// <summary>The number of the day.</summary>
    public int LastDay;
}
