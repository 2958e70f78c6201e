namespace HotFix.Kestrav;

/// <summary>Which devils a fusion consumes.</summary>
[Table("a_type_card_cost.txt", Key = "id")]
public sealed class CardCostConfig : IdentifiedRow
{
    /// <summary>The rule by which devils qualify as material, 0 to 5.</summary>
    [Column("cost_hero")] public int cost_hero;

    [Column("advance")] public int advance;
    [Column("awakening")] public int awakening;

    /// <summary>How many devils it takes.</summary>
    [Column("hero_number")] public int hero_number;

    [Column("evolution")] public int evolv;
}
