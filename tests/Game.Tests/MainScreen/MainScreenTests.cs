/*
 * Plays the frame of the main screen with a simulated hand: the pages of the bottom bar, the map
 * and its houses, the folding menu, the buttons that come with progress, and the back key. Most
 * tests start a game against the test server, click or press back, let simulated time pass and
 * read the widgets. Values written straight into a model are followed by an event, so that the
 * views hear of them. The last two tests need no server: one checks how times are written, the
 * other the rhythm of the hints after defeats.
 */
using LocalServer.Player;

namespace GameTests.MainScreen;

using GameMode = GameFramework.Kestrav.GameMode;

/// <summary>The frame of the main screen: its buttons, what they tell, and how they come.</summary>
public sealed class MainScreenTests : PlayedTest
{
    [Fact]
    public void The_back_key_closes_each_page_of_the_bottom_bar()
    {
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        foreach (string button in (string[])["devil", "research", "shenqi", "store", "world"])
        {
            // The page is held by reference, so the wait below watches this very page. One press
            // must close it and do no more: an open DialogOKCancelView would mean that the key
            // also asked a question.
            var page = playing.OpenPanel(button);
            Game.Hand.Engine.PressBack();
            Game.WaitUntil(() => !page.ActiveSelf, $"the page of {button} is closed");
            Assert.Null(Game.FindView("DialogOKCancelView"));
        }

        // No page hides the list of amounts that is opened over it.
        var amounts = Game.FindView("MainView")!.Widget("middle").Find("GoodsCom(Clone)")!;
        foreach (string button in (string[])["devil", "store", "world"])
        {
            // The page stays open when the loop goes on, so each later button is pressed while the
            // page before it is still there. The list of amounts is the same widget all the time.
            playing.OpenPanel(button);
            var exit = playing.Open(amounts, "GoldBar", "CurrencyShowView").Widget("exitbtn");
            Game.Hand.Seconds(0.5);
            Game.Hand.Click(exit);
            Game.Hand.Seconds(0.5);
        }
    }

    [Fact]
    public void The_players_own_stage_stands_there_from_the_first_moment()
    {
        server.Prepare(static role => role.Get<Profile>().BestStage = role.Get<Profile>().Stage = 54);
        playing = new PlayingGame(server);
        // Nobody awaits the logout here. The wait for the login view lets the game run until it
        // has happened.
        HotFixMode.GameModel.GetModel<AccountModel>().LoginOutAccount().Forget();
        Game.WaitForView("LoginView");
        HotFixMode.GameModel.GetModel<AccountModel>().LoginAccount("Nan", "secret");
        // The text is read as soon as the view is found, with no extra time given. A label that
        // starts with another stage and is corrected later would fail here.
        Assert.Equal("STAGE 54", Game.WaitForView("MainView").Widget("CurrentStageNumber").ReadText());
    }

    [Fact]
    public void The_menu_lies_over_the_open_page()
    {
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        var main = Game.FindView("MainView")!;
        playing.OpenPanel("store");
        Game.Hand.Click(main.Widget("skrinkClick"));
        // Opening the settings is itself the check: with the page above the menu, the click on the
        // button wouldn't lead to MainSetView.
        playing.Open(main, "setting", "MainSetView");
    }

    [Fact]
    public void The_map_calls_to_its_houses_and_waits_until_the_player_is_back()
    {
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        // The mark is set before the map exists, so the map has to ask for it when it opens, not
        // just hear of changes.
        HotFixMode.UI.RedPoint.SetInvoke(RedPointConst.Arena, 1);
        var map = playing.OpenPanel("world");
        Assert.True(map.Widget("redArena").ActiveSelf);
        foreach (var (house, lobby) in ((string, string)[])[("1", "MagicVallyView"), ("2", "ChaosCastleView")])
        {
            // Each house must lead to its own lobby, house 1 to MagicVallyView and house 2 to
            // ChaosCastleView. Leaving has to bring back both the map and its music.
            playing.Open(map.Widget("build", house), "icon", lobby);
            Leave();
            Assert.Equal((true, SharedMusic.Map), (map.ActiveInHierarchy, Music()));
        }

        // A task's way to the same place closes the map.
        Game.Hand.Finish(JumpFunction.ToTarget(JumpFunction.JumpTarget.MagicVallyView, 0));
        Leave();
        Assert.Equal((false, SharedMusic.MainScreen), (map.ActiveInHierarchy, Music()));

        // The first half second lets the lobby finish opening before the key is pressed, the
        // second lets it close before anything is checked.
        void Leave()
        {
            Game.Hand.Seconds(0.5);
            Game.Hand.Engine.PressBack();
            Game.Hand.Seconds(0.5);
        }

        static string? Music() => GameMode.Instance!.Owner.Find("AudioSourcePlayer")!.GetComponent<AudioSource>()!.Clip?.Name;
    }

