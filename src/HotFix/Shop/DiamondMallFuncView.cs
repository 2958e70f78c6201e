/*
 * Lists contracts that are upgraded level by level and sends the request for the next level.
 * OnEnter sorts them into contractList and gives the scroll view ShowScrollViewItem, which fills a
 * cell from an index into that list. Money changes, refreshes and notifications then call
 * UpdateList. An upgrade answer also stores celebrated and celebratedAt, which the row drawing
 * reads to decide on the burst. A click runs through OnClickBuy to the contract model, and levels
 * are read from that model at each drawing, not kept here.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Lasting bonuses for diamonds, bought level by level.</summary>
public sealed class DiamondMallFuncView : SubUIView
{
    private const int Contracts = 0;

    /// <summary>
    /// Compared only while a row is drawn: 0.4 after the answer the burst shows, from 1.0 on it
    /// doesn't.
    /// </summary>
    private const double BurstSeconds = 1;

    /// <summary>A kind whose numbers are no percentages.</summary>
    private const int Plain = 35;

    private static readonly Color Asleep = Color.Parse("#8A78B4");

    private readonly ContractModel contractModel = HotFixMode.GameModel.GetModel<ContractModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    private List<ContractConfig> contractList = [];

    /// <summary>What was bought last, and when.</summary>
    private int celebrated;
    private double celebratedAt;
    private UICircularScrollView scrollView = null!;

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        List<ContractConfig>? list = null;
        // The model hands the list back through the ref argument; it must not stay null, or
        // OrderBy throws.
        contractModel.GetContractConfigList(Contracts, ref list);
        // Sorting goes into a new list, so the model's own order stays as it was. Contracts with
        // an equal order value keep the sequence the model gave them.
        contractList = [.. list!.OrderBy(static contract => contract.order)];
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(ShowScrollViewItem);
        scrollView.ShowList(contractList.Count);
        // The condition picks the currencies that matter here: those that at least one listed
        // contract is paid with.
        OnMoney(scrollView.UpdateList, coin => contractList.Exists(contract => contract.consume_type == (int)coin));
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        scrollView.UpdateList();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            // This case has to stand before the general one below. If the answer can't be read,
            // control falls through to that one and the rows are still updated, just without a new
            // burst.
            case UINotifyEvent.ContractUpgrad when ViewNews.ContractUpgrad.TryRead(news, out var answer):
                (celebrated, celebratedAt) = ((int)answer.skillid, GameEngine.Current.Clock.RealTime);
                scrollView.UpdateList();
                break;
            case UINotifyEvent.ContractUpgrad or UINotifyEvent.UpdateBestLevel or UINotifyEvent.PlayerLevelChangeNotify:
                scrollView.UpdateList();
                break;
        }
    }

    private void ShowScrollViewItem(SceneObject cell, int index)
    {
        var contract = contractList[index];
        int level = contractModel.GetLevel(contract.ID);
        // A level above the maximum counts as full too.
        bool isFull = level >= contract.max_level;
        // FindMissing is asked only while there is a level left to buy, so a full contract is
        // never veiled. A null means nothing is missing; otherwise the text goes into levelNeed.
        string? missing = isFull ? null : contractModel.FindMissing(contract);
        EXTool.SetText(cell, "name", contractModel.GetName(contract));
        EXTool.SetText(cell, "desc", GetValueText(contract, level));
        EXTool.SetText(cell, "progressTxt", FormattableString.Invariant($"Lv.{level}/{contract.max_level}"));
        // The cast keeps the division from being done in whole numbers: level 3 of 10 gives 0.3,
        // where integers would give 0.
        if (EXTool.GetReferceKey<UISlicedFilledImage>(cell, "progressFill") is { } bar)
            bar.fillAmount = level / (float)contract.max_level;
        if (EXTool.GetReferceKey<Image>(cell, "icon") is { } icon)
        {
            icon.Sprite = AtlasLoader.LoadSprite(AtlasLoader.ShopAtlas, contract.icon.ToString(CultureInfo.InvariantCulture));
            icon.Color = missing is null ? Color.White : Asleep;
        }
        // The price that is taken a moment later shows the rows anew; that mustn't end the burst.
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "UI_jinbishengji"), contract.ID == celebrated && GameEngine.Current.Clock.RealTime - celebratedAt < BurstSeconds);

        // A row is in one of three states: something is missing (veil and levelNeed), full
        // (maxBtn), or open to buy (buyBtn).
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "veil"), missing is not null);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "maxBtn"), isFull);
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "levelNeed"), missing is not null);
        EXTool.SetText(EXTool.GetReferceKey(cell, "levelNeed"), "text", missing ?? "");
        var button = EXTool.GetReferceKey(cell, "buyBtn");
        EXTool.TrySetActive(button, !isFull && missing is null);
        int price = contractModel.GetCurrentConsumeValue(contract, level);
        CostButton.Show(button, contract.consume_type, price);
        // The handler holds the contract and price of this drawing, so after a level change the
        // row must be drawn again before a click works with the new price.
        OnClick(button, () => OnClickBuy(contract, price));
    }

    /// <summary>What it does now and on the next level.</summary>
    private string GetValueText(ContractConfig contract, int level)
    {
        bool isPlain = contract.kind is Plain or GameParameter.BattleSpeed;
        // Values are in hundredths, and the player's base value is added to the contract's. A base
        // of 1000 and a bonus of 250 make 1250, shown as 12.5; with a step of 50 the next level
        // shows 13.
        int value = playerModel.defaultParam[contract.kind] + ContractFormulas.GetValue(contract, level);
        return level >= contract.max_level
            ? EXTool.Format(isPlain ? "Mall_Desc16" : "Mall_Desc17", value / 100m)
            : EXTool.Format(isPlain ? "Mall_Desc14" : "Mall_Desc15", value / 100m, (value + ContractFormulas.GetStep(contract, level)) / 100m);
    }

    /// <summary>
    /// The price serves only the check in Buy; the request carries just the contract's ID. Diamonds
    /// take a detour through the mall model, which gets Buy as a callback, while other currencies
    /// run it at once.
    /// </summary>
    private void OnClickBuy(ContractConfig contract, int price)
    {
        if (contract.consume_type == (int)CoinEnum.Diamond)
            HotFixMode.GameModel.GetModel<MallModel>().HandleMallDiamondBuy(contractModel.GetName(contract), "", Buy);
        else
            Buy();

        void Buy()
        {
            // A true result from OpenGetWayView ends the purchase here, and no request is sent.
            if (!EXTool.OpenGetWayView(contract.consume_type, price))
                contractModel.SendContractUpgrad(contract.ID);
        }
    }
}
