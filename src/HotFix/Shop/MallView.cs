using System.Globalization;

namespace HotFix.Kestrav;

using static JumpFunction;
using static UINotifyEventArg;

/// <summary>The mall of the bottom bar: a tab for each kind of trade, with somebody behind the counter. Two tabs are still closed.</summary>
public sealed class MallView : SlidingPanel, IUpdate
{
    private const string Bundle = "Assets/Game/Bundle/Template/UI/View/Mall";

    /// <summary>The open tabs with what makes their pages. A page's template has the name of its class.</summary>
    private static readonly Dictionary<MallEnum, Func<MallTabView>> Pages = new()
    {
        [MallEnum.DiamondMall] = static () => new DiamondMallView(),
        [MallEnum.ExchangeOffice] = static () => new ExchangeMallView(),
    };

    private readonly MallModel mallModel = HotFixMode.GameModel.GetModel<MallModel>();
    private readonly Dictionary<MallEnum, Task<MallTabView?>> pages = [];

    /// <summary>The tab that the player chose last; its page may still be loading.</summary>
    private MallEnum wanted = MallEnum.None;

    private TabGroup tabs = null!;
    private MallTabView? current;

    /// <summary>What the exchange shows, which decides about the currencies above it.</summary>
    private int subSelectIndex = -1;

    /// <summary>The page within a tab that the last jump led to.</summary>
    private int subJumpIndex;

