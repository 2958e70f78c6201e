/*
 * Decides, without changing anything, whether one devil may be spent on another under a
 * CardCostConfig row.
 */
namespace LocalServer.Devils;

/// <summary>A devil with its table row.</summary>
public readonly record struct KnownDevil(HeroItem Item, CharacterConfig Row);

/// <summary>Which devils another devil may consume.</summary>
public static class MaterialRules
{
    public static bool Qualifies(KnownDevil material, KnownDevil devil, CardCostConfig rule)
    {
        // These conditions hold for every cost_hero; the switch below is evaluated only when they
        // are met.
        bool isFree = material.Row.kind == 1 && material.Item.islock == 0 && material.Item.pos == 0 && material.Item != devil.Item;
        bool isAdvanced = material.Row.advance >= rule.advance;
        bool isAwake = material.Item.awakelv >= rule.awakening;
        // With advance 3 and awakening 5 in the rule, a material of advance 3 and awakening 0
        // fails case 0 but passes case 4, where one of the two is enough. Unknown values accept
        // nothing.
        return isFree && rule.cost_hero switch
        {
            0 => isAdvanced && isAwake,
            1 => material.Row.type == devil.Row.type && isAdvanced && isAwake,
            2 => material.Row.quality == devil.Row.quality && isAdvanced && isAwake,
            3 => material.Row.initial_id == devil.Row.initial_id && isAdvanced && isAwake,
            4 => isAdvanced || isAwake,
            5 => material.Item.evolv >= rule.evolv || isAwake,
            _ => false,
        };
    }
}
