namespace HotFix.Kestrav;

/// <summary>A division of the arena with its rewards.</summary>
[Table("a_type_pk_arena_level.txt")]
[Numbered("level", 1, Last = 4)]
public sealed class ArenaLevelConfig : DataTableRow
{
    /// <summary>1 to 4 for C, B, A and S.</summary>
    [Column("level")] public int level;

    [Column("group")] public int group;

    /// <summary>Players in a group.</summary>
    [Column("people")] public int people;

    /// <summary>How many of them move up at the end of a week.</summary>
    [Column("promotion")] public int promotion;

    /// <summary>The reward of each match.</summary>
    [Column("fight_object_id{0}", Count = 2), References(typeof(TypeObjectConfig))] public int[] fight_object_ids = new int[2];

    [Column("fight_object_amount{0}", Count = 2)] public int[] fight_object_amounts = new int[2];

    /// <summary>The reward for moving up from this level.</summary>
    [Column("promotion_object_id{0}", Count = 3), References(typeof(TypeObjectConfig))] public int[] promotion_object_ids = new int[3];

    [Column("promotion_object_amount{0}", Count = 3)] public int[] promotion_object_amounts = new int[3];
}