    public enum MallEnum
    {
        None = -1, DiamondMall, GiftMall, ExchangeOffice, Halo, Count,
    }

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        var buttons = Enumerable.Range(0, (int)MallEnum.Count).Select(tab => Part("tabs", (MallEnum)tab)!);
        tabs = new TabGroup(this, [.. buttons], clickInterval: 0.5) { Clicked = tab => Select((MallEnum)tab).Forget(), Selecting = _ => ShowTab() };
        ShowTab();
        CoinSwitch();
        HotFixMode.UI.RedPoint.UpdateUIRedPoint(RedPointConst.ExchangeMall);
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        HotFixMode.UI.RedPoint.UpdateUIRedPoint(RedPointConst.ExchangeMall);
        current?.OnRefresh();
    }

    /// <summary>Whoever leaves has seen what he can pay: the badges are quiet for a day.</summary>
    public override void OnExit()
    {
        bool wasOpen = sceneObject.Exists() && sceneObject.ActiveSelf;
        base.OnExit();
        current?.OnExit();
        if (wasOpen)
            mallModel.mallRed.Close();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        foreach (var page in pages.Values)
            if (page.IsCompletedSuccessfully)
                page.Result?.OnDestroy();
    }

    public void OnUpdate() => current?.OnUpdate();

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.MallTabSwitch when ViewNews.MallTabSwitch.TryRead(news, out int page):
                subSelectIndex = page;
                CoinSwitch();
                break;
            // Goods lie in a popup, and nobody sees him until it is closed.
            case UINotifyEvent.RewardPopClose:
            case UINotifyEvent.ContractUpgrad when ViewNews.ContractUpgrad.TryRead(news, out _):
                EXTool.SkeletonAnimationCut(Part("keeper", lastSelectIndex)?.GetComponent<SkeletonGraphic>(), "win", "idle");
                break;
        }
    }

    public override void ShowPlace(JumpTarget place)
    {
        var (tab, page) = place switch
        {
            JumpTarget.DiamondMallPropsView => (MallEnum.DiamondMall, DiamondMallView.Props),
            JumpTarget.DiamondMallMagicView => (MallEnum.DiamondMall, DiamondMallView.Magic),
            JumpTarget.GiftMallView or (>= JumpTarget.GiftMallDiamView and <= JumpTarget.GiftMalMonthView) => (MallEnum.GiftMall, 0),
            JumpTarget.ExchangeMallView => (MallEnum.ExchangeOffice, 0),
            JumpTarget.ExchangeMallArtifactView => (MallEnum.ExchangeOffice, 1),
            JumpTarget.ExchangeMallCallView => (MallEnum.ExchangeOffice, 2),
            JumpTarget.ExchangeMallDevilView => (MallEnum.ExchangeOffice, 3),
            JumpTarget.HaloView => (MallEnum.Halo, 0),
            _ => (MallEnum.DiamondMall, DiamondMallView.Func),
        };
        OnClickMallTab((int)tab, page);
    }

    /// <summary>Opens a tab at one of its pages. A number without a tab changes nothing.</summary>
    public void OnClickMallTab(int index, int _subIndex)
    {
        if (index is < 0 or >= (int)MallEnum.Count)
            return;
        subJumpIndex = _subIndex;
        Select((MallEnum)index).Forget();
    }

    private async Task Select(MallEnum tab)
    {
        if (!Pages.ContainsKey(tab))
        {
            EXTool.TextTips("Unlock_Function3");
            return;
        }
        wanted = tab;
        if (!pages.TryGetValue(tab, out var load))
            pages[tab] = load = MakePage(tab);
        var page = await load;
        if (page is null)
            pages.Remove(tab);
        // Another tab may have been chosen while it was loading.
        if (page is null || wanted != tab || !sceneObject.Exists())
            return;
        if (current != page)
        {
            current?.OnExit();
            current = page;
            tabs.Select((int)tab);
            page.OnRefresh();
        }
        page.OnJump(subJumpIndex);
        CoinSwitch();
    }

    private async Task<MallTabView?> MakePage(MallEnum tab)
    {
        var page = Pages[tab]();
        var template = await HotFixMode.Resource.LoadAsset<SceneObject>(Bundle, page.GetType().Name + TemplateFormat.Extension);
        if (template is null || !sceneObject.Exists())
            return null;
        page.sceneObject = template.Clone(Part("subWin", tab)!);
        page.OnEnter();
        return page;
    }

    private MallEnum lastSelectIndex => (MallEnum)tabs.Selected;

    private void ShowTab()
    {
        for (var tab = MallEnum.DiamondMall; tab < MallEnum.Count; tab++)
        {
            bool isChosen = tab == lastSelectIndex;
            EXTool.TrySetActive(Part("subWin", tab), isChosen);
            EXTool.TrySetActive(Part("keeper", tab), isChosen);
        }
        SetText("mallTitle", lastSelectIndex == MallEnum.None ? "" : HotFixMode.Localization.Get(FormattableString.Invariant($"Mall_Desc{(int)lastSelectIndex + 5}")));
    }

    /// <summary>Shows what can be spent here.</summary>
    private void CoinSwitch()
    {
        var coins = GetCurCoinId();
        for (int i = 0; i < (int)MallEnum.Count; i++)
        {
            var slot = Part("currency", (MallEnum)i);
            EXTool.TrySetActive(slot, i < coins.Length);
            if (i >= coins.Length)
                continue;
            EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(slot, "coin"), (int)coins[i]);
            ShowAmount(EXTool.GetReferceKey<Text>(slot, "num"), coins[i]);
        }
    }

    private CoinEnum[] GetCurCoinId() => (lastSelectIndex, subSelectIndex) switch
    {
        (MallEnum.DiamondMall or MallEnum.GiftMall, _) or (MallEnum.ExchangeOffice, 1) => [CoinEnum.Diamond],
        (MallEnum.ExchangeOffice, 0) => [CoinEnum.HonorScore],
        (MallEnum.ExchangeOffice, 2) => [CoinEnum.SummonBook, CoinEnum.GodSummonBook],
        (MallEnum.ExchangeOffice, 3) => [CoinEnum.FiveStarDevilSoul, CoinEnum.SixStarDevilSoul],
        _ => [],
    };

    /// <summary>One of the four pieces that lie under a key, by the number of the tab.</summary>
    private SceneObject? Part(string key, MallEnum tab) => EXTool.GetReferceKey(Find(key), ((int)tab).ToString(CultureInfo.InvariantCulture));
}
