namespace HotFix.Kestrav;

/// <summary>The places where an item can be found.</summary>
[Table("a_type_object_getway.txt", Key = "id")]
[References(typeof(TypeObjectConfig))]
public sealed class GetWayConfig : IdentifiedRow
{
    /// <summary>Navigation targets; the first three are shown.</summary>
    [Column("target"), TextKey("getway_des_{0}")] public List<int> targets = [];

    /// <summary>A sprite of the atlas "GetWay" for each target.</summary>
    [Column("icon")] public string[] icons = [];

    [Column("note")] public string[] notes = [];
}
