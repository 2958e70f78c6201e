namespace HotFix.Kestrav;

/// <summary>A page of artifacts in the handbook.</summary>
[Table("c_type_collect_equip.txt")]
public sealed class HandbookEquipConfig : DataTableRow
{
    [Column("position")] public int position;
    [Column("name")] public string name = "";
    [Column("equip")] public List<int> equip = [];
    [Column("grade")] public int grade;
}
