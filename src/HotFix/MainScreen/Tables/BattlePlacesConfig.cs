namespace HotFix.Kestrav;

/// <summary>A place on the battlefield and what opens it.</summary>
[Table("a_type_battle_places.txt", Key = "id")]
[Numbered("id", 1, Last = BattlePlacesConfig.Count)]
public sealed class BattlePlacesConfig : IdentifiedRow
{
    public const int Count = 6;

    [Column("level")] public int level;
    [Column("best_stage")] public int best_stage;

    /// <summary>What the place costs besides level and stage.</summary>
    [Column("consume_type"), References(typeof(TypeObjectConfig))] public int consume_type;

    [Column("cost")] public int cost;
}
