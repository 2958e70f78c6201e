namespace HotFix.Kestrav;

/// <summary>What a fight changes in the arena score.</summary>
[Table("a_type_pk_arena_score.txt")]
public sealed class ArenaScoreConfig : DataTableRow
{
    /// <summary>1 when the opponent stands higher, else 0.</summary>
    [Column("ranking")] public int ranking;

    /// <summary>The match lasted at most this many seconds.</summary>
    [Column("time")] public int time;

    [Column("win")] public int win;
    [Column("lose")] public int lose;
}
