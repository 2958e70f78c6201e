namespace HotFix.Kestrav;

/// <summary>A page of artifacts in the handbook.</summary>
[Table("c_type_collect_equip.txt")]
[Numbered("position", 0)]
public sealed class HandbookEquipConfig : DataTableRow
{
    /// <summary>A battle position; 0 for artifacts that act on all.</summary>
    [Column("position")] public int position;

    [Column("name"), TextKey] public string name = "";
    [Column("equip"), References(typeof(ArtifactConfig))] public List<int> equip = [];
    [Column("grade")] public int grade;
}
