namespace HotFix.Kestrav;

/// <summary>The experience that a player level takes.</summary>
[Table("a_type_player_level.txt")]
[Numbered("level", 1)]
public sealed class PlayerLevelConfig : DataTableRow
{
    [Column("level")] public int level;

    /// <summary>The experience in all at which the level begins.</summary>
    [Column("exp")] public float exp;
}
