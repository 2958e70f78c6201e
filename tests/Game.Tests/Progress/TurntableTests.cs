/*
 * Plays the lucky wheel against the local server, with the time in the test's hands. Play writes
 * the role's WheelDay, starts the game, collects the answers to spins and opens TurntableView. The
 * tests then act through the launch button or TurntableModel, and compare the server's numbers in
 * Day with what the window shows. Where time matters, Pass moves the clocks of server and player
 * together.
 */
using LocalServer.Player;
using LocalServer.Progress;

namespace GameTests.Progress;

/// <summary>A day at the lucky wheel.</summary>
public sealed class TurntableTests : PlayedTest
{
    /// <summary>
    /// Filled by the handler that Play registers. It tells how many spins the server has granted,
    /// however many were asked for.
    /// </summary>
    private readonly List<Msg_DialTurnAck> spins = [];
    private SceneObject window = null!;

    private static TurntableModel Model => HotFixMode.GameModel.GetModel<TurntableModel>();

    private static Msg_DialDataAck Day => Model.turnServerData!;

    /// <summary>
    /// Inactive while the wheel turns and when the day has no spin left, so the tests use it to see
    /// that a spin has begun.
    /// </summary>
    private SceneObject Launch => window.Widget("center").Widget("turnmainroot").Widget("launchbtn");

    private string LaunchText => Launch.Widget("label").ReadText();

    public override async Task DisposeAsync()
    {
        await base.DisposeAsync();
        // The zone is static and outlives the test that changes it. Without this, later tests
        // would run in that zone.
        EXTool.LocalZone = TimeZoneInfo.Local;
    }

    [Fact]
    public void The_horn_points_at_the_prize_and_two_quick_clicks_spin_once()
    {
        Play(spinsDone: 6, turns: 5, doublings: new() { [0] = 1, [1] = 2, [2] = 3, [3] = 4, [4] = 5, [5] = 6, [7] = 1 });
        Assert.Equal("In 1 spin: x2", window.Widget("center").Widget("turnagainroot").Widget("time").ReadText());
        // No answer can come between them.
        Model.SendTurntableClick();
        Model.SendTurntableClick();
        Game.WaitUntil(() => !Launch.ActiveSelf, "the wheel turns");
        // Nobody is asked to quit while it does.
        Game.Hand.Engine.PressBack();
        playing.CloseReward();
        Game.Hand.Seconds(1);

        var spin = Assert.Single(spins);
        // One spin from 6 done and 5 held: 7 and 4. A second one would have made it 8 and 3.
        Assert.Equal((7u, 4u), (Day.times, Day.left));
        // Prizes lie 60 degrees apart and locations count from 1, so location 3 is at 120 and
        // allows 95 to 145. The 25 degrees stay below half a sector, so the horn can't point at a
        // neighbour.
        Assert.InRange(Model.lastAngleZ, 60 * (int)(spin.location - 1) - 25, 60 * (int)(spin.location - 1) + 25);
        // The doubling that the answer names is used up and must be gone from the day's list.
        Assert.DoesNotContain(Day.doubledatas, doubling => doubling.times == spin.doubletimes[0]);
        Assert.Equal("Spin!", LaunchText);
    }

    [Fact]
    public void No_purse_tells_what_the_wheel_will_bring()
    {
        Play(spinsDone: 0, turns: 5);
        var purse = HotFixMode.UI.GetUIView<MainView>()!.uiComponentList.First(static piece => piece.type == UIComponentEnum.GoodsCom).sceneObject.Widget("DiamondNum");
        string before = purse.ReadText();
        Game.Hand.Click(Launch);
        Game.WaitUntil(() => !Launch.ActiveSelf, "the wheel turns");
        // Changes the diamonds while the wheel turns, as a prize would. The purse must keep its
        // old text until the reward is closed.
        playing.Player.SetCoinNumber(CoinEnum.Diamond, 777, DropOriType.None);
        // The fight behind the window wins a stage, which tells what has been gained.
        playing.Player.SendViewEvent(UINotifyEventArg.UINotifyEvent.UpdateLevel);
        Assert.True(purse.ActiveSelf);
        Game.Hand.Seconds(1.5);
        Assert.Equal(before, purse.ReadText());
        playing.CloseReward();
        Game.Hand.Seconds(1);
        Assert.Equal("777", purse.ReadText());
    }

