namespace HotFix.Kestrav;

/// <summary>The effect that plays when a box opens.</summary>
[Table("a_type_object_item.txt", Key = "id")]
[References(typeof(TypeObjectConfig))]
public sealed class ObjectEffectsConfig : IdentifiedRow
{
    /// <summary>An effect template; "0" for none.</summary>
    [Column("effects")] public string effects = "";

    /// <summary>Milliseconds.</summary>
    [Column("time")] public int time;
}