    [Fact]
    public void A_house_opens_also_when_the_player_leaves_the_map_at_once()
    {
        server.Prepare(static role => role.Get<Profile>().BestStage = role.Get<Profile>().Stage = 60);
        playing = new PlayingGame(server);
        playing.Player.clientDataDic[GameFunction.World] = 2;
        // The house is held while the map closes and opens again. The last check reads this same
        // object, so it counts on the map keeping its widgets.
        var valley = playing.OpenPanel("world").Widget("build", "1");
        // The back key follows the click without a wait, so the player is gone before the opening
        // of the house has run its course. The second visit must find it open all the same.
        Game.Hand.Click(valley.Widget("grayicon"));
        Game.Hand.Engine.PressBack();
        Game.Hand.Seconds(1);
        playing.OpenPanel("world");
        Assert.True(valley.Widget("icon").ActiveSelf);
    }

    [Fact]
    public void Buttons_come_with_their_functions_and_say_when_they_are_not_open()
    {
        playing = new PlayingGame(server);
        var (game, hand) = (playing.Game, playing.Game.Hand);
        var main = game.FindView("MainView")!;
        // The order matters: the first five are expected at stage 28, while chongsheng, the last,
        // must still be missing then.
        string[] late = ["chat", "zhengli", "accelerateBtn", "compoundBtn", "task", "chongsheng"];
        Assert.All(late, key => Assert.False(main.Widget(key).ActiveSelf));
        Assert.True(main.Widget("store", "lock").ActiveSelf);
        hand.Click(main.Widget("store"));
        Assert.Equal("Opens at stage 27", game.WaitForView("AutoTipView").ReadText());

        HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel = 28;
        // The line above changes just the number in the model. This event tells the views to look
        // at it again; stage 28 is past the 27 that the store asks for.
        HotFixMode.GameModel.GetModel<PlayerModel>().SendViewEvent(UINotifyEventArg.UINotifyEvent.UpdateLevel);
        hand.Seconds(8);
        // A button counts when it is active and has grown to nearly its full size, hence the eight
        // seconds before. Filtering keeps the order of the list, so the two sequences can be
        // compared directly.
        Assert.Equal(late[..5], late.Where(key => main.Widget(key).ActiveSelf && main.Widget(key).Transform.LocalScale.X > 0.99f));
        Assert.False(main.Widget("store", "lock").ActiveSelf);
        // What beckons from a button of the bottom bar lies above the bar.
        var glow = main.Widget("store").Find("UI_ditujiesuo")!.GetComponentInChildren<ParticleEffect>()!;
        Assert.True(glow.SortingOrder > main.Widget("Bottom").GetComponent<Canvas>()!.SortingOrder);
        // Three helpers of the board are open, so the chat stands left of them.
        Assert.Equal(-94, main.Widget("chat").Transform.AnchoredPosition.X);
        hand.Click(main.Widget("chat"));
        game.WaitForView("ChatView");
    }

    [Fact]
    public void A_touch_beside_the_menu_folds_it()
    {
        playing = new PlayingGame(server);
        var main = playing.Game.FindView("MainView")!;
        Assert.False(main.Widget("bg").ActiveSelf);
        playing.Game.Hand.Click(main.Widget("skrinkClick"));
        Assert.True(main.Widget("bg").ActiveSelf);
        playing.Game.Hand.Click(main.Widget("shrinkmask"));
        Assert.False(main.Widget("bg").ActiveSelf);

        // So does the back key, which also closes a window that has no button for it.
        playing.Game.Hand.Click(main.Widget("skrinkClick"));
        GoBack();
        Assert.False(main.Widget("bg").ActiveSelf);
        HotFixMode.UI.Open<FirstPayView>();
        playing.Game.WaitForView("FirstPayView");
        playing.Game.Hand.Seconds(2);
        GoBack();
        Assert.Null(playing.Game.FindView("FirstPayView"));
        Assert.Null(playing.Game.FindView("DialogOKCancelView"));

        void GoBack()
        {
            playing.Game.Hand.Engine.PressBack();
            playing.Game.Hand.Seconds(0.5);
        }
    }

    /// <summary>
    /// Below two hours minutes and seconds are shown: 125 is 2 * 60 + 5, and 5939 is 98 * 60 + 59.
    /// Above that one unit is left and the rest is dropped: 90,000 seconds are 25 hours but read "1
    /// d", and 6,000,000 are about 69 days but read "2 months".
    /// </summary>
    [Theory]
    [InlineData(125, "2:05")]
    [InlineData(5939, "98:59")]
    [InlineData(7200, "2 h")]
    [InlineData(90_000, "1 d")]
    [InlineData(6_000_000, "2 months")]
    public void Times_are_written_as_short_as_they_can_be(long seconds, string text)
    {
        using var game = new OpenGame();
        var widget = new SceneObject("time", game.Hand.Root).AddComponent<Text>();
        MainView.TimeShow(seconds, widget);
        Assert.Equal(text, widget.Value);
    }

    [Fact]
    public void Hints_come_at_the_second_defeat_and_once_more_after_five()
    {
        var hints = new FailureHints();
        // Each number of the range asks IsDue once, so the result lists which calls were due: the
        // 2nd and the 7th, then none up to the 20th. After Reset the count starts anew, and six
        // calls end just before the 7th.
        Assert.Equal([2, 7], Enumerable.Range(1, 20).Where(_ => hints.IsDue()));
        hints.Reset();
        Assert.Equal([2], Enumerable.Range(1, 6).Where(_ => hints.IsDue()));
    }
}
