namespace HotFix.Kestrav;

/// <summary>A chest of the task panel and the activity points that open it.</summary>
[Table("a_type_mission_active.txt")]
[Numbered("active_index", 1, Last = 5, Within = "type")]
public sealed class TaskActiveConfig : DataTableRow
{
    /// <summary>The kind of tasks whose points open it.</summary>
    [Column("type")] public int type;

    /// <summary>Which chest; for novice tasks the tab, every fifth being a stage's big reward.</summary>
    [Column("active_index")] public int active_index;

    /// <summary>The points that open it.</summary>
    [Column("active")] public int active;

    /// <summary>The quality that a circle chest has from this many stars on.</summary>
    [Column("quality")] public int quality;

    [Column("star")] public int star;
    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("object_amount")] public double object_amount;

    /// <summary>The list from which a stage's big reward is taken.</summary>
    [Column("box_id"), References(typeof(DropShowConfig), "drop_id")] public int box_id;

    [Column("icon")] public int icon;
}
