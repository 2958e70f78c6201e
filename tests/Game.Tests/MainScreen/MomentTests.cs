/*
 * Checks the shows on the main screen: the banner of a victory, the warning before a boss, the
 * word about rebirth and the show of a new life. Begin prepares a role with one very strong devil
 * and starts the game. The tests then wait for a widget to appear, since fights and shows run on
 * simulated time. What a show displays is read while it is still running.
 */
using LocalServer.Devils;
using LocalServer.Player;

namespace GameTests.MainScreen;

/// <summary>The shows of the moments that earn one: a victory, a beaten boss, a new life.</summary>
public sealed class MomentTests : PlayedTest
{
    /// <summary>
    /// Gold level of the lone devil, high enough that the victory tests can simply wait for him to
    /// win.
    /// </summary>
    private const int Strong = 300;

    /// <summary>
    /// The count depends on more than the stage: at 13 there are three footprints with a best stage
    /// of 13, but five with 55. The boss stage 20 has its own banner, where 0 means that no
    /// footprints are looked for.
    /// </summary>
    [Theory]
    [InlineData(13, 13, "Pass", 3)]
    [InlineData(13, 55, "Pass", 5)]
    [InlineData(17, 99, "Pass", 10)]
    [InlineData(20, 20, "PassBoss", 0)]
    public void A_victory_leaves_footprints_on_all_that_it_counts_for(int stage, int best, string show, int footprints)
    {
        Begin(stage, best);
        var banner = Game.WaitForView("MainView").Widget(show);
        Game.WaitUntil(() => banner.ActiveSelf, "the victory is shown");
        Game.Hand.Seconds(1);
        if (footprints > 0)
            Assert.Equal(footprints, banner.Widget("way").Find("tiles")!.Children.Count(static tile => tile.Find("done")!.ActiveSelf));
        Game.WaitUntil(() => !banner.ActiveSelf, "it is over");
    }

    [Theory]
    [InlineData(20, "King Broccoli")]
    [InlineData(49, null)]
    public void A_boss_sends_his_portrait_ahead(int stage, string? name)
    {
        Begin(stage, stage);
        HotFixMode.GameModel.GetModel<BattleModel>().SendViewEvent(UINotifyEventArg.UINotifyEvent.UpdateLevel);
        var warning = HotFixMode.UI.GetUIView<MainView>()!.uiComponentList.OfType<UIBoss>().Single().sceneObject;
        // Without a boss there is nothing to wait for, so the test lets 1.2 seconds pass and then
        // checks that no warning came.
        if (name is null)
            Game.Hand.Seconds(1.2);
        else
            Game.WaitUntil(() => warning.Widget("Win").ActiveSelf, "the player is warned");
        Assert.Equal(name, warning.Widget("Win").ActiveSelf ? warning.Widget("name").ReadText() : null);
    }

    [Fact]
    public void A_word_about_rebirth_goes_with_the_first_touch()
    {
        Begin(41, 41);
        var main = Game.WaitForView("MainView");
        var word = main.Widget("chongsheng").Widget("tip");
        Game.WaitUntil(() => word.ActiveSelf, "the word is shown");
        Game.Hand.Click(main.Widget("compound"));
        Game.Hand.Frames(2);
        // The word goes, but UI_dianji on the same button stays lit. The touch was on another
        // button, so any first touch will do, not just one on the rebirth button.
        Assert.Equal((false, true), (word.ActiveSelf, main.Widget("chongsheng").Widget("UI_dianji").ActiveSelf));
    }

    [Fact]
    public void A_new_life_pays_its_souls_before_a_touch_ends_the_show()
    {
        Begin(60, 60);
        var window = playing.Open(Game.WaitForView("MainView").Widget("chongsheng"), "ChongShengImage", "RebornView");
        // Read before the request is sent, to compare it with what the show pays out.
        string promised = window.Widget("FinalSoulNum").ReadText();
        HotFixMode.GameModel.GetModel<RebornModel>().SendHeroRebon(0);
        var show = Game.WaitForView("RebornShowView");
        // The times belong together: after 1.65 seconds the full sum must stand there, while an
        // attempt to leave is still refused. Another 0.2 seconds later a touch must end the show.
        // A change to the show's timing has to keep this order.
        Game.Hand.Seconds(1.65);
        Assert.Equal("+" + promised, show.Widget("souls").ReadText());
        HotFixMode.UI.LeaveTopView();
        Assert.NotNull(Game.FindView("RebornShowView"));
        Game.Hand.Seconds(0.2);
        Game.Hand.Click(show.Widget("closeMask"));
        Game.WaitUntil(() => Game.FindView("RebornShowView") is null, "a touch ends it");
    }

    private void Begin(int stage, int best)
    {
        server.Prepare(role =>
        {
            var profile = role.Get<Profile>();
            (profile.Stage, profile.BestStage, profile.Rebirths) = (stage, best, 1);
            var devil = role.Get<Roster>().Add(101001);
            (devil.pos, devil.goldlv) = (1, Strong);
        });
        playing = new PlayingGame(server);
    }
}
