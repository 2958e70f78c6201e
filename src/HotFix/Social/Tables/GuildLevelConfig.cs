namespace HotFix.Kestrav;

/// <summary>A guild level and its number of members.</summary>
[Table("a_type_guild_level.txt", Key = "level")]
[Numbered("level", 1)]
public sealed class GuildLevelConfig : DataTableRow
{
    [Column("level")] public int Level;

    /// <summary>The guild experience at which the level begins.</summary>
    [Column("exp")] public ulong exp;

    /// <summary>The most members.</summary>
    [Column("number")] public int num;
}
