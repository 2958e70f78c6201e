/*
 * Shows one devil with his lock, place and tabs, and leads to the windows that change him.
 * Entering draws everything from devilData; button clicks then open another view with the same
 * devil, send a lock request or show a tip. The buttons don't redraw this window themselves:
 * HandleEventNotify does so when a notification reports the change. Conditions are checked both
 * when a button is drawn and when it is clicked, so the two places must stay in agreement.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Everything about one devil, in four tabs, and the ways to change him. It is opened with the devil.</summary>
[UIView("Devil")]
public sealed class DevilDetailBaseView : DevilWindowView
{
    private readonly DevilModel devilModel = HotFixMode.GameModel.GetModel<DevilModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    public DevilDetailBaseView(SceneObject sceneObject) : base(sceneObject, "detailbtn", "commonpassivebtn", "soulpassivebtn", "badgebtn")
    {
        OnClick(EXTool.GetReferceKey(devilinfo, "lock"), OnClickLock, "");
        OnClick("recyclesoul", OnClickRecycleSoul);
        OnClick("skillupgrad", OnClickSkillUpgrade);
        OnClick("inherit", OnClickInherit);
        OnClick("heti", OnClickHeTi);
        OnClick("awake", OnClickAwake);
    }

    /// <summary>
    /// Looked up anew at each use, so it follows the devil's present evolution and awakening; null
    /// if the table has no such row.
    /// </summary>
    private HeroAwakeConfig? heroAwakeConfig =>
        HotFixMode.GameModel.GetModel<CharacterModel>().GetAwakeConfig(devilData.item.evolv, devilData.awakeLv);

    /// <summary>
    /// Reaching the required stage is enough: with a parameter of 50, a best level of 49 is closed
    /// and 50 is open.
    /// </summary>
    private bool IsFusionClosed => HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel < playerModel.defaultParam[GameParameter.FusionStage];

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // Comes after the base call, which receives the devil, because drawing reads devilData.
        InitData();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.DevilLock:
                // A lock changes nothing but the icon, so the rest is left as drawn.
                ShowLock();
                break;
            case UINotifyEvent.DevilInherit:
                InitData();
                // The dialog is not awaited; the window behind it already shows the new values.
                HotFixMode.UI.PushDialog(UIManager.DialogType.Devil, null, HotFixMode.Localization.Get("Devil_Awake_Title18")).Forget();
                break;
            case UINotifyEvent.DevilRecycleSoul or UINotifyEvent.DevilSkillUpgrad or UINotifyEvent.DevilAwake or UINotifyEvent.DevilItemUpdate
                or UINotifyEvent.UpdateHeroList:
                InitData();
                break;
        }
    }

    /// <summary>
    /// The indexes follow the order of the tab buttons passed to the base constructor; reorder both
    /// together. An index other than 0 to 2 gives the badge tab.
    /// </summary>
    protected override DevilDetailChildViewBase CreatePage(int index) => index switch
    {
        0 => new DevilDetailView(),
        1 => new DevilCommonPassiveView(),
        2 => new DevilSoulPassiveView(),
        _ => new DevilBadgeView(),
    };

    private void InitData()
    {
        ShowDevil();
        // Place 0 means the devil stands nowhere, so the marker is hidden, though its text is
        // still set.
        EXTool.TrySetActive(EXTool.GetReferceKey(devilinfo, "pos"), devilData.pos != 0);
        EXTool.SetText(devilinfo, "wei", EXTool.Format("Devil_Detail_Wei", devilData.pos));
        ShowLock();
        SetBottomLayout();
    }

    private void ShowLock()
    {
        if (EXTool.GetReferceKey<Image>(devilinfo, "lock") is { } image)
            image.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, devilData.item.islock == 1 ? "suo" : "suo0");
    }

    private void SetBottomLayout()
    {
        bool canAwake = devilData.awakeLv < HeroAwakeConfig.LastAwakening;
        // A missing awakening row makes this comparison false, which hides the button.
        Show("skillupgrad", devilData.skillLevel < heroAwakeConfig?.skillv_max);
        // Awakening and inheriting exclude each other: the last awakening level swaps one button
        // for the other.
        Show("awake", canAwake);
        Show("inherit", !canAwake);
        Show("skillupgrad", "ash", !devilData.HasSkillLevels);
        Show("heti", "ash", IsFusionClosed);
        EXTool.SetText(Find("awake"), "text", HotFixMode.Localization.Get(devilData.item.evolv is 1 or HeroAwakeConfig.LastEvolution ? "Devil_Detail_final" : "Devil_Detail_awake"));

        int price = GrowthFormulas.RecyclePrice(devilData.soulLv);
        // Without soul levels there is nothing to recycle, so the button greys; a price of 0 hides
        // the diamond and reads as free.
        Show("recyclesoul", "ash", devilData.soulLv == 0);
        Show("recyclesoul", "diamond", price > 0);
        EXTool.SetText(Find("recyclesoul"), "currercynum",
            price == 0 ? HotFixMode.Localization.Get("Devil_Recycle_Soul_Free") : price.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// Asks for the opposite state, 1 when unlocked and 0 otherwise. The icon waits for the
    /// DevilLock notification.
    /// </summary>
    private void OnClickLock() =>
        devilModel.SendDevilLock(new Msg_HeroLockReq { guid = devilData.guid, flag = devilData.item.islock == 0 ? 1u : 0 });

    private void OnClickRecycleSoul()
    {
        // At soul level 0 the price check is never reached, and a true result from OpenGetWayView
        // keeps the popup closed.
        if (devilData.soulLv > 0 && !EXTool.OpenGetWayView((int)CoinEnum.Diamond, GrowthFormulas.RecyclePrice(devilData.soulLv)))
            HotFixMode.UI.Open<RecycleSoulPopupView>(devilData);
    }

    private void OnClickSkillUpgrade()
    {
        if (!devilData.HasSkillLevels)
            EXTool.TextTips(EXTool.Format("Devil_Battle_3", playerModel.defaultParam[GameParameter.SkillAwakening]));
        else
            HotFixMode.UI.Open<DevilSkillUpgradView>(devilData);
    }

    private void OnClickHeTi()
    {
        if (IsFusionClosed)
            EXTool.TextTips(EXTool.Format("Devil_Battle_4", playerModel.defaultParam[GameParameter.FusionStage]));
        else if (devilData.awakeLv == HeroAwakeConfig.LastAwakening && devilData.item.evolv < HeroAwakeConfig.LastEvolution)
            HotFixMode.UI.Open<DevilHetiView>(devilData);
        else
            HotFixMode.UI.Open<HetiInfoPopupView>(devilData);
    }

    private void OnClickAwake() => HotFixMode.UI.Open<DevilAwakeView>(devilData);

    private void OnClickInherit() => HotFixMode.UI.Open<DevilInheritView>(devilData);
}
