namespace HotFix.Kestrav;

/// <summary>One strengthening level with its chances.</summary>
[Table("a_type_equip_intensify.txt", Key = "level")]
[Numbered("level", 0, Last = 10)]
public sealed class ArtifactIntensifyConfig : DataTableRow
{
    [Column("level")] public int level;

    /// <summary>What the main attribute gains, in ten-thousandths.</summary>
    [Column("add_value")] public int add_value;

    /// <summary>The chance to reach the next level, in ten-thousandths.</summary>
    [Column("success_rate")] public int success_rate;

    /// <summary>The chance to break the artifact, in ten-thousandths.</summary>
    [Column("broken_rate")] public int broken_rate;
}
