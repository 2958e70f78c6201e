namespace HotFix.Kestrav;

/// <summary>One strengthening level with its chances.</summary>
[Table("a_type_equip_intensify.txt", Key = "level")]
[Numbered("level", 0, Last = 10)]
public sealed class ArtifactIntensifyConfig : DataTableRow
{
    [Column("level")] public int level;
    [Column("add_value")] public int add_value;
    [Column("success_rate")] public int success_rate;
    [Column("broken_rate")] public int broken_rate;
}
