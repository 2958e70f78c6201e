namespace HotFix.Kestrav;

/// <summary>One awakening step: its level caps, its factors and its price.</summary>
[Table("a_type_hero_awakening.txt")]
[Numbered("evolution", 0, Last = HeroAwakeConfig.LastEvolution)]
[Numbered("awakening", 0, Last = HeroAwakeConfig.LastAwakening, Within = "evolution")]
public sealed class HeroAwakeConfig : DataTableRow
{
    public const int LastEvolution = 3;
    public const int LastAwakening = 10;

    /// <summary>The diamonds for each awakening that is handed on.</summary>
    public const int DiamondsToInherit = 100;

    [Column("advance")] public int advance;
    [Column("awakening")] public int awakening;

    /// <summary>The most gold levels that the devil can have at this step.</summary>
    [Column("goldlv_max")] public int goldlv_max;

    [Column("soullv_max")] public int soullv_max;

    /// <summary>The bonus in ten-thousandths.</summary>
    [Column("hp_value")] public float hp_value;

    [Column("atk_value")] public float atk_value;
    [Column("def_value")] public float def_value;
    [Column("badge_number")] public int badge_number;

    /// <summary>The price of the step to the next awakening.</summary>
    [Column("magicka_cost")] public long magicka_cost;

    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("object_cost")] public long object_cost;
    [Column("card_cost")] public int card_cost;
    [Column("inherit_object_id"), References(typeof(TypeObjectConfig))] public int inherit_object_id;

    /// <summary>The price for handing the awakening on to another devil.</summary>
    [Column("inherit_object_cost")] public long inherit_object_cost;

    [Column("evolution")] public int evolv;
    [Column("skilllv_max")] public int skillv_max;
}
