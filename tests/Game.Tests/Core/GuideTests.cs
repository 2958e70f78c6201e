/*
 * Plays guides in a running game, where they are started by triggers and seen in GuideView.
 * Several tests close the guide that a new role meets, load chosen guide numbers with
 * LoadLeftGuides, set the best level and send a trigger, then ask whether a guide began and which.
 * StartGame switches guides on by setting CloseGuide to false; tests that also need every function
 * unlocked build their PlayingGame themselves. Guides and Step read the model anew at each use, so
 * they follow the game as it moves on.
 */
namespace GameTests.Core;

/// <summary>Guides as a new player meets them.</summary>
public sealed class GuideTests : PlayedTest
{
    private const int FirstGuide = 1;

    private static GuideModel Guides => HotFixMode.GameModel.GetModel<GuideModel>();

    /// <summary>
    /// Null while no guide runs, so a test that writes to the step must first wait for GuideView.
    /// </summary>
    private static GuideStepConfig? Step => Guides.guideManager.currentGuide?.currentGuideStep;

    [Fact]
    public void A_new_player_is_led_through_the_first_summons()
    {
        StartGame();
        var game = playing.Game;
        var main = game.WaitForView("MainView");
        var view = game.WaitForView("GuideView");
        Assert.False(Guides.CheckGuideStepFinished(2));
        game.Hand.Click(view.Widget("GuideMask"));
        game.Hand.Seconds(1);
        Assert.True(Guides.CheckGuideStepFinished(2));
        // This step wants the whistle, which answers through the cover.
        Assert.Throws<InvalidOperationException>(() => game.Hand.Click(main.Widget("information")));
        // A click on the cover leaves the guide at step 2; it takes the click on "compound" to
        // bring step 3.
        game.Hand.Click(view.Widget("GuideMask"));
        Assert.Equal(2, Step?.ID);
        game.Hand.Click(main.Widget("compound"));
        Assert.Equal(3, Step?.ID);
        game.WaitUntil(static () => HotFixMode.GameModel.GetModel<CompoundModel>().heroes.Count == 1, "somebody has come");
    }

    [Fact]
    public void A_guide_that_ended_on_a_broken_line_is_told_when_the_line_is_back()
    {
        StartGame();
        playing.Game.WaitForView("GuideView");
        Guides.RemoveGuide(FirstGuide);
        // The login answer still names the guide that has just been removed here, so the client
        // has to tell the server of its end again.
        Guides.OnReconnected(new RoleLoginAck { gids = [FirstGuide] });
        WaitUntilServerKnows();
    }

    [Fact]
    public void Nobody_is_held_by_a_step_that_cannot_be_done()
    {
        StartGame();
        var game = playing.Game;
        game.WaitForView("GuideView");
        HotFixMode.UI.RemoveUI<GuideView>(isDestroy: false);
        var steps = Guides.guideConfigList.Single(static guide => guide.ID == FirstGuide).guideStepList;
        // Both steps now wait for a click that this test never makes, and the first also points at
        // an area "gone" in a view that is not open. The steps come from the config list itself,
        // so they must be changed before the trigger starts the guide again.
        steps[0].stepFinishedEvent = steps[1].stepFinishedEvent = GuideStepConst.CLICK_CALL_BTN;
        steps[0].highLightArea = "gone";
        steps[0].UI = "TaskView";
        GuideManager.SendTirggerEvent(GuideTriggerConst.AFTER_CREATE_ROLE);
        var view = game.WaitForView("GuideView");
        game.Hand.Seconds(5);
        // After five seconds a click on the cover is enough to pass the first step, though its own
        // event never came.
        game.Hand.Click(view.Widget("GuideMask"));
        Assert.Same(steps[1], Step);
        // Skip must be hidden when the step begins and appear after a wait, so the order of this
        // check and the next one matters.
        Assert.False(view.Widget("Skip").ActiveSelf);
        game.WaitUntil(() => view.Widget("Skip").ActiveSelf, "the player may leave the guide");
        game.Hand.Click(view.Widget("Skip"));
        Assert.Null(game.FindView("GuideView"));
        // Leaving by Skip also takes the guide off the list of those left, so it can't start again
        // from there.
        Assert.DoesNotContain(Guides.leftGuideList, static guide => guide.id == FirstGuide);
    }

