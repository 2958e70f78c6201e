/*
 * Drives the valley mode through its views, with a real client playing against a local server.
 * Prepare first writes a role into the server. A PlayingGame then starts the client, and Game.Hand
 * clicks while the Game.WaitFor calls let it go on until a view or text appears. What the views
 * show is compared with Model, the client's own state, and the refusal case also changes the role
 * on the server during the fight. The steps depend on each other: each click needs the view that
 * the wait before it has found.
 */
using HotFix.Kestrav.Battle;
using LocalServer.Devils;
using LocalServer.Modes;
using LocalServer.Player;

namespace GameTests.Modes;

using static HotFix.Kestrav.EXTool;

/// <summary>The valley as a player sees it.</summary>
public sealed class ValleyTests : PlayedTest
{
    /// <summary>
    /// Looked up at each access instead of being kept, so it belongs to the game that runs now.
    /// </summary>
    private static MagicVallyModel Model => HotFixMode.GameModel.GetModel<MagicVallyModel>();

    [Fact]
    public void From_the_map_through_a_fight_whose_line_breaks_at_its_end_and_back_to_the_lobby()
    {
        Prepare();
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        var map = playing.OpenPanel("world");
        Game.Hand.Click(map.Widget("build").Widget("1").Widget("icon"));
        var lobby = Game.WaitForView("MagicVallyView");
        // The key count is the starting point for the 4/5 expected at the end.
        Game.WaitUntil(() => lobby.Widget("MagicKeyNumber").ReadText() == "5/5", "the keys are counted");
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(lobby.Widget("ChallengeBtn"));
        var fight = Game.WaitForView("MagicVallyFightView");
        var battle = Assert.IsType<MagicVallyBattle>(HotFixMode.Battle.GetCurrentBattle());
        // The time left counts down, so this lets part of the fight pass before the damage is
        // read.
        Game.WaitUntil(() => battle.battleLeftTime < 50, "they fight");
        Assert.NotEqual("0", fight.Widget("CurrentDamage").ReadText());
        // The time runs out over a question that has no sense any more, and the line breaks before the report is sent.
        Game.Hand.Click(fight.Widget("AwayBtn"));
        Game.WaitForView("DialogOKCancelView");
        // The dialog opened by AwayBtn is left unanswered, so the fight has to end by its clock
        // and not by the player's leaving.
        Game.WaitUntil(() => battle.battleState == MagicVallyBattle.MagicVallyBattleState.End, "the time is over");
        server.StopNow();
        Game.WaitForView("ReconnectView");
        // Nobody has clicked the question away; the end of the fight or the lost line must have
        // closed it.
        Assert.Null(Game.FindView("DialogOKCancelView"));
        Game.Meanwhile(server.StartAgainAsync);

        var result = Game.WaitForView("MagicVallyVictory");
        // A quick report was paid before the line broke; its damage is counted when time goes on.
        Game.WaitUntil(() => Game.FindView("ReconnectView") is null && result.Widget("SoulReward").ReadText().Length > 0, "the fight is paid");
        // The victory view needs more game time to count up to its final numbers; read at once,
        // they could still be on their way.
        Game.Hand.Seconds(1);
        Assert.Equal(GetBigLongNumber(Model.lastHarm), result.Widget("finialDamage").ReadText());
        Assert.Equal(GetBigLongNumber(Model.magicServerData!.totaldmg), result.Widget("dayDamage").ReadText());
        Game.Hand.Click(result.Widget("ConfirmBtn"));
        lobby = Game.WaitForView("MagicVallyView");
        // The victory view was confirmed, so the valley fight must have handed over to the normal
        // one, with MainView there again.
        Assert.Equal(BattleType.Normal, HotFixMode.Battle.currentBattleType);
        Assert.NotNull(Game.FindView("MainView"));
        // One fight costs one key, 5/5 to 4/5, and the broken line has not taken a second.
        Game.WaitUntil(() => lobby.Widget("MagicKeyNumber").ReadText() == "4/5", "a key is gone");
        Assert.Equal(GetBigLongNumber(Model.lastHarm), lobby.Widget("TotalHurtNum").ReadText());
    }

    [Fact]
    public void What_a_fight_has_reached_is_in_sight()
    {
        playing = new PlayingGame(server);
        // The fifth entry from the end puts the reached line deep into the list, where it is in
        // sight only if the view scrolls to it.
        Model.lastHarm = Model.magicDamageConfigList[^5].damgeAmount;
        HotFixMode.UI.Open<MagicSoulRewardView>(true);
        var view = Game.WaitForView("MagicSoulRewardView");
        Game.Hand.Seconds(0.5);
        // Single also fails when no line, or more than one, has its reached mark switched on.
        var line = view.Widget("Content").Children.Single(static line => line.Find("reached") is { ActiveSelf: true });
        var list = view.Widget("Scroll View").GetComponent<ScrollView>()!;
        // Positions below the top of the content are negative, and the content's own Y grows as it
        // scrolls. A line at -900 in a list scrolled by 700 gives 900 - 700 = 200, which has to
        // lie between 0 and the height of the viewport.
        Assert.InRange(-line.Transform.LocalPosition.Y - list.ContentPosition.Y, 0, list.Viewport.Height);
    }

    [Fact]
    public void Whoever_leaves_is_paid_and_a_report_that_is_refused_leads_to_the_lobby()
    {
        ulong id = Prepare();
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        // The paid round comes first, because the refused one leaves the loop before the wait for
        // a victory view that would not come.
        foreach (bool isRefused in (bool[])[false, true])
        {
            Assert.True(Game.Hand.Finish(JumpFunction.ToTarget(JumpFunction.JumpTarget.MagicVallyView, 0)));
            Game.WaitForLight();
            Game.Hand.Click(Game.WaitForView("MagicVallyView").Widget("ChallengeBtn"));
            var fight = Game.WaitForView("MagicVallyFightView");
            Game.WaitUntil(() => fight.Widget("CurrentDamage").ReadText() != "0", "they fight");
            // Clearing the code of the run on the server while the client still fights makes the
            // report that follows fail.
            if (isRefused)
                server.Change(id, static role => role.Get<ValleyRun>().Code = 0);
            Game.WaitForLight();
            // Escape asks, too.
            Game.Hand.Engine.PressBack();
            var question = Game.WaitForView("DialogOKCancelView");
            Game.Hand.Seconds(0.5);
            Game.Hand.Click(question.Widget("confrimbtn"));
            if (isRefused)
                break;
            var result = Game.WaitForView("MagicVallyVictory");
            Game.WaitUntil(() => result.Widget("SoulReward").ReadText().Length > 0, "the fight is paid");
        }
        // The key of the tip is built from the number of the result code, so the tip shows which
        // refusal arrived.
        Game.WaitForTip("Msg_RecCode_" + (int)MessageRetCode.MRC_BATTLE_MAGICKAERROR);
        Game.WaitForView("MagicVallyView");
        // Covers both rounds: the refused fight opened no victory view, and the one from the paid
        // round is gone.
        Assert.Null(Game.FindView("MagicVallyVictory"));
        Assert.Equal(BattleType.Normal, HotFixMode.Battle.currentBattleType);
    }

    /// <summary>
    /// Returns the id under which the server can change this role later. It is called before
    /// PlayingGame is created, so that the client finds the stage and the heroes when it starts.
    /// </summary>
    private ulong Prepare() => server.Prepare(static role =>
    {
        role.Get<Profile>().BestStage = role.Get<Profile>().Stage = 60;
        role.Get<Roster>().Add(102002).pos = 1;
        role.Get<Roster>().Add(103008).pos = 2;
    });
}
