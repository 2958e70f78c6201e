namespace HotFix.Kestrav;

/// <summary>The places where an item can be found.</summary>
[Table("a_type_object_getway.txt", Key = "id")]
[References(typeof(TypeObjectConfig))]
public sealed class GetWayConfig : IdentifiedRow
{
    [Column("target"), TextKey("getway_des_{0}")] public List<int> targets = [];
    [Column("icon")] public string[] icons = [];
    [Column("note")] public string[] notes = [];
}
