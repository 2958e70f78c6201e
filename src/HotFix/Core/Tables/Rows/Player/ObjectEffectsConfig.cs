namespace HotFix.Kestrav;

/// <summary>The effect that plays when a box opens.</summary>
[Table("a_type_object_item.txt", Key = "id")]
[References(typeof(TypeObjectConfig))]
public sealed class ObjectEffectsConfig : IdentifiedRow
{
    [Column("effects")] public string effects = "";
    [Column("time")] public int time;
}
