/*
 * Takes its attributes from the devil data handed over at construction and adds the battle's buffs
 * to them, so that data must last from OnInit until OnDestroy.
 */
namespace HotFix.Kestrav.Battle;

/// <summary>A devil of another player.</summary>
public sealed class Enemy(DevilData? devil) : Character
{
    public DevilData? devilData = devil;

    public override void OnInit(CharacterBattleConfig battleConfig, CharacterConfig row, Arrival arrival)
    {
        if (devilData is null)
            throw new InvalidOperationException($"Nobody said what the opponent's devil {row.ID} is like");
        base.OnInit(battleConfig, row, arrival);
        FillUp(arrival.Condition);
        if (arrival.Condition is { SkillWait: > 0 and var wait })
            skillManager?.ReCalculateCD(wait);
    }

    public override long GetFinialAttribute(CharacterAttributeEnum slot) =>
        devilData is null ? 0 : AddBuffs((int)slot, devilData.GetFinialAttribute(slot, isServer: false));

    public override void OnDestroy()
    {
        base.OnDestroy();
        if (devilData is not null)
            HotFixMode.GameModel.GetModel<BattleModel>().passiveSkillManager?.RemoveEnemyPassiveSkill(devilData);
        // Cleared only after the passive skills were removed by it; from here on
        // GetFinialAttribute gives 0 for whatever slot is asked.
        devilData = null;
    }
}
