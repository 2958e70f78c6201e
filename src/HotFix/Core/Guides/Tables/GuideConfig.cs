namespace HotFix.Kestrav;

/// <summary>A guide that walks the player through something new, step by step.</summary>
[Table("a_type_rookie_guide.txt", Key = "id")]
public sealed class GuideConfig : IdentifiedRow
{
    /// <summary>The best cleared stage must have reached this one.</summary>
    [Column("best_stage")] public int best_stage;

    /// <summary>The trigger key that starts the guide.</summary>
    [Column("trigger")] public string trigger = "";

    /// <summary>A guide that must be finished first; 0 for none.</summary>
    [Column("need_guide"), References(typeof(GuideConfig))] public int need_guide;

    /// <summary>The steps in the order of their table, attached when both tables are loaded.</summary>
    public List<GuideStepConfig> guideStepList = [];
}
