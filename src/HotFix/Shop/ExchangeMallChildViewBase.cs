/*
 * Clones a cell for each offered box of a group and keeps the pairs in list, so later drawings
 * reuse the same cells. ShowAll empties waiting and redraws each cell; ShowScrollViewItem puts the
 * boxes whose wait is still running back in. OnUpdate goes through waiting once per interval,
 * renews the times, and redraws the whole page when a box has become free. A click passes
 * OnClickExchangeBtn and, unless the box is free, the payment check before it reaches Exchange,
 * which a derived page may replace.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>A page of the exchange: its boxes, what a draw from each costs, and which are free now.</summary>
/// <param name="group">Whose boxes the page offers.</param>
public abstract class ExchangeMallChildViewBase(int group) : SubUIView, IUpdate
{
    private readonly MallModel mallModel = HotFixMode.GameModel.GetModel<MallModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    private readonly List<(SceneObject Cell, ExchangeOfficeConfig Box)> list = [];

    /// <summary>The boxes that will be free later.</summary>
    private readonly List<(SceneObject Cell, ExchangeOfficeConfig Box)> waiting = [];

    private readonly Every second = new(1);
    /// <summary>
    /// One pause serves all the boxes of the page, not one per box.
    /// </summary>
    private readonly ClickPause exchangePause = new(0.5);

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        var mallItem = Find("Item")!;
        // A group without an entry gives an empty page instead of an exception.
        foreach (var box in mallModel.exchangeOfficeConfigDic.GetValueOrDefault(group, []).Where(IsOffered))
            list.Add((EXTool.Clone(mallItem, box.ID, show: false), box));
        mallItem.SetActive(false);
        // The ticket counts as well as the usual currency, because GetCost can switch from one to
        // the other when a balance changes.
        OnMoney(ShowAll, coin => list.Exists(item => (int)coin == item.Box.cost_type || (int)coin == item.Box.ticket_id));
        ShowAll();
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        ShowAll();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not UINotifyEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case UINotifyEvent.ExchangeOfficeRed or UINotifyEvent.ExchangeOfficeBox:
                ShowAll();
                break;
        }
    }

    public void OnUpdate()
    {
        if (!second.HasPassed())
            return;
        // The search is over before ShowAll runs, since ShowAll clears and refills waiting, which
        // would break a loop going through it. ShowAll also writes the times, so the loop below is
        // skipped then.
        if (waiting.Exists(item => mallModel.IsFree(item.Box)))
        {
            mallModel.HandleMallRed();
            ShowAll();
            return;
        }
        foreach (var (cell, box) in waiting)
            ShowTime(cell, box);
    }

    /// <summary>Whether a box has a place of its own on the page.</summary>
    protected virtual bool IsOffered(ExchangeOfficeConfig box) => true;

    protected virtual void ShowScrollViewItem(SceneObject cell, ExchangeOfficeConfig box)
    {
        bool isFree = mallModel.IsFree(box);
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(cell, "icon"), box.icon).Forget();
        EXTool.SetText(cell, "name", HotFixMode.Localization.Get(box.name));
        EXTool.SetText(cell, "desc", $"<color={(isFree ? "#8BE05A" : "#C9B8EE")}>{HotFixMode.Localization.Get(box.description)}</color>");
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "shine"), isFree);
        ShowPrice(cell, box, isFree);

        // A countdown needs a recorded time for the box as well as a positive cd_time; without
        // either the time label stays hidden.
        bool isWaiting = !isFree && mallModel.exchangeOfficeBoxTimeDic.ContainsKey(box.ID) && box.cd_time > 0;
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "time"), isWaiting);
        if (!isWaiting)
            return;
        // This relies on ShowAll having cleared waiting: drawing a single cell outside it would
        // enter the box twice. An override must call this base method, or its boxes get no
        // countdown.
        waiting.Add((cell, box));
        ShowTime(cell, box);
    }

    /// <summary>The player has chosen a box that he can pay.</summary>
    protected virtual void Exchange(ExchangeOfficeConfig box) => mallModel.SendExchangeOfficeBox(box.ID, Math.Max(1, box.extracting_number));

    private void ShowAll()
    {
        waiting.Clear();
        foreach (var (cell, box) in list)
            ShowScrollViewItem(cell, box);
    }

    private void ShowPrice(SceneObject cell, ExchangeOfficeConfig box, bool isFree)
    {
        var button = EXTool.GetReferceKey(cell, "exchangeBtn");
        var (coin, number) = GetCost(box);
        double held = playerModel.GetCoinNumber(coin);
        if (isFree)
            CostButton.ShowWord(button, "Exchange_Free");
        else
            CostButton.Show(button, coin, number, string.Create(CultureInfo.InvariantCulture, $"{EXTool.GetBigLongNumber(held)}/{number}"));
        // Diamonds are for many things, so nobody is called for them.
        bool isCalling = coin != (int)CoinEnum.Diamond && held >= number && !MallRed.GetShow();
        // A free box carries the mark whatever its currency. Otherwise the player must hold enough
        // of something other than diamonds, and MallRed.GetShow must be false.
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "red"), isFree || isCalling);
        OnClick(button, () => OnClickExchangeBtn(box));
    }

    private void ShowTime(SceneObject cell, ExchangeOfficeConfig box)
    {
        // Recorded time plus waiting time minus now: 1000 + 600 - 1300 leaves 300. The limits turn
        // a negative rest into 0 and keep a recorded time ahead of the clock from showing more
        // than the full wait.
        long left = mallModel.exchangeOfficeBoxTimeDic.GetValueOrDefault(box.ID) + box.cd_time - playerModel.ServerNowTime;
        string time = EXTool.FormatTime(Math.Clamp(left, 0, box.cd_time));
        EXTool.SetText(EXTool.GetReferceKey(cell, "time"), "text", EXTool.Format("Mall_Desc35", time));
    }

    /// <summary>What a draw costs: the ticket, for whoever has nothing of the usual currency.</summary>
    private (int Coin, int Number) GetCost(ExchangeOfficeConfig box) => box.ticket_id != 0 && playerModel.GetCoinNumber(box.cost_type) == 0
        ? (box.ticket_id, box.ticket_number)
        : (box.cost_type, box.cost_number);

    /// <summary>The second half of a double click on a free box would pay for the next draw.</summary>
    private void OnClickExchangeBtn(ExchangeOfficeConfig box)
    {
        if (!exchangePause.IsOver())
            return;
        // The cost is worked out again at the click, as the balance may have changed since the
        // drawing. Pay then keeps this coin and number, even if it runs later as the callback of
        // the diamond purchase.
        var (coin, number) = GetCost(box);
        if (mallModel.IsFree(box))
            Exchange(box);
        else if (coin == (int)CoinEnum.Diamond)
            mallModel.HandleMallDiamondBuy(HotFixMode.Localization.Get(box.name), "", Pay);
        else
            Pay();

        void Pay()
        {
            if (!EXTool.OpenGetWayView(coin, number))
                Exchange(box);
        }
    }
}