    /// <summary>Whether the window is left when the wheel turns already.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_leaves_early_gets_his_prize_all_the_same(bool turns)
    {
        Play(spinsDone: 0, turns: 5);
        // Without the wait below, the window goes before the answer has come, so the prize can't
        // depend on the window hearing it.
        Model.SendTurntableClick();
        if (turns)
            Game.WaitUntil(() => !Launch.ActiveSelf, "the wheel turns");
        HotFixMode.UI.RemoveUI<TurntableView>(isDestroy: true);
        playing.CloseReward();
        Assert.Equal((1u, 4u), (Day.times, Day.left));
    }

    [Fact]
    public void A_video_spins_at_once_and_the_next_one_needs_a_while()
    {
        Play(spinsDone: 5, turns: 0);
        Assert.Equal("Free spin", LaunchText);
        Game.Hand.Click(Launch);
        playing.CloseReward();
        // The turn that the video brings is spent at once: 5 spins become 6, none is held, and one
        // video is counted.
        Assert.Equal((6u, 0u, 1u), (Day.times, Day.left, Day.ads));
        Assert.StartsWith("00:0", LaunchText, StringComparison.Ordinal);
        // One second more than five minutes, so that the countdown has surely ended.
        Pass(TimeSpan.FromSeconds(301));
        Game.WaitUntil(() => LaunchText == "Free spin", "the next video is there");
    }

    /// <param name="paid">How many videos the server had paid before the line broke; 3 are all of a day.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public void A_video_brings_its_spin_once_although_the_line_breaks(int paid)
    {
        Play(spinsDone: 5, turns: 0);
        // Pays on the server only. The game doesn't hear of it, as if the answer had been lost
        // with the line.
        for (int i = 0; i < paid; i++)
            server.Change(playing.Player.roleId, role => role.Get<WheelDay>().Turns.ThankForVideo(1, 5, server.Clock.Now.ToUnixTimeSeconds()));
        // Must come before the claim, so that the claim finds no server and has to be settled
        // after the reconnection.
        server.StopNow();
        Model.SendTurntableAds();
        Game.WaitForView("ReconnectView");
        Game.Meanwhile(server.StartAgainAsync);
        // The claim is remembered in the settings under this key, and is settled once the key is
        // gone.
        Game.WaitUntil(() => !Game.Hand.Engine.Settings.Has(GlobalVariable.TurntableView_AdsCacheKey), "the claim is settled");
        // With nothing paid, the repeated claim counts 1. With 1 or 3 paid it adds nothing, so the
        // count stays 1 or 3.
        Assert.Equal((uint)Math.Max(1, paid), Day.ads);
    }

    [Fact]
    public void Turns_come_back_as_often_as_the_VIP_level_of_the_moment_says()
    {
        Play(spinsDone: 5, turns: 0);
        for (uint recovered = 1; recovered <= 3; recovered++)
        {
            // One second more than 40 minutes, the time of one turn. Each is awaited before the
            // clock moves on, so they are seen to come one by one.
            Pass(TimeSpan.FromSeconds(2401));
            Game.WaitUntil(() => Day.recover == recovered, "a turn comes back");
        }
        Assert.Equal(3u, Day.left);
        // Three turns are all that this role gets back in a day, so the timer rests. A higher VIP
        // level allows more, and the update has to start it again.
        Assert.False(Model.recoverTimeRun);
        playing.Player.vipLevel = 1;
        Model.UpdateViewRecoverData();
        Assert.True(Model.recoverTimeRun);
    }

