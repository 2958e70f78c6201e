namespace HotFix.Kestrav;

/// <summary>Which devils another devil may use up, decided alike by the game and its server.</summary>
public static class MaterialRules
{
    /// <summary>A devil that nobody would miss: neither locked nor in battle.</summary>
    public static bool IsFree(HeroItem unit, CharacterConfig row) => row.IsDevil && unit is { islock: 0, pos: 0 };

    /// <summary>Whether a unit fits the rule, free or not.</summary>
    /// <param name="devil">The row of the devil that it is for.</param>
    public static bool Fits(CardCostConfig rule, HeroItem unit, CharacterConfig row, CharacterConfig devil)
    {
        bool isAdvanced = row.advance >= rule.advance;
        bool isAwake = unit.awakelv >= rule.awakening;
        return rule.cost_hero switch
        {
            0 => isAdvanced && isAwake,
            1 => row.type == devil.type && isAdvanced && isAwake,
            2 => row.quality == devil.quality && isAdvanced && isAwake,
            3 => row.initial_id == devil.initial_id && isAdvanced && isAwake,
            4 => isAdvanced || isAwake,
            5 => unit.evolv >= rule.evolv || isAwake,
            _ => false,
        };
    }
}
