namespace HotFix.Kestrav;

/// <summary>The conditions that open a function of the game, and how its opening is shown.</summary>
[Table("a_type_unlock.txt")]
public sealed class UnlockConfig : IdentifiedRow
{
    [Column("level")] public int level;
    [Column("best_stage")] public int best_stage;
    [Column("reward")] public int reward;
    [Column("reward_amount")] public int reward_amount;
    [Column("note")] public string note = "";
    [Column("steps")] public int step;
    [Column("is_auto")] public int isAuto;
    [Column("effect")] public int effect;
    [Column("show")] public int isShow;
    [Column("name")] public string name = "";
    [Column("description")] public string description = "";
    [Column("mission_jump", Strict = true)] public int[] mission_jump = [];
}