    [Fact]
    public void A_clock_that_was_days_ahead_leaves_no_wheel_behind()
    {
        Play(spinsDone: 5, turns: 0);
        // The wheel was prepared for a day that now lies three days ahead. It must give way to a
        // fresh one although its day is the later.
        Pass(TimeSpan.FromDays(-3));
        Game.WaitUntil(static () => Day is { times: 0, left: 5 }, "the wheel is that of the day");
        Assert.InRange(Model.span, TimeSpan.Zero, TimeSpan.FromDays(1));
    }

    [Fact]
    public void The_end_of_summer_time_brings_no_turn_early()
    {
        EXTool.LocalZone = SummerTime.Zone;
        // By the European rule clocks go back at 01:00 UTC on this day. A turn due 40 minutes from
        // now falls at 02:30 local time, while the clock shows 02:50, so comparing local times
        // would grant it at once. Zone and clock are set before Play, which derives the wheel's
        // day from the clock.
        server.Clock.Now = new DateTimeOffset(2030, 10, 27, 0, 50, 0, TimeSpan.Zero);
        Play(spinsDone: 5, turns: 0);
        Game.Hand.Seconds(3);
        Assert.Equal((0u, 0u), (Day.left, Day.recover));
    }

    [Fact]
    public void The_last_spin_leaves_a_grey_button_and_midnight_a_new_wheel()
    {
        // The eleventh spin is the last of the day, and it also completes the highest of the four
        // totals claimed below.
        Play(spinsDone: 10, turns: 1);
        Game.Hand.Click(Launch);
        playing.CloseReward();
        Assert.True(Model.isRunOut);
        Assert.False(Launch.ActiveSelf);
        Assert.False(window.Widget("center").Widget("turnagainroot").ActiveSelf);

        // Every extra reward can be had without a VIP level.
        Assert.Equal(1, HotFixMode.UI.RedPoint.GetNode(RedPointConst.Turntable)!.pointNum);
        foreach (string total in (string[])["0", "1", "2", "3"])
        {
            Game.Hand.Click(window.Widget("bottom").Widget("sumroot").Widget(total));
            playing.CloseReward();
        }
        Assert.Equal([3u, 6u, 10u, 11u], Day.sumtimes);
        Assert.Equal(0, HotFixMode.UI.RedPoint.GetNode(RedPointConst.Turntable)!.pointNum);

        Pass(TimeSpan.FromDays(1));
        Game.WaitForView("DialogOKView");
        Game.WaitUntil(static () => Day is { times: 0, left: 5 }, "the wheel is new");
        Assert.True(Launch.ActiveSelf);
    }

    private void Pass(TimeSpan time)
    {
        // Both move by the same time, backwards too. If only one did, the game's countdowns and
        // the server's decisions would disagree.
        server.Clock.Now += time;
        playing.Player.ServerNowTime += (long)time.TotalSeconds;
    }

    private void Play(int spinsDone, int turns, Dictionary<int, int>? doublings = null)
    {
        server.Prepare(role =>
        {
            (role.Get<Profile>().Stage, role.Get<Profile>().BestStage) = (100, 100);
            var wheel = role.Get<WheelDay>();
            // Wheel and turns both carry the server's present day, since a wheel of another day
            // would be replaced by a new one and the numbers below lost.
            wheel.Day = wheel.Turns.Day = DateOnly.FromDateTime(server.Clock.GetLocalNow().DateTime).DayNumber;
            (wheel.Spins, wheel.Turns.Held, wheel.Doublings) = (spinsDone, turns, doublings ?? []);
        });
        playing = new PlayingGame(server);
        // Registered before the window opens, so that no spin goes uncounted.
        NetworkManager.Answer<Msg_DialTurnAck>(MessageID.MSG_DIAL_TURN_ACK, spins.Add);
        window = playing.Open(Game.WaitForView("MainView"), "zhuanpan", "TurntableView");
        Game.WaitUntil(() => window.Widget("center").ActiveSelf, "the wheel is shown");
    }
}
