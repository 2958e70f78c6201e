namespace HotFix.Kestrav.Battle;

using static CharacterAttributeEnum;

/// <summary>Somebody of the kingdom. In stages and castles it is as strong as its level makes it.</summary>
public class Monster : Character
{
    /// <summary>What the level gives health, attack and defence; null where enemies don't grow.</summary>
    private double[]? growth;

    /// <summary>The level by which the character grows; 0 when it doesn't.</summary>
    public int currentLevel { get; private set; }

    public override void OnInit(CharacterBattleConfig battleConfig, CharacterConfig row, Arrival arrival)
    {
        config = row;
        if (HotFixMode.Battle.GetCurrentBattle()?.EnemyLevel is { } level)
        {
            currentLevel = level;
            growth = [.. Enumerable.Range(0, (int)Defend + 1).Select(slot => CalculateGrowthAttributes((CharacterAttributeEnum)slot, level))];
        }
        base.OnInit(battleConfig, row, arrival);
        FillUp(arrival.Condition);
    }

    public override long GetFinialAttribute(CharacterAttributeEnum attribute)
    {
        int slot = (int)attribute;
        if (slot >= attributes.Length)
            return 0;
        // Where enemies grow, the battle gives shares of their growth in ten-thousandths in place of plain values.
        bool grows = growth is not null && attribute is Hp or Attack or Defend;
        double value = Math.Truncate(attributes[slot] + (growth is not null && grows ? growth[slot] * additionAttributes[slot] / 10000 : additionAttributes[slot]));
        if (HasPercentage(slot))
            value *= 1 + (Math.Truncate(attributes[slot + 1] + additionAttributes[slot + 1]) / 10000);
        return AddBuffs(slot, value);
    }

    /// <summary>What a level adds to health, attack or defence; other attributes don't grow.</summary>
    public double CalculateGrowthAttributes(CharacterAttributeEnum attribute, int level)
    {
        var heroes = HotFixMode.GameModel.GetModel<CharacterModel>();
        float standard = HotFixMode.GameModel.GetModel<PlayerModel>().defaultParam[GameParameter.GrowthStandard];
        if (attribute is not (Hp or Attack or Defend)
            || heroes.GetHeroLevelAttributeConfig(1, (int)attribute) is not { } row
            || heroes.GetHeroLevelCoefficientTypeParam(config.type) is not { } kind
            || heroes.GetHeroLevelCoefficientQualityParam(config.quality) is not { } quality
            || heroes.GetHeroLevelCoefficientAdvancedParam(config.advance) is not { } form)
            return 0;
        float curve = (row.add * level) + (row.add * (row.add_up * (row.cut * MathF.Pow(level, row.square))));
        return Factor(form) * (Factor(quality) * (Factor(kind) * curve)) / (standard / 100);

        float Factor(HeroLevelCoefficientConfig factors) =>
            attribute switch { Hp => factors.hp_value, Attack => factors.atk_value, _ => factors.def_value };
    }
}

public sealed class Boss : Monster;
