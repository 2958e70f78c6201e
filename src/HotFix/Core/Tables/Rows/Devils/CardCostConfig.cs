namespace HotFix.Kestrav;

/// <summary>Which devils a fusion consumes.</summary>
[Table("a_type_card_cost.txt", Key = "id")]
public sealed class CardCostConfig : IdentifiedRow
{
    [Column("cost_hero")] public int cost_hero;
    [Column("advance")] public int advance;
    [Column("awakening")] public int awakening;
    [Column("hero_number")] public int hero_number;
    [Column("evolution")] public int evolv;
}
