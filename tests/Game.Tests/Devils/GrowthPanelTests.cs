/*
 * Clicks through the devil panel and a devil's window in a game connected to a test server, and
 * compares the texts on the widgets with the game's own model. InitializeAsync first puts a fixed
 * roster on the server. A test may then change the role or its guides, has to start the game by
 * setting playing, and only after that opens the panel and reads Devils. The server answers later
 * than the click, so the tests wait for a state before they go on.
 */
using GameFramework.Kestrav;
using LocalServer.Devils;
using LocalServer.Player;
using EXTool = HotFix.Kestrav.EXTool;

namespace GameTests.Devils;

/// <summary>The panel in which devils are raised and the window of one of them, on a server that has the last word.</summary>
public sealed class GrowthPanelTests : PlayedTest
{
    private const int Guardian = 101001;
    private const int Prince = 103005;

    private ulong roleId;

    /// <summary>
    /// Fetched from the game model at each use and not kept in a field; the tests touch it only
    /// once playing has been set.
    /// </summary>
    private static DevilModel Devils => HotFixMode.GameModel.GetModel<DevilModel>();

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        roleId = server.Prepare(static role =>
        {
            var roster = role.Get<Roster>();
            // Positions 2 and 3 are opened and 4 is not, which the first test needs for both its
            // refusal and its success.
            roster.Positions.UnionWith([2, 3]);
            // The order of this array numbers the devils: Guardian comes second and is found later
            // by GetDevil(2), Prince comes fifth and is GetDevil(5). Another devil put in between
            // would shift the tests to the wrong one.
            foreach (int hero in new[] { 102001, Guardian, 100003, 101002, Prince })
                roster.Add(hero).goldlv = 9;
            (roster.Units[0].pos, roster.Units[1].pos) = (2, 1);
            (roster.Units[1].goldlv, roster.Units[1].soullv) = (58, 6);
            Money.Earn(role, EItemType.EIT_MONEY_GOLD, 1e6);
            role.Get<Profile>().BestStage = 64;
        });
    }

    [Fact]
    public void Devils_rise_to_their_limit_and_take_a_position()
    {
        // Changed before the game exists, so the panel opens with level 148 already in its first
        // row.
        server.Change(roleId, static role =>
        {
            role.Get<Roster>().Units[1].goldlv = 148;
            Money.Earn(role, EItemType.EIT_MONEY_GOLD, 1e8);
        });
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        var hand = playing.Game.Hand;
        var (panel, list) = OpenPanel();
        Assert.Equal(["Stovebelly", "Toastling", "Prince Bling", "Mossbottom"], Enumerable.Range(0, 4).Select(i => list.GetCell(i)!.Widget("ItemName").ReadText()));

        // Two levels are left: the third quick press is too late, and the large buttons promise no more than there is.
        var row = list.GetCell(0)!;
        hand.Click(row.Widget("UpgradButton"));
        playing.Game.WaitUntil(() => Devils.devilList[1].goldLv == 149, "the first level is there");
        Press(row, 4);
        // Level 149 of 150 was awaited above, so the offer has to shrink to 150 - 149 = 1.
        Assert.Equal("Level +1", row.Widget("UpgradButton2").Widget("UpgradButtonText").ReadText());
        hand.Click(row.Widget("UpgradButton2"));
        playing.Game.WaitUntil(() => row.Widget("SkillLevelMaxNumber").ReadText() == "150/150", "the row is full");
        Assert.True(row.Widget("UpgradButton").Widget("UpgradButtonLock").ActiveSelf);
        // A click on the locked button must still be answered, with a tip instead of a level.
        hand.Click(row.Widget("UpgradButton"));
        playing.Game.WaitForTip("Devil_Growth_LevelLimit");
        hand.Seconds(3);
        Assert.False(row.Widget("childBtn").ActiveSelf);

        Assert.False(row.Widget("battlebtn").ActiveSelf);
        hand.Click(list.GetCell(2)!.Widget("battlebtn"));
        hand.Click(panel.Widget("4").Widget("notunlockbtn"));
        playing.Game.WaitForTip("Devil_Growth_Tip5");
        // Raised by hand while the choice of a position is open. The choice has to outlive this
        // event, for the next click needs its button on position 3.
        HotFixMode.Event.Trigger(this, new BattleEventArg { notifyEvnet = BattleEventArg.BattleNotifyEvent.LevelLoadCompleted });
        hand.Click(panel.Widget("3").Widget("replacebtn"));
        playing.Game.WaitUntil(() => !panel.Widget("battleView").ActiveSelf, "he stands there");
        Assert.Equal((3, "Position 3"), (Devils.GetDevil(5)!.pos, list.GetCell(2)!.Widget("ItemPosText").ReadText()));

        void Press(SceneObject cell, double seconds)
        {
            hand.Press(cell.Widget("UpgradButton"));
            hand.Seconds(seconds);
            hand.Release();
        }
    }

    [Fact]
    public void The_guide_of_the_first_devil_ends_with_a_full_mouth()
    {
        LeaveGuide(6);
        PlayGuided();
        // No reward window is closed in this test, so the trigger is sent by hand before the guide
        // is awaited.
        GuideManager.SendTirggerEvent(GuideTriggerConst.CLOSE_REWARD_POP1);
        playing.Game.WaitForView("GuideView");
        var (_, list) = OpenPanel();
        playing.Game.Hand.Click(list.GetCell(0)!.Widget("UpgradButton"));
        playing.Game.WaitUntil(static () => Devils.GetDevil(2)!.goldLv == 59, "he has eaten");
        Assert.Null(playing.Game.FindView("GuideView"));
    }

    [Fact]
    public void The_guide_to_awakening_leads_into_the_window_of_a_devil()
    {
        LeaveGuide(17);
        PlayGuided();
        var (_, list) = OpenPanel();
        playing.Game.WaitForView("GuideView");
        playing.Game.Hand.Seconds(0.5);
        playing.Game.Hand.Click(list.GetCell(0)!);
        playing.Game.WaitForView("DevilDetailBaseView");
        playing.Game.Hand.Seconds(1);
        // The click goes to the guide's own target area, not to a button of the window below, and
        // has to end the guide.
        playing.Game.Hand.Click(playing.Game.FindView("GuideView")!.Widget("TargetClickArea"));
        playing.Game.WaitUntil(() => playing.Game.FindView("GuideView") is null, "the guide is over");
    }

    [Fact]
    public void A_devil_shows_what_he_can_and_what_can_be_made_of_him()
    {
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        var hand = playing.Game.Hand;
        var (_, list) = OpenPanel();
        hand.Click(list.GetCell(0)!);
        var window = playing.Game.WaitForView("DevilDetailBaseView");
        hand.Seconds(0.5);
        // The expected text is formatted from the model's own value, so this checks the display
        // and not the size of the number.
        Assert.Equal("Power " + EXTool.GetBigLongNumber(Devils.GetDevil(2)!.fightvalue), window.Widget("devilinfo").Widget("attribute").GetChild(4).Widget("value").ReadText());
        Assert.Equal("A Warm Welcome 0/2", window.Widget("0").Widget("skillattr").Widget("skillname").ReadText());
        Assert.Equal("50", window.Widget("recyclesoul").Widget("currercynum").ReadText());
        Assert.Equal((true, false), (window.Widget("awake").ActiveSelf, window.Widget("inherit").ActiveSelf));

        hand.Click(window.Widget("devilinfo").Widget("lock"));
        playing.Game.WaitUntil(static () => Devils.GetDevil(2)!.item.islock == 1, "he is locked");

        hand.Click(window.Widget("commonpassivebtn"));
        hand.Frames(2);
        var passives = window.Widget("1").Widget("Scroll View").GetComponent<UICircularScrollView>()!;
        // The fixture gave him gold level 58: 50 is reached and stands there as a plain title, 80
        // is not and shows its condition.
        Assert.Equal(["Gold level 50", "Opens at gold level 80"], new[] { 2, 3 }.Select(i => passives.GetCell(i)!.Widget("title").ReadText()));

        // Sent through the model while page 1 was the last one opened. Afterwards his soul level
        // of 6 must be 0 and page 0 active.
        Devils.SendDevilRecycleSoul(2);
        playing.Game.WaitUntil(() => window.Widget("recyclesoul").Widget("ash").ActiveSelf, "the souls are back");
        Assert.Equal((0, true), (Devils.GetDevil(2)!.soulLv, window.Widget("0").ActiveSelf));
    }

    /// <summary>
    /// Adds guides 1 to 99 to the finished ones except the given one, so that no other of them gets
    /// in the way. Call it before PlayGuided, as the game starts there with what the server holds
    /// by then.
    /// </summary>
    private void LeaveGuide(uint guide) =>
        server.Change(roleId, role => role.Get<Guides>().Finished.UnionWith(Enumerable.Range(1, 99).Select(static id => (uint)id).Where(id => id != guide)));

    private void PlayGuided() =>
        playing = new PlayingGame(server, change: static settings => (settings.UnlockAllFunctions, settings.CloseGuide) = (true, false));

    private (SceneObject Panel, UICircularScrollView List) OpenPanel()
    {
        var panel = playing.OpenPanel("devil");
        return (panel, panel.Widget("Scroll View").GetComponent<UICircularScrollView>()!);
    }
}
