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
        HideCovered();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.SummonHreo when news.param is [HeroItem item, int index, ..]:
                if (!heroes.ContainsKey(item.guid))
                    SummonHreoFigure(item, index);
                break;
            case UINotifyEvent.EffectPlay:
                Show("button_zhaohuan1", false);
                Show("button_zhaohuan1", true);
                break;
            case UINotifyEvent.CompoundHero when news.param is [Msg_HeroComAck answer, HeroItem item, int reward, int amount, int pos, bool isHand, ..]:
                Merges.ShowMerged(answer, item, reward, amount, pos, isHand);
                HeroMostBetter();
                break;
            case UINotifyEvent.CompoundRefused when news.param is [ulong guid1, ulong guid2, ..]:
                Merges.ShowRefused(guid1, guid2);
                break;
            case UINotifyEvent.Back:
                Hand.Return(news.param is [true, ..]);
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
            case UINotifyEvent.ConnectRoleSuccess or UINotifyEvent.UpdateHeroList:
                UpdateDevilData();
                Summons.UpdateHeroSizeView();
                break;
            case UINotifyEvent.SwitchChange when news.param is [uint functype, ..]:
                Summons.Switch(functype);
                break;
            case UINotifyEvent.DisconnectionReset:
                Summons.Switch(TimedFunction.Automatic);
                Summons.Switch(TimedFunction.FasterSummons);
                break;
            case UINotifyEvent.MainViewTimeFuncEndNotify when news.param is [int functype, ..]:
                Summons.Switch((uint)functype);
                break;
            case UINotifyEvent.DevilHetiResult when news.param is [ulong fused, ..]:
                ShowFused(fused);
                break;
            case UINotifyEvent.DevilDestroy or UINotifyEvent.DecomposeDevilSuccess when news.param is [IEnumerable<ulong> gone, ..]:
                DevilDestroy(gone);
                HeroMostBetter();
                break;
            case UINotifyEvent.FirstCompoundDevil:
                Panel.IsFirst = true;
                break;
            case UINotifyEvent.AdsEgg:
                Gifts.CloneEgg().Forget();
                break;
            case UINotifyEvent.SaveAdsRewaed when news.param is [IEnumerable<HeroItem> granted, ..]:
                Gifts.Grant(granted);
                break;
            case UINotifyEvent.AddClickFunction when news.param is [SceneObject figure]:
                Hand.BindPosition(figure);
                break;
            case UINotifyEvent.UpdateBattlePosInfor:
                Hand.AllowPlacing();
                break;
            case UINotifyEvent.AddBattlePlace when news.param is [ulong displaced, ulong placed, int before, int position]:
                HeroMostBetter();
                Hand.ChangePosition(displaced, placed, before, position);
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
        if (heroes.GetValueOrDefault(fused) is { } figure)
        {
            (figure.heroId, figure.devilData) = (devil.id, devil);
            BoardLabels.HeroInformation(figure.obj, devil.id, devil.pos);
        }
    }
}
