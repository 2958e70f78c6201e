namespace HotFix.Kestrav;

/// <summary>A level of the guild's weekly chest, with up to four things in it.</summary>
[Table("a_type_guild_box.txt", Key = "level")]
[Numbered("level", 0, Last = 10)]
public sealed class GuildBoxConfig : IdentifiedRow
{
    [Column("level")] public int Level;

    /// <summary>The chest experience at which the level begins.</summary>
    [Column("exp")] public ulong exp;

    [Column("object_{0}", Count = 4), References(typeof(TypeObjectConfig))] public int[] box_object_ids = new int[4];
    [Column("{0}_number", Count = 4)] public int[] box_object_amounts = new int[4];
}
