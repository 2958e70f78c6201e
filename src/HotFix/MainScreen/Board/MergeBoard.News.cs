/*
 * Passes screen events on to the board and its helpers Hand, Merges, Panel, Gifts and Summons,
 * which share the board's heroes dictionary. OnEnter clears what was left half done, OnUpdate
 * drives the helpers frame by frame, and HandleEventNotify picks one case per event. Most cases
 * read their payload in the when clause, so news that can't be read matches nothing and is
 * dropped. Cases that may change who is strongest among those waiting end in or include
 * HeroMostBetter, which moves the mark.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What the board hears.</summary>
public sealed partial class MergeBoard
{
    /// <summary>Begins anew each time that the screen is entered.</summary>
    public void OnEnter()
    {
        BeginShown();
        // Nobody hears of a release or of a merge's answer while the screen is closed.
        Hand.EndDrag();
        Merges.Forget();
        Panel.SortResult();
        Gifts.Sort();
        Summons.Refresh();
    }

    public void OnExit() => EndShown();

    public void OnUpdate()
    {
        Hand.OnUpdate();
        Summons.OnUpdate();
        Merges.OnUpdate();
        Gifts.OnUpdate();
        // Comes last, so it goes by what the other updates leave active and at home in this frame.
        HideCovered();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.SummonHreo when ViewNews.SummonHreo.TryRead(news, out var summon):
                // LoadRoleFigure overwrites the entry, so a repeated summon would leave the
                // earlier object on the board with nothing in heroes pointing to it. An empty
                // entry counts as present too.
                if (!heroes.ContainsKey(summon.Unit.guid))
                    SummonHreoFigure(summon.Unit, summon.Number);
                break;
            case UINotifyEvent.EffectPlay:
                // Hiding first makes the showing a real change, even if the effect is still
                // visible from the last time.
                Show("button_zhaohuan1", false);
                Show("button_zhaohuan1", true);
                break;
            case UINotifyEvent.CompoundHero when ViewNews.CompoundHero.TryRead(news, out var merge):
                Merges.ShowMerged(merge.Answer, merge.Unit, merge.Reward, merge.Amount, merge.Position, merge.IsByHand);
                // Follows ShowMerged because the mark needs a figure: without one in heroes,
                // nobody is marked.
                HeroMostBetter();
                break;
            case UINotifyEvent.CompoundRefused when ViewNews.CompoundRefused.TryRead(news, out var refused):
                Merges.ShowRefused(refused.First, refused.Second);
                break;
            case UINotifyEvent.Back:
                // An unreadable payload counts as false; the figure is returned either way.
                Hand.Return(ViewNews.Back.TryRead(news, out bool isFromPosition) && isFromPosition);
                break;
            case UINotifyEvent.HeroMaxSizeNotify:
                Summons.UpdateHeroSizeView();
                Summons.ShowCompoundEnergyBarCurCount();
                break;
            case UINotifyEvent.UpdateHeroSize:
                Summons.UpdateHeroSizeView();
                break;
            case UINotifyEvent.CompoundEnergyBarCurCountChange:
                Summons.ShowCompoundEnergyBarCurCount();
                break;
            // Whoever fights is told to the positions once, and these come with the rest of the screen.
            case UINotifyEvent.ConnectRoleSuccess or UINotifyEvent.UpdateHeroList when isInit:
                // Adding a figure refreshes the size view by itself, but removing one doesn't,
                // hence the call that follows.
                UpdateDevilData();
                Summons.UpdateHeroSizeView();
                break;
            case UINotifyEvent.SwitchChange when ViewNews.SwitchChange.TryRead(news, out uint functype):
                Summons.Switch(functype);
                break;
            case UINotifyEvent.DisconnectionReset:
                Summons.Switch(TimedFunction.Automatic);
                Summons.Switch(TimedFunction.FasterSummons);
                break;
            case UINotifyEvent.MainViewTimeFuncEndNotify when ViewNews.MainViewTimeFuncEndNotify.TryRead(news, out int ended):
                Summons.Switch((uint)ended);
                break;
            case UINotifyEvent.DevilHetiResult when ViewNews.DevilHetiResult.TryRead(news, out ulong fused):
                ShowFused(fused);
                break;
            // Either reader may fill gone; if both fail, nothing is removed.
            case UINotifyEvent.DevilDestroy or UINotifyEvent.DecomposeDevilSuccess when ViewNews.DevilDestroy.TryRead(news, out var gone) || ViewNews.DecomposeDevilSuccess.TryRead(news, out gone):
                DevilDestroy(gone);
                // Runs once the figures are gone, so the mark can't land on one about to be
                // destroyed.
                HeroMostBetter();
                break;
            case UINotifyEvent.FirstCompoundDevil:
                Panel.IsFirst = true;
                break;
            case UINotifyEvent.AdsEgg:
                // Not awaited, so handling ends before the egg is necessarily there.
                Gifts.CloneEgg().Forget();
                break;
            case UINotifyEvent.SaveAdsRewaed when ViewNews.SaveAdsRewaed.TryRead(news, out var granted):
                Gifts.Grant(granted);
                break;
            case UINotifyEvent.AddClickFunction when ViewNews.AddClickFunction.TryRead(news, out var figure):
                Hand.BindPosition(figure);
                break;
            case UINotifyEvent.UpdateBattlePosInfor:
                Hand.AllowPlacing();
                break;
            case UINotifyEvent.AddBattlePlace when ViewNews.AddBattlePlace.TryRead(news, out var placing):
                HeroMostBetter();
                Hand.ChangePosition(placing.Displaced, placing.Placed, placing.Before, placing.Position);
                break;
            // The mark depends on fight values on both sides: if the best who waits has 500 and
            // somebody in battle 600, nobody wears it; at 500 against 500 the waiting one does.
            case UINotifyEvent.RemoveBattlePlace or UINotifyEvent.DevilUpgrad or UINotifyEvent.DevilRecycleSoul
                or UINotifyEvent.DevilSkillUpgrad or UINotifyEvent.DevilAwake or UINotifyEvent.DevilInherit or UINotifyEvent.OnReborn:
                HeroMostBetter();
                break;
        }
    }

    /// <summary>A devil was fused: his figure shows who he is now.</summary>
    private void ShowFused(ulong fused)
    {
        if (devilModel.GetDevil(fused) is not { } devil)
            return;
        // Covers a missing unit as well as an empty entry; both are left alone.
        if (heroes.GetValueOrDefault(fused) is { } figure)
        {
            (figure.heroId, figure.devilData) = (devil.id, devil);
            // The entry is updated as well as the label, since IsDevil and ShowKind go by its
            // heroId and Tidy sorts by its devilData.
            BoardLabels.HeroInformation(figure.obj, devil.id, devil.pos);
        }
    }
}
