namespace HotFix.Kestrav;

/// <summary>What a fight changes in the arena score.</summary>
[Table("a_type_pk_arena_score.txt")]
public sealed class ArenaScoreConfig : DataTableRow
{
    [Column("ranking")] public int ranking;
    [Column("time")] public int time;
    [Column("win")] public int win;
    [Column("lose")] public int lose;
}
