/*
 * Drives a running client against the test server and watches the popups and quiet screens that
 * open without being asked for. Each test first builds a PlayingGame into the inherited playing
 * and then reaches the same client through the static HotFixMode, so the game has to exist before
 * the first push. Frames pass only as the hand or a wait lets them, while the server's clock is
 * moved apart from them. Views are pushed without awaiting, and WaitForView or WaitUntil brings
 * the test back in step with them.
 */
using HotFix.Kestrav.Battle;

namespace GameTests.Player;

/// <summary>Popups that come by themselves: how strength changes, and what was earned while the player was away.</summary>
public sealed class NewsOfStrengthAndTimeTests : PlayedTest
{
    [Fact]
    public void Strength_counts_up_in_a_second_and_the_number_goes_after_two()
    {
        playing = new PlayingGame(server);
        HotFixMode.UI.Push<FightValChangeView>(UILayer.Middle, allowMulti: false, -250f).Forget();
        var popup = playing.Game.WaitForView("FightValChangeView");
        // 1.1 seconds lie just behind the one second of counting, so the label holds its final
        // number. One more second makes 2.1, past the two after which the view is gone.
        playing.Game.Hand.Seconds(1.1);
        Assert.Equal("-250", popup.Widget("reduceval").ReadText());
        playing.Game.Hand.Seconds(1);
        Assert.Null(playing.Game.FindView("FightValChangeView"));

        // Loaded now, it opens at once, and the first of these frames counts already.
        HotFixMode.UI.Push<FightValChangeView>(UILayer.Middle, allowMulti: false, 6400f).Forget();
        // The handle found at the first showing is read again here, so it has to stay good when
        // the view is closed and pushed anew.
        playing.Game.Hand.Seconds(0.5);
        // Half of the one-second count to 6400 is 3200, and the range leaves 200 either way for
        // the frames.
        Assert.InRange(int.Parse(popup.Widget("addval").ReadText()), 3000, 3400);
        playing.Game.Hand.Seconds(0.6);
        Assert.Equal("+6400", popup.Widget("addval").ReadText());
    }

    [Fact]
    public void The_first_touch_hurries_the_news_of_time_away_and_the_next_one_ends_it()
    {
        playing = new PlayingGame(server);
        var hand = playing.Game.Hand;
        // 179 seconds, one short of three minutes, are too little to be told, so nothing may open
        // in the next five frames.
        playing.Player.offlineNtf = new Msg_OfflineRewardNtf { gold = 1200, time = 179 };
        playing.Player.ShowOfflineReward();
        hand.Frames(5);
        Assert.Null(playing.Game.FindView("OfflineView"));

        // 7199 seconds are one short of two hours. The text cuts down to whole hours and says 1 h,
        // where rounding would say 2 h.
        playing.Player.offlineNtf.time = 7199;
        playing.Player.ShowOfflineReward();
        var news = playing.Game.WaitForView("OfflineView");
        Assert.Equal("You were away for 1 h", news.Widget("time", "offlineTime").ReadText());
        hand.Press(news);
        hand.Release();
        // No seconds are let pass since the touch, so the gold stands at X 0 because the touch
        // ended its movement early. The view itself must survive this touch, as the next one is
        // made on it.
        Assert.Equal(0, news.Widget("gold").Transform.LocalPosition.X);
        hand.Seconds(2);
        hand.Press(news);
        hand.Release();
        Assert.Null(playing.Game.FindView("OfflineView"));
    }

    [Fact]
    public void The_game_dozes_off_when_nobody_plays_and_two_quick_touches_wake_it()
    {
        playing = new PlayingGame(server);
        var (game, hand) = (playing.Game, playing.Game.Hand);
        playing.Player.defaultParam[GameParameter.ShortIdleTime] = 20;
        HotFixMode.OfflineMask.SetCurrentOfflineMaskSelect(1);
        hand.Seconds(15);
        // The touch starts the idle time afresh. After the next 15 seconds 30 have passed in all
        // but only 15 since the touch, which is below the limit of 20; the 6 after that make 21
        // and pass it.
        hand.Click(game.FindView("MainView")!.Widget("compound"));
        hand.Seconds(15);
        Assert.Null(game.FindView("OfflineMaskView"));
        hand.Seconds(6);
        var nap = game.WaitForView("OfflineMaskView");
        hand.Seconds(1);
        Assert.False(HotFixMode.Network.IsConnected);
        // Fetched during the nap and read again after it, so the same group shows both states:
        // hidden at 15 frames a second, then visible at 30.
        var behind = game.FindView("MainView")!.GetComponent<CanvasGroup>()!;
        Assert.Equal((0, 15), (behind.Alpha, hand.Engine.TargetFrameRate));

        // Only the server's clock jumps, and no frames pass in the client. These ten minutes are
        // what the news of time away reports at the end.
        server.Clock.Now += TimeSpan.FromMinutes(10);
        hand.Click(nap);
        // A second is too long between two touches of a pair, so the next click only begins a new
        // pair and the reconnect text stays hidden. The click after that follows at once and
        // completes it.
        hand.Seconds(1);
        hand.Click(nap);
        Assert.False(nap.Widget("reconnectText").ActiveSelf);
        hand.Click(nap);
        game.WaitUntil(() => game.FindView("OfflineMaskView") is null, "the game is awake");
        Assert.True(HotFixMode.Network.IsConnected);
        Assert.Equal((1, 30), (behind.Alpha, hand.Engine.TargetFrameRate));
        Assert.Equal("You were away for 10 min", game.WaitForView("OfflineView").Widget("time", "offlineTime").ReadText());
    }

