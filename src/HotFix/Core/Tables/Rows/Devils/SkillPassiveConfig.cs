namespace HotFix.Kestrav;

/// <summary>A passive skill.</summary>
[Table("a_type_skill_passive.txt")]
public sealed class SkillPassiveConfig : IdentifiedRow
{
    [Column("name")] public string name = "";
    [Column("description")] public string description = "";
    [Column("target")] public int target;
    [Column("activation_type")] public int activation_type;
    [Column("activation_value")] public double activation_value;
}
