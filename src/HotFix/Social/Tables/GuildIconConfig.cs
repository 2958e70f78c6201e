namespace HotFix.Kestrav;

/// <summary>An emblem that a guild can choose.</summary>
[Table("a_type_guild_show.txt")]
public sealed class GuildIconConfig : IdentifiedRow
{
    [Column("icon")] public int icon;
}
