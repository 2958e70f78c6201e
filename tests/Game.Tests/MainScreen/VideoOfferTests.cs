/*
 * Plays two offers of a video on the main screen against a local server. Play puts the role on the
 * server and then starts the game; the tests click through the real widgets and wait for what the
 * server answers. The egg test also breaks the line and compares gold before and after, while the
 * helper test runs once for each of three buttons.
 */
using LocalServer.MainScreen;
using LocalServer.Player;

namespace GameTests.MainScreen;

/// <summary>Both videos of the merge board, with what the server really has: an egg that lies there, and a helper whose time is up.</summary>
public sealed class VideoOfferTests : PlayedTest
{
    private const int GoldEgg = 2;
    /// <summary>
    /// A lower bound: the test asks for at least this much more, so gold that comes in meanwhile
    /// does no harm.
    /// </summary>
    private const double GoldInIt = 9200;

    [Fact]
    public void An_egg_opens_for_a_video_and_is_gone()
    {
        Play();
        var (game, main) = (playing.Game, playing.Game.FindView("MainView")!);
        game.WaitUntil(() => main.Widget("eggRoot").Find("devilEgg") is not null, "the egg lies there");
        game.Hand.Click(main.Widget("eggRoot").Find("devilEgg")!);
        // The line breaks before the server has said what it holds.
        server.StopNow();
        game.WaitForView("ReconnectView");
        game.Meanwhile(server.StartAgainAsync);
        var offer = game.WaitForView("WatchAdsView");
        // The window opens before the answer is there; Win becomes active once the content is
        // known.
        game.WaitUntil(() => offer.Widget("Win").ActiveSelf, "the server has said what it holds");
        game.Hand.Seconds(0.5);

        // Only "Leave it" gives it up.
        game.Hand.Engine.PressBack();
        game.WaitUntil(() => game.FindView("WatchAdsView") is null, "the window is closed");
        // Closing with Back must leave the egg where it was, or Find returns null here.
        game.Hand.Click(main.Widget("eggRoot").Find("devilEgg")!);
        offer = game.WaitForView("WatchAdsView");
        game.WaitUntil(() => offer.Widget("Win").ActiveSelf, "it still holds the same");
        game.Hand.Seconds(0.5);
        // Read just before the click, so that the rise belongs to this payment.
        double gold = playing.Player.GetCoinNumber(CoinEnum.Gold);
        game.Hand.Click(offer.Widget("ConfirmBtn"));
        game.WaitUntil(() => playing.Player.GetCoinNumber(CoinEnum.Gold) >= gold + GoldInIt, "it is paid");
        game.Hand.Seconds(1);
        Assert.Null(main.Widget("eggRoot").Find("devilEgg"));
        Assert.Null(game.FindView("WatchAdsView"));
    }

    [Theory]
    [InlineData("compoundBtn")]
    [InlineData("accelerateBtn")]
    [InlineData("battleAccelerate")]
    public void A_helper_without_time_offers_a_video_and_then_runs(string key)
    {
        Play();
        var (game, main) = (playing.Game, playing.Game.FindView("MainView")!);
        var model = HotFixMode.GameModel.GetModel<CompoundModel>();
        // The default arm stands for battleAccelerate, whose state is a global flag and not part
        // of the model.
        bool IsOn() => key switch
        {
            "compoundBtn" => model.compoundController.isAuto,
            "accelerateBtn" => model.compoundController.isAccelerate,
            _ => GameFramework.Kestrav.GlobalVariable.isOpenTimeScale,
        };
        var button = key == "battleAccelerate" ? HotFixMode.UI.GetUIView<MainView>()!.uiComponentList.OfType<UIControllerComponent>().Single().sceneObject.Widget(key) : main.Widget(key);
        game.Hand.Click(button);
        var offer = game.WaitForView("GetFuncTimeAdsView");
        Assert.False(IsOn());
        game.Hand.Seconds(0.5);
        game.Hand.Click(offer.Widget("ConfirmBtn"));
        game.WaitUntil(IsOn, "the helper runs");
        // A helper that starts and stops again at once would pass the wait above but not the check
        // after this pause.
        game.Hand.Seconds(1.5);
        Assert.True(IsOn());
        Assert.Null(game.FindView("GetFuncTimeAdsView"));
    }

    private void Play()
    {
        server.Prepare(static role =>
        {
            (role.Get<Profile>().Stage, role.Get<Profile>().BestStage) = (30, 30);
            role.Get<Egg>().Content = GoldEgg;
            (role.Get<Egg>().HadOne, role.Get<Egg>().Opened) = (true, 1);
            // With no time left, a click leads to the offer instead of switching the helper on.
            foreach (var helper in role.Get<FunctionTimes>().Functions.Values)
                helper.Left = 0;
        });
        playing = new PlayingGame(server);
    }
}
