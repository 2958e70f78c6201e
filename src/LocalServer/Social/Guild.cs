using System.Text.Json.Serialization;

namespace LocalServer.Social;

/// <summary>Every guild of a world.</summary>
public sealed class GuildHall : IWorldState
{
    public static string Name => "guilds";

    public List<Guild> Guilds = [];
    public ulong LastId;

    /// <summary>What <see cref="InventedGuilds"/> has done to this world; an older one is brought up to date.</summary>
    public int Edition;

    public Guild? Of(ulong role) => Guilds.Find(guild => guild.Members.ContainsKey(role));
}

/// <summary>A guild of players and of invented members, who do their share every day.</summary>
public sealed class Guild
{
    public ulong Id;
    public string Name = "";
    public int Icon;
    public bool IsHidden;
    public bool TakesEverybody = true;
    public string Introduction = "";
    public string Notice = "";

    /// <summary>Everybody by his role's number; those of invented players begin at <see cref="Neighbours.First"/>.</summary>
    public Dictionary<ulong, GuildMember> Members = [];

    public List<GuildApplyList> Applications = [];
    public List<GuildRecord> Records = [];

    /// <summary>What the guild and its chest have gained, up to the hour to which the guild was last brought.</summary>
    public long Experience;
    public long ChestExperience;

    /// <summary>Counts on from day to day, 24 each.</summary>
    public int Hour;

    /// <summary>The weeks whose chest has been shared out. A clock that was ahead for a moment brings the same Monday again.</summary>
    public List<int> SharedMondays = [];

    /// <summary>The second at which the next invented player comes by and would like to join.</summary>
    public long NextVisitor;

    /// <summary>What worlds from before knew in place of <see cref="Hour"/> and of invented <see cref="Members"/>; empty since.</summary>
    [JsonInclude] internal int Day;
    [JsonInclude] internal List<int> Robots = [];

    [JsonIgnore]
    public ulong Leader => Members.FirstOrDefault(static member => member.Value.Is(EGuildPos.EGP_LEADER)).Key;
}

public sealed class GuildMember
{
    /// <summary>An <see cref="EGuildPos"/>.</summary>
    public int Position;

    /// <summary>What he has given to this guild, and to its chest this week.</summary>
    public long Experience;
    public long ChestExperience;

    /// <summary>The level of the last full week's chest, until its share is paid; -1 for nothing owed.</summary>
    public int OwedChest = -1;

    public bool Is(EGuildPos position) => Position == (int)position;
}

/// <summary>Something that happened in a guild. Players keep the name that they had then; invented ones are known by their number.</summary>
public sealed class GuildRecord
{
    // Named as in the message, in whose form worlds from before keep theirs.
    public uint operate;
    public ulong timestamp;
    public string name = "";
    public string targetname = "";
    public ulong Actor;
    public ulong Target;
}

/// <summary>What a role has to do with guilds, whichever it is in. It signs in once a day, however often it changes its guild.</summary>
public sealed class GuildSignIn : IRoleState
{
    public static string Name => "guild sign-in";

    /// <summary>The number of the day.</summary>
    public int LastDay;

    /// <summary>The day on which the player was last told that he can sign in.</summary>
    public int RemindedOn;

    /// <summary>Everything that the role ever gave to guilds.</summary>
    public long Given;
}
