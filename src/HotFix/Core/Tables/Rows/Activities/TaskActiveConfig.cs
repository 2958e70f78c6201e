namespace HotFix.Kestrav;

/// <summary>A chest of the task panel and the activity points that open it.</summary>
[Table("a_type_mission_active.txt")]
[Numbered("active_index", 1, Last = 5, Within = "type")]
public sealed class TaskActiveConfig : DataTableRow
{
    [Column("type")] public int type;
    [Column("active_index")] public int active_index;
    [Column("active")] public int active;
    [Column("quality")] public int quality;
    [Column("star")] public int star;
    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("object_amount")] public double object_amount;
    [Column("box_id"), References(typeof(DropShowConfig), "drop_id")] public int box_id;
    [Column("icon")] public int icon;
}
