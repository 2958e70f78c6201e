/*
 * Keeps the ticket count, the offer to buy and the midnight countdown moving between two answers
 * of the server. A full answer sets the start values through ShowVS, ShowStartBtn and
 * ShowPromotionTips, and OnUpdate then refreshes the texts. TakeBack and CountBought change
 * arenaOpenData in place and call ShowVS and ShowStartBtn afterwards, since ticketClock gets new
 * numbers only through ShowStartBtn.
 */
namespace HotFix.Kestrav;

/// <summary>Tickets: how many there are, when the next one comes back, and how to buy one. The server's next answer replaces what is counted here.</summary>
public sealed partial class ArenaView
{
    private readonly RefillClock ticketClock = new(WaitingTime.ArenaTicket);
    private readonly Every second = new(1);
    /// <summary>
    /// So far away that no countdown runs out before ShowPromotionTips has set the real midnight.
    /// </summary>
    private DateTime resetPromotionTime = DateTime.MaxValue;

    private int buyNumMax => mVipModel.GetVipPropertyValue(VipProperty.ArenaTicketsToBuy);

    private int challengeNumMax => mVipModel.GetVipPropertyValue(VipProperty.ArenaTickets);

    private DateTime Now => EXTool.GetServerNowTime(mPlayerModel.ServerNowTime);

    public void OnUpdate()
    {
        if (!middleBottom.ActiveSelf || !second.HasPassed())
            return;
        if (ticketClock.IsRunning)
        {
            if (ticketClock.SecondsLeft < 0)
                TakeBack();
            else
                RefreshStartBtnTimeTxt();
        }
        RefreshPromotionText();
    }

    /// <summary>Without a ticket, the place of the start button sells one.</summary>
    private void ShowVS()
    {
        var vs = EXTool.GetReferceKey(middleBottom, "vs");
        EXTool.TrySetActive(EXTool.GetReferceKey(vs, "buyBg"), arenaOpenData.times == 0);
        EXTool.SetText(vs, "num", FormattableString.Invariant($"{Math.Max(0, buyNumMax - (int)arenaOpenData.buy)}/{buyNumMax}"));
    }

    private void ShowStartBtn()
    {
        ticketClock.Set(arenaOpenData.times, challengeNumMax, arenaOpenData.recovertimes, (long)arenaOpenData.timestamp);
        RefreshStartBtnTimeTxt();
    }

    private void RefreshStartBtnTimeTxt()
    {
        string[] time = EXTool.FormatTime(Math.Max(0, ticketClock.SecondsLeft)).Split(':');
        EXTool.SetText(EXTool.GetReferceKey(middleBottom, "startBtn"), "time", ticketClock.IsRunning
            ? EXTool.Format("Arena_Desc26", arenaOpenData.times, challengeNumMax, time[0], time[1], time[2])
            : EXTool.Format("Arena_Desc37", arenaOpenData.times, challengeNumMax));
    }

    private void TakeBack()
    {
        var data = arenaOpenData;
        // With a limit of 5, 3 tickets and 2 coming, the count is 5 and the timestamp 0; with 1
        // coming it is 4, and the next wait starts at the server's present time.
        data.times = (uint)Math.Min(challengeNumMax, data.times + ticketClock.Coming);
        data.timestamp = data.times < challengeNumMax ? (ulong)mPlayerModel.ServerNowTime : 0;
        data.recovertimes++;
        ShowVS();
        ShowStartBtn();
    }

    /// <summary>
    /// Runs on the ArenaBuy notice, not on the click. Each count stops at its own limit.
    /// </summary>
    private void CountBought()
    {
        if (arenaOpenData.buy < buyNumMax)
            arenaOpenData.buy++;
        if (arenaOpenData.times < challengeNumMax)
            arenaOpenData.times++;
        ShowVS();
        ShowStartBtn();
    }

    private void OnClickBuy()
    {
        var prices = mPlayerModel.timesPriceList.FindAll(static row => row.ID == RisingPrice.ArenaTicket);
        // The number already bought is the index of the next price: after 2 purchases the third
        // row counts. The second test keeps that index inside the list if the VIP level allows
        // more purchases than there are prices.
        if (arenaOpenData.buy >= buyNumMax || arenaOpenData.buy >= prices.Count)
            EXTool.TextTips("Arena_Desc35");
        else
            HotFixMode.UI.Ask(EXTool.Format("Arena_Desc36", prices[(int)arenaOpenData.buy].object_num), mArenaModel.SendArenaBuy);
    }

    /// <summary>At midnight there are new tickets and rivals.</summary>
    private void ShowPromotionTips()
    {
        resetPromotionTime = Now.Date.AddDays(1);
        RefreshPromotionText();
    }

    private void RefreshPromotionText()
    {
        long left = (long)(resetPromotionTime - Now).TotalSeconds;
        string[] time = EXTool.FormatTime(Math.Max(0, left)).Split(':');
        EXTool.SetText(middleBottom, "promotionTips", EXTool.Format("Arena_Desc30", time[0], time[1], time[2]));
        // The cast cuts towards zero, so -0.5 counts as 0 and the request goes out only a full
        // second after midnight. The answer leads back to ShowPromotionTips, which sets the next
        // midnight.
        if (left <= -1)
            AskAnew();
    }
}
