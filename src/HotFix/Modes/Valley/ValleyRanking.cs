/*
 * Draws the day's ranking and watches for the moment it is reckoned. Show keeps the latest answer
 * in serverRankAck, and the scroll list calls FillRow with an index into that answer. BeginDay
 * sets closing and isOpen from the server's clock; HasClosed compares against them and reports the
 * end once. The owner has to call BeginDay before HasClosed can report anything, and again for
 * each new day.
 */
namespace HotFix.Kestrav;

/// <summary>The day's ranking in the valley's lobby: the player's own place, what it pays, and everybody else.</summary>
internal sealed class ValleyRanking
{
    private const int Slots = 3;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject view;
    private readonly UICircularScrollView? list;
    private readonly RankingRow rows;
    /// <summary>
    /// Starts as an empty answer, so the constructor can draw at once: rank 0 gives the texts for
    /// no place, and the list gets no rows.
    /// </summary>
    private Msg_MagcikaRankAck serverRankAck = new();
    private long closing;
    private bool isOpen;

    public ValleyRanking(SceneObject view)
    {
        this.view = view;
        rows = new RankingRow(EXTool.GetReferceKey(view, "PlyerRankItem"));
        list = EXTool.GetReferceKey<UICircularScrollView>(view, "RankScrollView");
        list?.Init(FillRow);
        Show(serverRankAck);
    }

    /// <summary>Counts to today's reckoning.</summary>
    public void BeginDay()
    {
        var now = EXTool.GetServerNowTime(playerModel.ServerNowTime);
        closing = EXTool.GetTimeStamp(now.Date + MagicVallyModel.Reckoning);
        // Stays false when the lobby opens after the reckoning. If it were true then, HasClosed
        // would report an end each second, and the lobby would send its requests each time.
        isOpen = now.TimeOfDay < MagicVallyModel.Reckoning;
        ShowTimeLeft();
    }

    /// <summary>To be asked once a second: true in the one in which the day is reckoned.</summary>
    public bool HasClosed()
    {
        ShowTimeLeft();
        // At the very second of closing this is still false; it turns true one second later. By
        // then the clock is past the reckoning, so the BeginDay that follows doesn't open the day
        // again.
        if (!isOpen || playerModel.ServerNowTime <= closing)
            return false;
        isOpen = false;
        return true;
    }

    public void Show(Msg_MagcikaRankAck answer)
    {
        // Has to be stored before ShowList, because FillRow takes its entries from this field and
        // the count must fit them.
        serverRankAck = answer;
        float share = GetShare(answer.myrank, answer.total);
        EXTool.SetText(view, "CurrentMyRankNum", DescribePlace("Magic_Vally_11", "Magic_Vally_55", answer.myrank, share));
        EXTool.SetText(view, "AyerRank", DescribePlace("Magic_Vally_57", "Magic_Vally_NoYesterday", answer.myrank2, GetShare(answer.myrank2, answer.total2)));
        list?.ShowList(answer.lists.Count);
        ShowPay(playerModel.GetRankReward(RankingKind.Valley, (int)answer.myrank, share));
    }

    /// <summary>
    /// Rank 5 of 200 gives 5 / 200 = 0.025, so a smaller share is a better place. Math.Max avoids
    /// dividing by zero when nobody is ranked yet.
    /// </summary>
    private static float GetShare(uint rank, uint total) => rank / (float)Math.Max(1, total);

    /// <summary>
    /// Rank 0 stands for no place and gets the other text, without a percentage.
    /// </summary>
    private static string DescribePlace(string text, string none, uint rank, float share) =>
        rank == 0 ? HotFixMode.Localization.Get(none) : EXTool.Format(text, rank, RankingRow.ToPercent(share));

    private void ShowTimeLeft()
    {
        long left = closing - playerModel.ServerNowTime;
        EXTool.TrySetActive(EXTool.GetReferceKey(view, "RewardTongjiTime"), left > 0);
        EXTool.SetText(view, "RewardTongjiTime", EXTool.Format("Magic_Vally_8", EXTool.FormatTime(Math.Max(0, left))));
    }

    private void ShowPay(List<ObjectItem> pay)
    {
        var cells = EXTool.GetReferceKey(view, "CurrentReward");
        // Goes through each slot, not just the filled ones, so that cells left from an earlier
        // answer disappear. With two rewards, Item0 and Item1 are filled and Item2 is hidden;
        // rewards beyond the slots aren't shown.
        for (int i = 0; i < Slots; i++)
        {
            var cell = cells?.Find(FormattableString.Invariant($"Item{i}"));
            EXTool.TrySetActive(cell, i < pay.Count);
            if (i >= pay.Count)
                continue;
            EXTool.SetQualityBG(pay[i].objectId, cell?.GetComponent<Image>());
            EXTool.SetObjectOrSkeletonIcon(EXTool.GetReferceKey(cell, "Icon"), pay[i].objectId);
            EXTool.SetText(cell, "Num", EXTool.GetBigLongNumber(pay[i].count));
        }
        EXTool.TrySetActive(EXTool.GetReferceKey(view, "tips"), pay.Count == 0);
    }

    private void FillRow(SceneObject row, int index)
    {
        var entry = serverRankAck.lists[index];
        // The player's own row is recognized by its rank alone, not by name.
        bool isOwn = entry.rank == serverRankAck.myrank;
        rows.Introduce(row, new(entry.name, entry.gang, entry.level, entry.headid), EXTool.Format("Magic_Vally_18", entry.rank),
            EXTool.Format("Magic_Vally_19", RankingRow.ToPercent(GetShare(entry.rank, serverRankAck.total))), isOwn);
        rows.Write(row, "PlyerRankDayDamage", EXTool.GetBigLongNumber(entry.totaldamage), isOwn);
        rows.Write(row, "PlyerRankMostDamage", EXTool.GetBigLongNumber(entry.mostdamage), isOwn);
    }
}
