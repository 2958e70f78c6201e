/*
 * Plays the sign-in window with a role whose number of signed days is set beforehand. Play stores
 * that number on the server, starts the game and opens the window; the tests then click a slice or
 * send requests through the model and watch dataAck, the views and the reward windows. A week has
 * seven slices, so the days before today decide which slice is due: their remainder by 7, plus
 * one.
 */
using LocalServer.Player;
using LocalServer.Progress;

namespace GameTests.Progress;

/// <summary>Signing in, played with a role that has done so for some days.</summary>
public sealed class SigninTests : PlayedTest
{
    private static SigninModel Model => HotFixMode.GameModel.GetModel<SigninModel>();

    [Fact]
    public void A_slice_is_eaten_each_day_and_gifts_are_for_all_days_together()
    {
        var window = Play(days: 9);
        var week = window.Widget("weekReward");
        // Nine days are one whole week and two days, so slices 1 and 2 are eaten and the third is
        // due.
        Assert.Equal([false, false, true, true, true, true, true], Enumerable.Range(1, 7).Select(day => week.Widget($"{day}").ActiveSelf));
        Game.Hand.Click(week.Widget("3"));
        Game.WaitUntil(static () => Model.dataAck is { today: 1, day: 3, total: 10 }, "today is signed");
        Assert.False(week.Widget("3").ActiveSelf);
        playing.CloseReward();

        // Both answers belong to their own requests.
        Model.SendSigninReward(SigninModel.Total, 3);
        // Sent without waiting for the answer about 3, so two requests are under way together. Ten
        // days are enough for both gifts.
        Model.SendSigninReward(SigninModel.Total, 7);
        Game.WaitUntil(static () => Model.dataAck!.lists.Count(static entry => entry.status == 1) == 2, "both gifts are taken");
        // Today is signed and both gifts are taken, so the badge has nothing left to count.
        Assert.Equal(0, HotFixMode.UI.RedPoint.GetNode(RedPointConst.Sign)!.pointNum);
    }

    [Fact]
    public void The_seventh_day_presents_a_devil_and_the_next_one_begins_anew()
    {
        var window = Play(days: 6);
        Game.Hand.Click(window.Widget("weekReward").Widget("7"));
        var show = Game.WaitForView("SignDevilGetView");
        Game.WaitUntil(() => show.Widget("sureBtn").ActiveSelf, "the devil can be welcomed");
        Game.Hand.Click(show.Widget("sureBtn"));
        Game.WaitUntil(() => Game.FindView("SignDevilGetView") is null, "he is welcomed");
        Assert.True(window.Widget("finishHint").ActiveSelf);
        // The devil has had a view of his own, so the usual reward window must not show him again.
        Assert.Null(Game.FindView("RewardPopView"));

        server.Clock.Now += TimeSpan.FromDays(1);
        Model.SendSignin();
        // The clock alone tells the client nothing; the request above fetches the new state, in
        // which the week has gone back to 0.
        Game.WaitUntil(static () => Model.dataAck is { today: 0, day: 0, round: 2 }, "a new week has begun");
        Assert.True(window.Widget("weekReward").Widget("1").ActiveSelf);
        Assert.False(window.Widget("finishHint").ActiveSelf);
    }

    [Fact]
    public void A_devil_of_any_other_day_is_presented_once()
    {
        var window = Play(days: 7);
        Game.Hand.Click(window.Widget("weekReward").Widget("1"));
        Game.WaitForView("NewDevilView");
        // Gives a wrong second presentation the time to appear before its absence is checked.
        Game.Hand.Seconds(2);
        Assert.Null(Game.FindView("SignDevilGetView"));
    }

    [Fact]
    public void A_devil_for_all_days_is_presented_once_in_a_week_that_brings_him_too()
    {
        Play(days: 90);
        // Changes only the client's copy, before the claim, so that this week's devil is the one
        // the test needs; the server is not told.
        Model.dataAck!.heroid = 101009;
        Model.SendSigninReward(SigninModel.Total, 90);
        Game.WaitForView("NewDevilView");
        Game.Hand.Seconds(2);
        Assert.Null(Game.FindView("SignDevilGetView"));
    }

    [Fact]
    public void A_gift_is_shown_though_the_window_has_just_been_opened_again()
    {
        Play(days: 2);
        HotFixMode.UI.RemoveUI<SigninView>(isDestroy: true);
        HotFixMode.UI.Open<SigninView>();
        // Waits for the view to exist, not for it to be shown, because the gift has to arrive in
        // between.
        Game.WaitUntil(static () => HotFixMode.UI.GetUIView<SigninView>() is not null, "it asks how far the player is");
        ViewNews.UpdateSignDate.Raise(Model, (SigninModel.Today, 0, [new ItemData { ItemID = 4, ItemNum = 5 }]));
        playing.CloseReward();
    }

    [Fact]
    public void A_gift_that_takes_a_while_is_seen_by_whoever_wants_to_leave_meanwhile()
    {
        var window = Play(days: 2);
        using (server.FallSilent())
        {
            // While the server is silent the click gets no answer, so the back key is pressed with
            // the request still open. The gift must still be shown once the server speaks again.
            Game.Hand.Click(window.Widget("weekReward").Widget("3"));
            Game.Hand.Engine.PressBack();
            Game.Hand.Seconds(1);
        }
        playing.CloseReward();
    }

    [Fact]
    public void Midnight_finds_the_open_window()
    {
        // The day is taken in the game's own time and turned back into a timestamp below, as
        // midnight there need not be midnight in UTC.
        var today = EXTool.GetServerNowTime(server.Clock.Now.ToUnixTimeSeconds()).Date;
        // Set before the game starts, so that the window opens at 23:59 and the two minutes added
        // later lead past midnight.
        server.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(EXTool.GetTimeStamp(today.AddDays(1)) - 60);
        var window = Play(days: 2);
        Game.Hand.Click(window.Widget("weekReward").Widget("3"));
        playing.CloseReward();
        server.Clock.Now += TimeSpan.FromMinutes(2);
        // The old window may still be found for a while, so it must be another object and an
        // active one.
        Game.WaitUntil(() => Game.FindView("SigninView") is { ActiveSelf: true } next && next != window, "the window shows the new day");
        // The two prepared days and the slice just eaten make 3, and the new day is not signed
        // yet.
        Assert.True(Model.dataAck is { today: 0, day: 3 });
    }

    /// <summary>Opens the window for a role that has signed in on so many days before today.</summary>
    private SceneObject Play(int days)
    {
        server.Prepare(role =>
        {
            (role.Get<Profile>().Stage, role.Get<Profile>().BestStage) = (100, 100);
            // Only the total is set; the place within the week follows from it, so 9 days show as
            // the third slice being due.
            role.Get<SignIns>().Total = days;
        });
        playing = new PlayingGame(server);
        var window = playing.Open(Game.WaitForView("MainView"), "SigninBtn", "SigninView");
        Game.WaitUntil(() => window.ActiveSelf, "the window is shown");
        Game.Hand.Seconds(0.5);
        return window;
    }
}
