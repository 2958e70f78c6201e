/*
 * Finds the devil in the roster by the guid of its record when it enters the battle, and from then
 * on takes its attributes from there, with the battle's buffs added.
 */
namespace HotFix.Kestrav.Battle;

/// <summary>A devil of the player.</summary>
/// <param name="item">Its record; the same object that the merge board and the roster have.</param>
public sealed class LocalHero(HeroItem? item) : Character
{
    public readonly HeroItem? heroItem = item;
    public DevilData? devilData;

    public ulong guid => heroItem?.guid ?? 0;

    public int battlePos => heroItem?.pos ?? 0;

    public long fightvalue => devilData?.fightvalue ?? 0;

    public override void OnInit(CharacterBattleConfig battleConfig, CharacterConfig row, Arrival arrival)
    {
        // Set before the base call and FillUp, because GetFinialAttribute gives 0 for as long as
        // devilData is null.
        devilData = HotFixMode.GameModel.GetModel<DevilModel>().GetDevil(guid)
            ?? throw new InvalidOperationException($"The devil {guid} fights, but isn't in the roster");
        base.OnInit(battleConfig, row, arrival);
        FillUp(arrival.Condition);
        if (arrival.Condition is { SkillWait: > 0 and var wait })
            skillManager?.ReCalculateCD(wait);
    }

    public override long GetFinialAttribute(CharacterAttributeEnum slot) =>
        devilData is null ? 0 : AddBuffs((int)slot, devilData.GetFinialAttribute(slot, isServer: false));
}
