namespace HotFix.Kestrav;

/// <summary>A task with its goal and reward.</summary>
[Table("a_type_mission.txt", Key = "id")]
public sealed class TaskConfig : IdentifiedRow
{
    /// <summary>1 achievement, 2 daily, 3 weekly, 4 circle, 5 novice task.</summary>
    [Column("type")] public int type;

    [Column("cond_param1")] public int cond_param1;
    [Column("cond_param2")] public int cond_param2;
    [Column("cond_param3")] public int cond_param3;
    [Column("cond_param4")] public int cond_param4;

    /// <summary>What a circle task adds to its chest.</summary>
    [Column("star")] public int star;

    /// <summary>How much there is to do.</summary>
    [Column("cond_progress")] public int cond_progress;

    /// <summary>Where the button leads, a navigation target.</summary>
    [Column("switch")] public int switchParam;

    /// <summary>What fills the placeholders: 81 stands for cond_progress, 82 to 85 for the parameters.</summary>
    [Column("name_call"), TextKey(TextKeyAttribute.Call)] public List<int> name_call = [];

    [Column("description_call"), TextKey(TextKeyAttribute.Call)] public List<int> description_call = [];
    [Column("object_id"), References(typeof(TypeObjectConfig))] public int objectId;
    [Column("object_amount", ReadAs = typeof(int))] public double objectNum;

    /// <summary>The level before an achievement's title.</summary>
    [Column("show_level")] public int show_level;

    [Column("name"), TextKey] public string name = "";
    [Column("description"), TextKey] public string description = "";

    /// <summary>The novice tab, 1 to 25.</summary>
    [Column("position")] public int position;

    [Column("show_order")] public int show_order;
}