    [Fact]
    public void A_line_that_breaks_while_the_game_wakes_up_is_mended()
    {
        playing = new PlayingGame(server);
        var (game, hand) = (playing.Game, playing.Game.Hand);
        playing.Player.defaultParam[GameParameter.ShortIdleTime] = 20;
        HotFixMode.OfflineMask.SetCurrentOfflineMaskSelect(1);
        hand.Seconds(21);
        var nap = game.WaitForView("OfflineMaskView");
        hand.Seconds(1);
        hand.Click(nap);
        hand.Click(nap);
        // The line has to break after the role is back but before the waking is over. IsBack marks
        // that moment, while the view can still be found.
        game.WaitUntil(static () => HotFixMode.UI.GetUIView<OfflineMaskView>() is { IsBack: true }, "the role is back");
        hand.Seconds(0.5);
        game.Meanwhile(server.StopAsync);
        // The view must come when the server stops and go once it runs again, and no touch helps
        // it along.
        game.WaitForView("ReconnectView");
        game.Meanwhile(server.StartAgainAsync);
        game.WaitUntil(() => game.FindView("ReconnectView") is null, "the line is mended");
        Assert.True(HotFixMode.Network.IsConnected);
    }

    [Fact]
    public void Who_wakes_the_game_while_it_still_dozes_off_plays_on()
    {
        playing = new PlayingGame(server);
        HotFixMode.UI.Push<OfflineMaskView>(UILayer.High, allowMulti: false).Forget();
        var nap = playing.Game.WaitForView("OfflineMaskView");
        // The line had just broken, and two quick touches have mended it.
        LoginSteps.Account.SendViewEvent(UINotifyEventArg.UINotifyEvent.ConnectRoleSuccess);
        playing.Game.WaitUntil(() => !nap.Exists(), "the game is awake");
        Assert.Equal((true, BattleType.Normal), (HotFixMode.Network.IsConnected, HotFixMode.Battle.currentBattleType));
    }

    [Fact]
    public void A_line_that_breaks_just_as_the_game_dozes_off_keeps_it_awake()
    {
        playing = new PlayingGame(server);
        HotFixMode.UI.Push<OfflineMaskView>(UILayer.High, allowMulti: false).Forget();
        // The quiet screen still loads when the news of the line calls it off.
        LoginSteps.Account.SendViewEvent(UINotifyEventArg.UINotifyEvent.OfflineMaskTimeStop);
        // The second gives the loading time to finish. A call-off that got lost would show
        // afterwards as a closed connection or another battle type.
        playing.Game.Hand.Seconds(1);
        Assert.Equal((true, BattleType.Normal), (HotFixMode.Network.IsConnected, HotFixMode.Battle.currentBattleType));
    }

    [Fact]
    public void Nobody_is_offered_to_give_up_when_a_late_answer_has_woken_the_game()
    {
        playing = new PlayingGame(server);
        HotFixMode.UI.Push<OfflineMaskView>(UILayer.High, allowMulti: false).Forget();
        var nap = playing.Game.WaitForView("OfflineMaskView");
        HotFixMode.UI.Push<ReconnectDialogView>(UILayer.High, allowMulti: false).Forget();
        playing.Game.WaitForView("ReconnectDialogView");
        LoginSteps.Account.SendViewEvent(UINotifyEventArg.UINotifyEvent.ConnectRoleSuccess);
        playing.Game.WaitUntil(() => !nap.Exists(), "the game is awake");
        // The dialog gets no wait of its own: it must be gone as soon as the quiet screen is.
        Assert.Null(playing.Game.FindView("ReconnectDialogView"));
    }
}
