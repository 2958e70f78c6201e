/*
 * Ties the board to the life of the screen. BindBoard resets what an earlier visit left behind,
 * UpdateBoard runs the work of a frame, and HandleBoardNotify turns news into calls that change
 * figures, hero count, energy bar and switches. The figures are kept in heroes by guid, and the
 * drag state is shared with the code that handles drops. News whose parameters don't have the
 * expected shape matches no case and changes nothing.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What the frame of the screen tells its board.</summary>
public sealed partial class MainView
{
    /// <summary>Binds the buttons of board and result panel, each time the screen is entered.</summary>
    private void BindBoard()
    {
        OnClick("sureBtn", OnClickClose);
        OnClick("checkBtn", OnClickCheak);
        // Nobody hears of a release or of a merge's answer while the screen is closed.
        EndDrag();
        // A guid left in here would keep its figure busy, and the hand could never pick it up
        // again.
        merging.Clear();
        SortResult();
        eggMask.GetOrAddComponent<Canvas>().SortingOrder = m_depth + EggOrder;
        UpdateHeroSizeView();
        ShowCompoundEnergyBarCurCount();
        Switch(TimedFunction.Automatic);
        Switch(TimedFunction.FasterSummons);
    }

    /// <summary>The board's work of a frame.</summary>
    private void UpdateBoard()
    {
        // The figure may be destroyed while it is carried. Then the reference is dropped and the
        // hints go too; without a drag there is nothing to end.
        if (dragCompoundHero is not null && !dragCompoundHero.Exists())
            EndDrag();
        CompoundEnergyBarUpdate();
        AutoCompoundUpdate();
        TanslateUpdate();
        AdsUpdate();
        HideCovered();
    }

    /// <summary>
    /// The patterns compare the boxed types exactly, so a sender must keep to order and type: an
    /// int doesn't match a uint. Further elements at the end are allowed.
    /// </summary>
    private void HandleBoardNotify(UINotifyEventArg news)
    {
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.SummonHreo when news.param is [HeroItem item, int index, ..]:
                // News that comes twice for one unit must not give it a second figure.
                if (!heroes.ContainsKey(item.guid))
                    SummonHreoFigure(item, index);
                break;
            case UINotifyEvent.EffectPlay:
                // Hidden first, because showing an object that is already active would change
                // nothing.
                Show("button_zhaohuan1", false);
                Show("button_zhaohuan1", true);
                break;
            case UINotifyEvent.CompoundHero when news.param is [Msg_HeroComAck answer, HeroItem item, int reward, int amount, int pos, bool isHand, ..]:
                ShowMerged(answer, item, reward, amount, pos, isHand);
                HeroMostBetter();
                break;
            case UINotifyEvent.CompoundRefused when news.param is [ulong guid1, ulong guid2, ..]:
                ShowRefused(guid1, guid2);
                break;
            case UINotifyEvent.Back:
                // A drop that fails sends this without parameters, which reads as false and puts
                // the figure back on the board. Only a leading true sends it back to its battle
                // position.
                Return(news.param is [true, ..]);
                break;
            case UINotifyEvent.HeroMaxSizeNotify:
                UpdateHeroSizeView();
                ShowCompoundEnergyBarCurCount();
                break;
            case UINotifyEvent.UpdateHeroSize:
                UpdateHeroSizeView();
                break;
            case UINotifyEvent.CompoundEnergyBarCurCountChange:
                ShowCompoundEnergyBarCurCount();
                break;
            case UINotifyEvent.ConnectRoleSuccess or UINotifyEvent.UpdateHeroList:
                UpdateDevilData();
                UpdateHeroSizeView();
                break;
            case UINotifyEvent.SwitchChange when news.param is [uint functype, ..]:
                Switch(functype);
                break;
            case UINotifyEvent.DisconnectionReset:
                Switch(TimedFunction.Automatic);
                Switch(TimedFunction.FasterSummons);
                break;
            // This news carries the function as an int, while SwitchChange carries a uint, hence
            // the cast.
            case UINotifyEvent.MainViewTimeFuncEndNotify when news.param is [int functype, ..]:
                Switch((uint)functype);
                break;
            case UINotifyEvent.DevilHetiResult when news.param is [ulong fused, ..]:
                ShowFused(fused);
                break;
            case UINotifyEvent.DevilDestroy or UINotifyEvent.DecomposeDevilSuccess when news.param is [IEnumerable<ulong> gone, ..]:
                DevilDestroy(gone);
                HeroMostBetter();
                break;
            case UINotifyEvent.FirstCompoundDevil:
                isFirst = true;
                break;
            case UINotifyEvent.AdsEgg:
                CloneEgg().Forget();
                break;
            case UINotifyEvent.SaveAdsRewaed when news.param is [IEnumerable<HeroItem> granted, ..]:
                adsHeroes.AddRange(granted);
                break;
            case UINotifyEvent.AddBattlePlace or UINotifyEvent.RemoveBattlePlace or UINotifyEvent.DevilUpgrad or UINotifyEvent.DevilRecycleSoul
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
        // The guid stays the same, so the entry keeps its key and only heroId and devilData are
        // replaced. A drop on a battle position compares heroId, so an old one there would decide
        // wrongly about merging.
        if (heroes.GetValueOrDefault(fused) is { } figure)
        {
            (figure.heroId, figure.devilData) = (devil.id, devil);
            HeroInformation(figure.obj, devil.id, devil.pos);
        }
    }
}
