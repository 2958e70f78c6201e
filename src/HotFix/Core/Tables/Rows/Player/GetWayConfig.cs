namespace HotFix.Kestrav;

/// <summary>The places where an item can be found.</summary>
[Table("a_type_object_getway.txt")]
public sealed class GetWayConfig : IdentifiedRow
{
    [Column("target")] public List<int> targets = [];
    [Column("icon")] public string[] icons = [];
    [Column("note")] public string[] notes = [];
}
