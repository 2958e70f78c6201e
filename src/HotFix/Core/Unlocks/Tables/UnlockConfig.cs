namespace HotFix.Kestrav;

/// <summary>The conditions that open a function of the game, and how its opening is shown.</summary>
[Table("a_type_unlock.txt", Key = "id")]
[RequiredRows(typeof(GameFunction))]
public sealed class UnlockConfig : IdentifiedRow
{
    [Column("level")] public int level;
    [Column("best_stage")] public int best_stage;
    [Column("reward"), References(typeof(TypeObjectConfig))] public int reward;
    [Column("reward_amount")] public int reward_amount;
    [Column("note")] public string note = "";

    /// <summary>A guide step that must be finished.</summary>
    [Column("steps"), References(typeof(GuideStepConfig)), TextKey("UnlockTip_Guide_{0}")] public int step;

    /// <summary>1 when the opening is announced by itself.</summary>
    [Column("is_auto")] public int isAuto;

    [Column("effect")] public int effect;

    /// <summary>1 when the button hides until then.</summary>
    [Column("show")] public int isShow;

    [Column("name"), TextKey] public string name = "";
    [Column("description"), TextKey] public string description = "";

    /// <summary>The navigation targets that lead here.</summary>
    [Column("mission_jump", Strict = true)] public int[] mission_jump = [];
}
