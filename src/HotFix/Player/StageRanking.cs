/*
 * Fills the stage ranking inside a view that its owner passes in. The constructor leaves a blank
 * state with an empty list, and Show then takes an answer, keeps it in rankAck and draws the
 * player's place, the pay, the rows and the buttons from it. FillRow, the list's callback, reads
 * the same answer by index. OnUpdate must be called each frame for the countdown to run.
 */
namespace HotFix.Kestrav;

/// <summary>The part of the profile that shows the day's ranking of stages: the player's own place, what it pays, and everybody else.</summary>
internal sealed class StageRanking
{
    private const int FirstPay = 4;
    private const int SecondPay = 8;
    private const uint Medals = 3;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject view;
    private readonly UICircularScrollView? list;

    private readonly RankingRow rows;

    /// <summary>
    /// Starts as an empty answer, not null, so that ShowButtons can run in the constructor before
    /// any answer came.
    /// </summary>
    private Msg_StageRankAck rankAck = new();
    private long secondsLeft;
    private float secondTick;

    public StageRanking(SceneObject view)
    {
        this.view = view;
        rows = new RankingRow(EXTool.GetReferceKey(view, "PlyerRankItem"));
        list = EXTool.GetReferceKey<UICircularScrollView>(view, "RankScrollView");
        list?.Init(FillRow);
        list?.ShowList(0);
        ShowPay([]);
        // Nobody knows them yet.
        foreach (string number in (string[])["CurrentMyRankNum", "countdownNum", "DiamondNum", "MagicNum"])
            EXTool.SetText(view, number, "");
        ShowButtons();
    }

    public void Show(Msg_StageRankAck answer)
    {
        // Must come first: GetShare, FillRow and ShowButtons read the field, not the parameter.
        rankAck = answer;
        float share = GetShare(answer.myrank);
        EXTool.SetText(view, "CurrentMyRankNum", answer.myrank == 0
            ? HotFixMode.Localization.Get("Information_NoRank")
            : EXTool.Format("Information_14", answer.myrank, RankingRow.ToPercent(share)));
        ShowPay(playerModel.GetRankReward(RankingKind.Stages, (int)answer.myrank, share));
        list?.ShowList(answer.lists.Count);
        ShowButtons();
        var now = GameEngine.Current.Clock.Now;
        // Seconds to the next midnight of the server's date; at 22:30 there, 5400.
        secondsLeft = EXTool.GetTimeStamp(EXTool.GetServerNowTime(now.ToUnixTimeSeconds()).Date.AddDays(1)) - now.ToUnixTimeSeconds();
        ShowTimeLeft();
    }

    /// <summary>The reward was taken.</summary>
    public void ShowTaken()
    {
        rankAck.status = 1;
        ShowButtons();
    }

    public void OnUpdate()
    {
        secondTick += GameEngine.Current.Clock.DeltaTime;
        if (secondTick < 1)
            return;
        // Takes off one second and keeps the rest, so no time is lost: 1.25 leaves 0.25. After a
        // long frame the surplus is counted down one second per call.
        secondTick--;
        // Stops the countdown at zero, and leaves its text blank before the first Show.
        if (secondsLeft == 0)
            return;
        secondsLeft--;
        ShowTimeLeft();
    }

    /// <summary>
    /// Place 50 of 200 gives 0.25. The lower bound of 1 prevents a division by zero when the total
    /// is 0.
    /// </summary>
    private float GetShare(uint rank) => rank / (float)Math.Max(1, rankAck.total);

    private void ShowPay(List<ObjectItem> pay)
    {
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(view, "Diamond"), FirstPay);
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(view, "Magic"), SecondPay);
        EXTool.SetText(view, "DiamondNum", FormattableString.Invariant($"{(pay.Count > 1 ? pay[0].count : 0)}"));
        EXTool.SetText(view, "MagicNum", FormattableString.Invariant($"{(pay.Count > 1 ? pay[1].count : 0)}"));
    }

    private void ShowButtons()
    {
        // Depends on myrank2, not on the myrank that is displayed; ShowTaken ends it by setting
        // status to 1.
        bool isWaiting = rankAck is { status: 0, myrank2: not 0 };
        EXTool.TrySetActive(EXTool.GetReferceKey(view, "awardGetBtn"), isWaiting);
        EXTool.TrySetActive(EXTool.GetReferceKey(view, "awardUnGetBtn"), !isWaiting);
    }

    private void ShowTimeLeft() => EXTool.SetText(view, "countdownNum", EXTool.FormatTime(secondsLeft));

    private void FillRow(SceneObject row, int index)
    {
        var entry = rankAck.lists[index];
        bool isOwn = entry.rank == rankAck.myrank;
        rows.Introduce(row, new(entry.name, entry.gang, entry.level, entry.headid), EXTool.Format("Information_23", entry.rank),
            EXTool.Format("Information_24", RankingRow.ToPercent(GetShare(entry.rank))), isOwn);
        rows.Write(row, "PlyerRankDaySoul", EXTool.GetBigLongNumber(entry.sumsoul), isOwn);
        rows.Write(row, "PlyerRankMostLevel", EXTool.GetBigLongNumber(entry.moststage), isOwn);
        ShowMedal(row, entry.rank);
    }

    /// <summary>The first three wear a medal in place of their number.</summary>
    private static void ShowMedal(SceneObject row, uint rank)
    {
        // Switches each medal on or off, so that a row filled again for another rank doesn't keep
        // its old one.
        for (uint medal = 1; medal <= Medals; medal++)
            EXTool.TrySetActive(EXTool.GetReferceKey(row, FormattableString.Invariant($"medal{medal}")), medal == rank);
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "PlyerRankNumber"), rank is 0 or > Medals);
    }
}
