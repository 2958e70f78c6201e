namespace HotFix.Kestrav;

/// <summary>A task with its goal and reward.</summary>
[Table("a_type_mission.txt", Key = "id")]
public sealed class TaskConfig : IdentifiedRow
{
    [Column("type")] public int type;
    [Column("cond_param1")] public int cond_param1;
    [Column("cond_param2")] public int cond_param2;
    [Column("cond_param3")] public int cond_param3;
    [Column("cond_param4")] public int cond_param4;
    [Column("star")] public int star;
    [Column("cond_progress")] public int cond_progress;
    [Column("switch")] public int switchParam;
    [Column("name_call"), TextKey(TextKeyAttribute.Call)] public List<int> name_call = [];
    [Column("description_call"), TextKey(TextKeyAttribute.Call)] public List<int> description_call = [];
    [Column("object_id"), References(typeof(TypeObjectConfig))] public int objectId;
    [Column("object_amount", ReadAs = typeof(int))] public double objectNum;
    [Column("show_level")] public int show_level;
    [Column("name"), TextKey] public string name = "";
    [Column("description"), TextKey] public string description = "";
    [Column("position")] public int position;
    [Column("show_order")] public int show_order;
}
