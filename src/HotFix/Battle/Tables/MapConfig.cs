namespace HotFix.Kestrav;

/// <summary>The two layers of a battle background.</summary>
[Table("c_type_map.txt", Key = "id")]
[RequiredRows(7, 8)]
public sealed class MapConfig : IdentifiedRow
{
    [Column("middle_map")] public string middleMap = "";
    [Column("vision_map")] public string visionMap = "";
}