    [Fact]
    public void A_guide_waits_for_its_key_its_stage_and_the_one_before_it()
    {
        StartGame();
        var game = playing.Game;
        game.WaitForView("GuideView");
        // A guide that was closed with its role comes again for the next, and none is left over.
        HotFixMode.GameModel.GetModel<AccountModel>().SendRoleLogout();
        game.WaitForView("LoginView");
        game.Hand.Seconds(2);
        Assert.Empty(Guides.leftGuideList);
        playing.LogIn("Carl");
        game.WaitForView("GuideView");
        // Closing the view ends the running guide too, as the next check shows; without this a
        // later "playing" could mean the old guide.
        HotFixMode.UI.RemoveUI<GuideView>(isDestroy: false);
        Assert.False(GuideManager.CheckGuidePlaying());

        var battle = HotFixMode.GameModel.GetModel<BattleModel>();
        GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_WORLD_MAP);
        battle.currentBestLevel = 50;
        GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_WORLD_MAP);
        Assert.False(GuideManager.CheckGuidePlaying());
        // This list is what differs from the failed try at level 50 above. With 8, 9 and 9999
        // left, the trigger does nothing at level 49 and starts guide 9 at level 50, even though 8
        // is still in the list.
        Guides.LoadLeftGuides([8, 9, 9999]);
        battle.currentBestLevel = 49;
        GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_WORLD_MAP);
        Assert.False(GuideManager.CheckGuidePlaying());
        battle.currentBestLevel = 50;
        GuideManager.SendTirggerEvent(GuideTriggerConst.OPEN_WORLD_MAP);
        Assert.Equal(9, Guides.guideManager.currentGuide?.id);
    }

    [Fact]
    public void Who_was_given_the_first_devil_is_taught_to_feed_it_all_the_same()
    {
        StartGame();
        playing.Game.WaitForView("GuideView");
        HotFixMode.UI.RemoveUI<GuideView>(isDestroy: false);
        Guides.LoadLeftGuides([5, 6, 7]);
        // Guide 5 is first in the list, but this trigger passes it over and starts 6.
        GuideManager.SendTirggerEvent(GuideTriggerConst.CLOSE_REWARD_POP1);
        Assert.Equal(6, Guides.guideManager.currentGuide?.id);
    }

    [Fact]
    public void What_can_be_explained_later_waits_while_a_window_covers_it()
    {
        playing = new PlayingGame(server, change: static settings => (settings.CloseGuide, settings.UnlockAllFunctions) = (false, true));
        playing.Game.WaitForView("GuideView");
        HotFixMode.UI.RemoveUI<GuideView>(isDestroy: false);
        Guides.LoadLeftGuides([14]);
        HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel = 8;
        HotFixMode.UI.Open<TaskView>();
        playing.Game.WaitForView("TaskView");
        // The same trigger is sent before and after TaskView is removed, so the window alone
        // accounts for the different results. The refused try doesn't use guide 14 up.
        GuideManager.SendTirggerEvent(GuideTriggerConst.GUIDE_TRIGGER);
        Assert.False(GuideManager.CheckGuidePlaying());
        HotFixMode.UI.RemoveUI<TaskView>(isDestroy: true);
        GuideManager.SendTirggerEvent(GuideTriggerConst.GUIDE_TRIGGER);
        Assert.True(GuideManager.CheckGuidePlaying());
    }

    [Fact]
    public void Whoever_was_quicker_than_the_lesson_keeps_what_he_has_turned_on()
    {
        playing = new PlayingGame(server, change: static settings => (settings.CloseGuide, settings.UnlockAllFunctions) = (false, true));
        playing.Game.WaitForView("GuideView");
        HotFixMode.UI.RemoveUI<GuideView>(isDestroy: false);
        Guides.LoadLeftGuides([15]);
        HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel = 12;
        // The switch is on before the lesson starts. If the click below merely toggled it, it
        // would end up off.
        GlobalVariable.isAutoSkill = true;
        GuideManager.SendTirggerEvent(GuideTriggerConst.GUIDE_TRIGGER);
        playing.Game.WaitForView("GuideView");
        playing.Game.Hand.Seconds(1);

        // The click goes to whatever the step points at, which needs a running guide and a target
        // that is found; either one missing fails the test here.
        playing.Game.Hand.Click(GuideTarget.Find(Step!)!);
        Assert.False(GuideManager.CheckGuidePlaying());
        Assert.True(GlobalVariable.isAutoSkill);
    }

    [Fact]
    public void A_finger_shows_how_to_merge_as_soon_as_there_are_devils()
    {
        StartGame();
        var game = playing.Game;
        var main = game.WaitForView("MainView");
        var view = game.WaitForView("GuideView");
        var board = main.AddPanel("allHero", 800, 800, 0, 0);
        // Puts a board of known size in place of the game's own, so that the finger's path can be
        // worked out from the positions below.
        main.GetComponent<ReferenceCollector>()!.dict["allHero"] = board;
        Step!.stepFinishedEvent = GuideStepConst.COMPOUND_DEVIL;
        // Devil 70 gets heroid 2, and its panel bears its guid as name. Panels 71 and 70 make no
        // pair, so the finger stays hidden until 72 joins 71.
        HotFixMode.GameModel.GetModel<CompoundModel>().heroes[70] = new HeroItem { guid = 70, heroid = 2 };
        board.AddPanel("71", 100, 100, -300, 0);
        board.AddPanel("70", 100, 100, 0, -300);
        game.Hand.Seconds(1.1);
        var finger = view.Widget("ThumbImage");
        Assert.False(finger.ActiveSelf);

        var second = board.AddPanel("72", 100, 100, 200, 100);
        game.Hand.Seconds(1.1);
        Assert.True(finger.ActiveSelf);
        float start = finger.Transform.LocalPosition.X;
        game.Hand.Seconds(2);
        // From 71 at x = -300 to 72 at x = 200 is 500, so a finger on its way between them has
        // gone 300 to 500 to the right after two seconds.
        Assert.InRange(finger.Transform.LocalPosition.X - start, 300, 500);
        second.DestroyNow();
        game.Hand.Seconds(1.1);
        Assert.False(finger.ActiveSelf);

        // The strongest one goes to fight.
        Step!.stepFinishedEvent = GuideStepConst.BATTLE_POS1;
        game.Hand.Seconds(1.1);
        // Devil 70 stands at x = 0, which is 300 to the right of 71 at -300, where the finger had
        // started.
        Assert.Equal(300, finger.Transform.LocalPosition.X - start, 1f);
    }

    /// <summary>
    /// Asks the server again and again until the role's finished guides contain the first one.
    /// Change serves just to look: the callback alters nothing in the role and carries the answer
    /// out through isKnown.
    /// </summary>
    private void WaitUntilServerKnows()
    {
        bool isKnown = false;
        playing.Game.WaitUntil(
            () =>
            {
                server.Change(playing.Player.roleId, role => isKnown = role.Get<LocalServer.Player.Guides>().Finished.Contains(FirstGuide));
                return isKnown;
            },
            "the server knows that the guide is finished");
    }

    /// <summary>Logs a new role in, who meets the first guide.</summary>
    private void StartGame() => playing = new PlayingGame(server, change: static settings => settings.CloseGuide = false);
}
