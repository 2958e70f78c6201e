/*
 * Turns news into calls on the slots in bpDataDic. Interface news comes in through
 * HandleEventNotify, while battle news comes through BattleEventNotify, which listens only between
 * OnEnter and OnExit. News about one position goes to the slot stored under it, and news about a
 * unit is offered to all slots through Each. Steps that can change which skill is ready end with
 * ReleaseSkillGuide, which hides the pointing hand and looks for its place anew, so it has to run
 * after the slots are up to date.
 */
using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static BattleEventArg;
using static UINotifyEventArg;

/// <summary>What the battle positions hear from the board and from the battle.</summary>
public sealed partial class UIBattlePlace
{
    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // News of another kind is ignored, and so is news whose content TryRead can't read,
        // because its case then doesn't match and there is no default.
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.CloneNewHero when ViewNews.CloneNewHero.TryRead(news, out var change):
                Replace(change.Leaving, change.Coming);
                break;
            case UINotifyEvent.InitBattlHero when ViewNews.InitBattlHero.TryRead(news, out var hero):
                // A position without a slot yields null here, and the call is skipped.
                bpDataDic.GetValueOrDefault(hero.pos)?.InitBattleHero(hero);
                ReleaseSkillGuide();
                break;
            case UINotifyEvent.UpdateLevel or UINotifyEvent.GetAllUnlockPlace:
                InitBpdLock();
                // Skills may go off by themselves by now.
                ReleaseSkillGuide();
                break;
            case UINotifyEvent.BattlePlaceUnlocking when ViewNews.BattlePlaceUnlocking.TryRead(news, out uint place):
                // The effect is cloned hidden from its template, and only if the slot exists: with
                // a null slot the arguments aren't evaluated, so no stray clone is left behind.
                bpDataDic.GetValueOrDefault((int)place)?.BattlePlactUnlocking((int)place, EXTool.Clone(Find("UI_jiesuoshangzhenwei")!, "UnlockEff", show: false));
                break;
            case UINotifyEvent.Back:
                Each(static place => place.RefreshGoAndBg());
                break;
            case UINotifyEvent.CompoundRefused when ViewNews.CompoundRefused.TryRead(news, out var refused) && refused.Position > 0:
                Each(static place => place.ShowModel());
                break;
            case UINotifyEvent.DevilUpgrad or UINotifyEvent.DevilRecycleSoul or UINotifyEvent.DevilAwake or UINotifyEvent.DevilInherit
                or UINotifyEvent.DevilHetiResult or UINotifyEvent.OnReborn or UINotifyEvent.UpdateHeroList:
                Each(static place => place.DevilUpdateNotify());
                break;
            // The skill is the sender here, not the content of the news. Only skills of own heroes
            // with an item count, and normal attacks are left out; the unit's guid then leads
            // through battleHero to its position.
            case UINotifyEvent.TriggerSkill when sender is Skill { owner: LocalHero { heroItem: { } item } } skill and not NormalAttack:
                if (compoundModel.battleHero.TryGetValue(item.guid, out var caster))
                    bpDataDic.GetValueOrDefault(caster.pos)?.TriggerSkill(skill);
                break;
            case UINotifyEvent.BattleHeroStartDrag when ViewNews.BattleHeroStartDrag.TryRead(news, out int position):
                bpDataDic.GetValueOrDefault(position)?.HeroStartDrag();
                break;
            case UINotifyEvent.BattlePosTip when ViewNews.BattlePosTip.TryRead(news, out var held):
                Each(place => place.BattlePosTip(held.Unit, held.Position));
                break;
            case UINotifyEvent.ChapterOneFinish:
                // This has to be set first, since ReleaseSkillGuide returns early as long as it is
                // false.
                compoundModel.isOneTaskUnlock = true;
                ReleaseSkillGuide();
                break;
            case UINotifyEvent.SwitchBattlePlace when ViewNews.SwitchBattlePlace.TryRead(news, out var exchange):
                Exchange(exchange.From, exchange.To, exchange.Figure);
                break;
            case UINotifyEvent.BattleHeroLeaveFail when ViewNews.BattleHeroLeaveFail.TryRead(news, out var lifted):
                Each(place => place.HeroBack(lifted.Figure, lifted.Widget));
                EXTool.CloseMask();
                break;
        }
    }

    private void BattleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not BattleEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case BattleNotifyEvent.AddCharacter when news.param is LocalHero { heroItem: { } item } hero:
                // The indexer replaces an older character of the same unit, where Add would throw
                // on the second one.
                battleHeroes[item.guid] = hero;
                break;
            case BattleNotifyEvent.RoleDie when news.param is LocalHero { heroItem: { } item }:
                Each(place => place.LocalHeroDie(item.guid));
                ReleaseSkillGuide();
                break;
            case BattleNotifyEvent.Victory:
                // Bars stay frozen from here, or from a defeat, until LevelLoadCompleted releases
                // them.
                isStopRefreshHp = true;
                ShowCrossStageMask(isVictory: true).Forget();
                break;
            case BattleNotifyEvent.Lose:
                isStopRefreshHp = true;
                break;
            // A defeat darkens the positions only with this news; Lose by itself just freezes the
            // bars.
            case BattleNotifyEvent.BattleLoseNotWait:
                ShowCrossStageMask(isVictory: false).Forget();
                break;
            case BattleNotifyEvent.LevelLoadCompleted:
                isStopRefreshHp = false;
                break;
            case BattleNotifyEvent.RemoveBattleHero when BattleNews.RemoveBattleHero.TryRead(news, out ulong guid):
                Each(place => place.HeroLeave(guid, saveCurHeroData: true));
                ReleaseSkillGuide();
                break;
            case BattleNotifyEvent.HpChangeNotify when news.param is LocalHero hero:
                Each(place => place.HeroHpChange(hero));
                break;
            case BattleNotifyEvent.MpChangeNotify when news.param is LocalHero hero:
                Each(place => place.HeroMpChange(hero));
                break;
            case BattleNotifyEvent.RecvBattleStart:
                Each(static place => place.ResetStatu());
                ReleaseSkillGuide();
                // Fades out the mask that the end of the last stage laid over the positions; if it
                // isn't active, nothing happens.
                LightUp();
                break;
            case BattleNotifyEvent.LocaHeroLoadComplete:
                InitBpdLocaHero();
                break;
        }
    }

    private void Each(Action<BattlePlaceData> call)
    {
        // The call runs inside the enumeration of the dictionary, so it must not add slots to it.
        foreach (var place in bpDataDic.Values)
            call(place);
    }

    private void Replace(ulong leaving, ulong coming)
    {
        // Zero means that nobody leaves and the newcomer takes a free position. Otherwise the old
        // unit is cleared away before the new one is set up, as both may use the same slot.
        if (leaving != 0)
            Each(place => place.HeroLeave(leaving, saveCurHeroData: true));
        if (compoundModel.battleHero.TryGetValue(coming, out var hero) && bpDataDic.TryGetValue(hero.pos, out var slot))
        {
            slot.InitBattleHero(hero);
            slot.NotifyAddCharacter(leaving);
        }
        ReleaseSkillGuide();
        // Told last, when the slots already show the new state.
        if (leaving != 0)
            RaiseRemoveHero(this, leaving);
    }

    /// <summary>Two positions change their slots with all that they show.</summary>
    private void Exchange(int from, int to, SceneObject? figure)
    {
        // Both positions need a slot; if one is missing, nothing is changed at all.
        if (!bpDataDic.TryGetValue(from, out var moved) || !bpDataDic.TryGetValue(to, out var other))
            return;
        if (figure.Exists())
            moved.HeroBack(figure);
        // The slot objects trade widgets and then keys. With from 2 and to 5, the slot of 2 gets
        // widget 5 and is stored under 5, so key and widget still belong together, which
        // ReleaseSkillGuide relies on when it places the hand.
        moved.HeroSwitch(GetWidget(to));
        other.HeroSwitch(GetWidget(from));
        (bpDataDic[from], bpDataDic[to]) = (other, moved);
        ReleaseSkillGuide();
        Each(static place => place.RefreshGoAndBg());
    }
}
