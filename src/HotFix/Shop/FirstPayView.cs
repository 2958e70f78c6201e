/*
 * Runs the first-purchase window from its opening to the reward popup. OnEnter fills in pictures,
 * gifts and skill text while PlaySkeletonAnimation keeps the buttons off for the curtain time.
 * OnClickBuy sends the order, the MallItemBuyBySDK answer creates the payment, and the success
 * event stores items and starts DevilInformationShow. When that presentation is closed,
 * OnClickCloseDevilCompound shows the rewards, removes the window and sends FirstPayFinish.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The first purchase: a devil presents himself on a stage, with what else comes with him. When the server has delivered it, he jumps out
/// of his present.
/// </summary>
[UIView("PayView")]
public sealed class FirstPayView : UIView
{
    /// <summary>
    /// Used both to build the devil on the stage and to leave him out of the reward popup, so the
    /// two must stay the same.
    /// </summary>
    private const int Devil = 103005;
    private const int CurtainTime = 1550;
    private const int OpeningTime = 3000;
    private const int PanelTime = 400;
    private const int StarTime = 120;

    /// <summary>The gifts of the goods; the others come from their first privilege.</summary>
    private const int Gifts = 3;
    private const int AllGifts = 5;

    /// <summary>
    /// These are switched off together until the curtain time is over.
    /// </summary>
    private static readonly string[] Buttons = ["detailsBtn", "buybtn", "Mask"];

    private readonly MallModel mallModel = HotFixMode.GameModel.GetModel<MallModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly DevilData devilData = new() { item = new HeroItem { heroid = Devil } };
    private readonly DevilPresentation presentation;

    /// <summary>What the server has delivered.</summary>
    private List<ItemData> items = [];

    public FirstPayView(SceneObject sceneObject) : base(sceneObject)
    {
        // Comes first, as the presentation and the skill text work with devilData later.
        devilData.Init();
        presentation = new DevilPresentation(Find("devilCompound")!, OnClickCloseDevilCompound);
        // Works as a toggle: a hidden panel is opened, while one that is already open is closed.
        OnClick("detailsBtn", () => ShowSkill(Find("DescView") is { ActiveSelf: false }));
        OnClick(EXTool.GetReferceKey(Find("DescView"), "mask"), () => ShowSkill(false));
        OnClick("buybtn", OnClickBuy);
        openWithAni(OpenAnimationEnum.Scale);
    }

    /// <summary>
    /// Looked up anew at each use, so it follows changes of the goods. It is null while the store
    /// has none, and callers have to allow for that.
    /// </summary>
    private ShopItem? ShopItem => mallModel.GetGoods(MallModel.FirstPurchase).ElementAtOrDefault(0);

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        Find<Image>("artTxt").Sprite = LocalizationSprite.LoadSprite("Firstcharge_title");
        Find<Image>("Name").Sprite = LocalizationSprite.LoadSprite("anyehuangnv");
        // Not awaited, so the window is filled while the curtain is still moving. The part up to
        // the first wait runs at once, which means the buttons are already off when the next line
        // begins.
        PlaySkeletonAnimation().Forget();
        InitItem();
        InitDesc();
        HotFixMode.Audio.PlaySoundEffect("zhouyuan.wav");
        // The parameter is in hundredths: 1999 becomes "19.99", with a point in every language.
        SetText("value", EXTool.Format("FirstPay_3", (playerModel.defaultParam[GameParameter.FirstPurchaseWorth] / 100.0).ToString("F2", CultureInfo.InvariantCulture)));
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news || ShopItem is not { } offer)
            return;
        switch (news.notifyEvnet)
        {
            // The store is compared because answers for other stores come as the same event. An
            // accepted order is not yet a delivery: this step only creates the payment, and the
            // gifts wait for the success event.
            case UINotifyEvent.MallItemBuyBySDK when ViewNews.MallItemBuyBySDK.TryRead(news, out var accepted) && accepted.Store == MallModel.FirstPurchase:
                mallModel.SendCreatePayment((int)offer.id, (int)offer.product_id, MallModel.GetName(offer), offer.description);
                break;
            // Only a refusal of this very offer makes him play "hit" before he goes back to
            // "idle".
            case UINotifyEvent.MallOrderRefused when ViewNews.MallOrderRefused.TryRead(news, out int id) && id == offer.id:
                EXTool.SkeletonAnimationCut(Find<SkeletonGraphic>("part"), "hit", "idle");
                break;
            case UINotifyEvent.MallItemBuyBySDKSuccess when ViewNews.MallItemBuyBySDKSuccess.TryRead(news, out var delivery) && delivery.Store == MallModel.FirstPurchase:
                items = delivery.Items;
                DevilInformationShow();
                break;
            // New goods can bring other gifts or another product, so the slots, the tip and the
            // buy button are filled again.
            case UINotifyEvent.MallGoodsChanged when ViewNews.MallGoodsChanged.TryRead(news, out uint store) && store == MallModel.FirstPurchase:
                InitItem();
                break;
        }
    }

    /// <summary>The curtains part, he bows, and only then anything can be pressed.</summary>
    private async Task PlaySkeletonAnimation()
    {
        SetClicks(false);
        // If Wait returns false the method ends here, without touching the animation or switching
        // the buttons on.
        if (!await Wait(CurtainTime))
            return;
        EXTool.SkeletonAnimationCut(Find<SkeletonGraphic>("part"), "win", "idle");
        SetClicks(true);
    }

    private void SetClicks(bool areOn)
    {
        foreach (string button in Buttons)
            UIEventListener.Get(Find(button)!, ClickSound).Enabled = areOn;
    }

    private void InitItem()
    {
        var offer = ShopItem;
        // The pattern covers a missing offer as well as a null or empty privilege list; in each
        // case nothing is found and privilege is null.
        var privilege = mallModel.privilegeDataList.Find(privilege => offer?.privileges is [var first, ..] && privilege.id == first);
        // Slots item1 to item3 show the first three items of the goods. From i = 3 on the index
        // starts again at 0 in the privilege's items, so item4 shows its first and item5 its
        // second. A missing item hides its slot.
        for (int i = 0; i < AllGifts; i++)
            ShowGift(Find(FormattableString.Invariant($"item{i + 1}")), i < Gifts ? offer?.items1s.ElementAtOrDefault(i) : privilege?.items.ElementAtOrDefault(i - Gifts));
        // offer can't be null in the second branch, since a privilege is found only through an
        // offer.
        SetText("tips", privilege is null ? "" : EXTool.Format("FirstPay_1", offer!.priv_time));

        // The button depends on a known product, because its label needs the price; without one it
        // is hidden.
        var product = mallModel.paymentDic.GetValueOrDefault((int)(offer?.product_id ?? 0));
        Show("buybtn", product is not null);
        EXTool.SetText(Find("buybtn"), "btnvalue", EXTool.Format("FirstPay_Btn_1", product?.rmb));
    }

    private void ShowGift(SceneObject? slot, ItemData? item)
    {
        EXTool.TrySetActive(slot, item is not null);
        if (item is null || playerModel.GetTypeObjectConfigByID(item.ItemID) is not { } config)
            return;
        EXTool.SetText(slot, "name", EXTool.GetObjectName(config));
        var cell = EXTool.GetReferceKey(slot, "cell");
        EXTool.ShowActRewardItem(cell, item);
        OnClick(cell, () => EXTool.PushItemExplainView(item.ItemID, isCurrencyShowView: false));
    }

    private void InitDesc()
    {
        if (HotFixMode.GameModel.GetModel<SkillModel>().GetSkillConfigData(devilData.config.skillID) is not { } skill)
            return;
        var panel = EXTool.GetReferceKey(Find("DescView"), "Descitem");
        SkillPanel.Show(panel, devilData);
        // Nobody has taught him anything yet, so there is no level to tell.
        EXTool.SetText(panel, "skillname", HotFixMode.Localization.Get(skill.name));
        EXTool.SetSkillIconTexture(EXTool.GetReferceKey<Image>(Find("detailsBtn"), "icon"), skill.icon);
    }

    /// <summary>
    /// btn1 and btn2 are opposite faces of the same button, so exactly one is meant to be on, in
    /// step with the panel.
    /// </summary>
    private void ShowSkill(bool isShown)
    {
        Show("DescView", isShown);
        EXTool.TrySetActive(EXTool.GetReferceKey(Find("detailsBtn"), "btn1"), !isShown);
        EXTool.TrySetActive(EXTool.GetReferceKey(Find("detailsBtn"), "btn2"), isShown);
    }

    private void OnClickBuy()
    {
        // A product_id other than 0 marks goods paid through the SDK. Without an offer the click
        // does nothing.
        if (ShopItem is { } offer)
            mallModel.SendMallItemBuy(new Msg_ShopBuyReq { store_id = offer.store_id, id = offer.id, num = 1 }, isSDK: offer.product_id != 0);
    }

    private void DevilInformationShow()
    {
        // The skill panel is closed first, since the button that toggles it is hidden next.
        // devilCompound is then made visible before the presentation starts in it.
        ShowSkill(false);
        foreach (string part in (string[])["Win", "Mask", "detailsBtn"])
            Show(part, false);
        Show("devilCompound", true);
        presentation.Show(devilData.config, devilData, OpeningTime, PanelTime, StarTime).Forget();
    }

    private void OnClickCloseDevilCompound()
    {
        Show("devilCompound", false);
        // He has had his entrance.
        EXTool.PopRewardView(items.Where(static item => item.ItemID != Devil));
        // The popup has taken the rewards by now, so the window can go; the finish event is sent
        // last, after the removal has been requested.
        HotFixMode.UI.RemoveUI(this, isDestroy: true);
        SendViewEvent(UINotifyEvent.FirstPayFinish);
    }
}
