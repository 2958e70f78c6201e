/*
 * Shows the profile of another player, passed in as the first parameter, and on request the
 * player's own beside it. The table Facts says for each row which value is read, how it is written
 * and whether it is a rank; both panels use it, matching rows to facts by position. OnEnter asks
 * for the own profile anew, and the answer lands in the model's selfRoleData, where ShowComparison
 * picks it up.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>What everybody may know of another player, and how the own role stands beside him.</summary>
[UIView("Chat")]
public sealed class RoleInfoView : UIView
{
    /// <summary>In the order of the rows.</summary>
    private static readonly Fact[] Facts =
    [
        new(static role => role.FightValue, EXTool.GetBigLongNumber),
        new(static role => role.MostStage, Write),
        new(static role => role.StageRank, WriteRank, IsRank: true),
        new(static role => role.ReliveTimes, Write),
        new(static role => role.SumSoul, EXTool.GetBigLongNumber),
        new(static role => role.MaxAttack, EXTool.GetBigLongNumber),
        new(static role => role.JJCRank, WriteRank, IsRank: true),
    ];

    private readonly ChatModel chatModel = HotFixMode.GameModel.GetModel<ChatModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject RoleInfo;
    private readonly SceneObject Compare;
    private ChatViewRoleAck other = new();
    /// <summary>
    /// Once set, the button only switches panels, so the comparison keeps the numbers of the first
    /// successful press.
    /// </summary>
    private bool compareDataLoaded;

    public RoleInfoView(SceneObject sceneObject) : base(sceneObject)
    {
        RoleInfo = Find("RoleInfo")!;
        Compare = Find("Compare")!;
        OnClick("fightcompare", ShowComparison);
        OnClick("vs", () => Switch(toComparison: false));
    }

    /// <param name="parameters">The other player's <see cref="ChatViewRoleAck"/>.</param>
    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("blackmask");
        // The caller must pass the profile: an empty list or an object of another type throws
        // here.
        other = (ChatViewRoleAck)parameters[0]!;
        // The player has got further since he was last told of himself.
        chatModel.AskForOwnProfile();
        // The first panel needs only the other player's data, so it is filled without waiting for
        // the answer about the own role.
        ShowHead(EXTool.GetReferceKey(RoleInfo, "role")!, other);
        ShowValues(EXTool.GetReferceKey(RoleInfo, "value")!, other);
    }

    private static string Write(double value) => value.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// A rank of 0 means that the role has none, and Weigh treats it likewise.
    /// </summary>
    private static string WriteRank(double rank) => rank == 0 ? HotFixMode.Localization.Get("RoleInfo_NoRank") : Write(rank);

    private static void ShowValues(SceneObject rows, ChatViewRoleAck role)
    {
        // Zip pairs the first child with the first fact and stops at the shorter side. A new fact
        // needs a row at the same place in "value", "left" and "right".
        foreach (var (row, fact) in rows.Children.Zip(Facts))
            row.GetComponent<Text>()!.Value = fact.Describe(role);
    }

    private void ShowHead(SceneObject head, ChatViewRoleAck role)
    {
        PlayerWidgets.ShowFrame(EXTool.GetReferceKey<Image>(head, "frame"), playerModel, role.Level);
        PlayerWidgets.ShowHead(EXTool.GetReferceKey<Image>(head, "icon"), (uint)role.HeadID);
        EXTool.SetText(head, "name", role.RoleName);
        EXTool.SetText(head, "level", FormattableString.Invariant($"Lv.{role.Level}"));
    }

    private void ShowComparison()
    {
        // Until the own profile has come, a press does nothing and can simply be repeated.
        if (chatModel.selfRoleData is not { } self)
            return;
        if (!compareDataLoaded)
            FillComparison(self);
        compareDataLoaded = true;
        Switch(toComparison: true);
    }

    private void FillComparison(ChatViewRoleAck self)
    {
        ShowHead(EXTool.GetReferceKey(Compare, "self")!, self);
        ShowHead(EXTool.GetReferceKey(Compare, "other")!, other);
        ShowValues(EXTool.GetReferceKey(Compare, "left")!, self);
        // The right column shows the other player's values. Each row has a "high" and a "low"
        // text, of which one is shown, depending on how the own role compares.
        foreach (var (row, fact) in EXTool.GetReferceKey(Compare, "right")!.Children.Zip(Facts))
        {
            // Weigh turns ranks round so that greater is better: own rank 3 against 5 gives -3 >=
            // -5, which is ahead. No rank weighs negative infinity and loses to any rank. A tie
            // counts as ahead, also when neither has a rank.
            bool isAhead = fact.Weigh(self) >= fact.Weigh(other);
            EXTool.TrySetActive(EXTool.GetReferceKey(row, "high"), isAhead);
            EXTool.TrySetActive(EXTool.GetReferceKey(row, "low"), !isAhead);
            EXTool.SetText(row, isAhead ? "high" : "low", fact.Describe(other));
        }
    }

    /// <summary>
    /// Each panel goes with the button that leads to the other one, so the four are always switched
    /// together.
    /// </summary>
    private void Switch(bool toComparison)
    {
        Compare.SetActive(toComparison);
        Show("vs", toComparison);
        RoleInfo.SetActive(!toComparison);
        Show("fightcompare", !toComparison);
    }

    /// <param name="IsRank">The smaller it is the better, and whoever has none is behind all others.</param>
    private sealed record Fact(Func<ChatViewRoleAck, double> Value, Func<double, string> Text, bool IsRank = false)
    {
        public string Describe(ChatViewRoleAck role) => Text(Value(role));

        /// <summary>The greater it is the better.</summary>
        public double Weigh(ChatViewRoleAck role) => (IsRank, Value(role)) switch
        {
            (true, 0) => double.NegativeInfinity,
            (true, var rank) => -rank,
            (_, var value) => value,
        };
    }
}
