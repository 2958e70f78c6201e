/*
 * Takes the server away from a running game, or lets a second login take its role, and checks what
 * the player sees and what survives. Each test makes its game itself, through PlayAsNew except
 * where no role may exist yet. Stopping and starting the server mostly goes through Meanwhile,
 * which runs frames until the other side is done, so the game can notice and answer. A mended line
 * mostly shows by ReconnectView being gone. A role that was taken shows DialogOKView over a clock
 * at scale 0, which must be back at 1 on the login screen.
 */
using LocalServer.Devils;
using LocalServer.Player;

namespace GameTests.Login;

using static LoginSteps;

/// <summary>A role plays and its line breaks.</summary>
public sealed class BrokenLineTests : IAsyncLifetime
{
    /// <summary>
    /// xUnit makes a new object for each case, so no test meets the accounts of another.
    /// </summary>
    private TestServer server = null!;

    /// <summary>
    /// The awaiting is done here, before the test makes its game, so the tests themselves can stay
    /// plain methods on one thread.
    /// </summary>
    public async Task InitializeAsync() => server = await TestServer.StartAsync();

    /// <summary>
    /// The using in the test has disposed the game by now, so the server outlives it.
    /// </summary>
    public async Task DisposeAsync() => await server.DisposeAsync();

    /// <summary>
    /// The two cases lie on both sides of the fifteen seconds after which the player is asked: at 4
    /// only ReconnectView stands, at 17 the dialog has joined it.
    /// </summary>
    [Theory]
    [InlineData(4)]
    [InlineData(17)]
    public void The_game_stands_still_until_the_server_is_back_and_goes_on(int seconds)
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        var clock = game.Hand.Engine.Clock;

        game.Meanwhile(server.StopAsync);
        game.WaitForView("ReconnectView");
        // Another screen that was on its way opens all the same.
        HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: true, isExcludeGuideView: false);
        // Read only when the view is open, since the clock runs until then.
        double stopped = clock.Time;
        game.Hand.Seconds(seconds);
        // Frames went on for all those seconds, but the game's own time must not have moved.
        Assert.Equal(stopped, clock.Time);
        Assert.Equal(seconds > 15, game.FindView("ReconnectDialogView") is not null);

        game.Meanwhile(server.StartAgainAsync);
        game.WaitUntil(() => game.FindView("ReconnectView") is null && game.FindView("ReconnectDialogView") is null, "the line is back");
        game.Hand.Seconds(1);
        // The clock has to run again, not just the window go away.
        Assert.True(clock.Time > stopped);
        Assert.True(Account.isLogin);
        Assert.NotNull(game.FindView("MainView"));
    }

    /// <summary>The server carried out what was asked, and the answers were lost. Gold was found meanwhile.</summary>
    [Fact]
    public void The_game_hears_what_happened_while_the_line_was_broken_and_tells_what_it_found()
    {
        const double Found = 7;
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana", "secret");
        ulong role = Player.roleId;
        game.Meanwhile(server.StopAsync);
        game.WaitForView("ReconnectView");
        // Taken before anything is added, as the base for the sums below.
        double gold = Player.gold;
        // Without them nobody comes from the login into the game.
        Player.clientDataDic.Clear();
        // This gold is found while there is no line, so at first only the game knows of it.
        Player.ChangeCoinNmber(CoinEnum.Gold, Found, DropOriType.Monster);
        game.Meanwhile(async () =>
        {
            await server.StartAgainAsync();
            server.Change(role, static role =>
            {
                // These are written straight into the role on the server, so the game can learn of
                // them only from what it is told after the line is back.
                var profile = role.Get<Profile>();
                (profile.Renamed, profile.Rebirths, profile.RewardedLevel) = (1, 1, 3);
                role.Get<Roster>().Positions.Add(3);
                role.Get<Roster>().Add(102002).pos = 3;
                Money.Earn(role, EItemType.EIT_MONEY_GOLD, 100);
                Money.Earn(role, EItemType.EIT_MONEY_SOUL, 40);
            });
        });
        game.WaitUntil(() => game.FindView("ReconnectView") is null, "the line is back");
        game.Hand.Seconds(1);

        Assert.NotEmpty(Player.clientDataDic);
        var known = Player.serverRoleLoginAck!;
        // Both sides' gold must count exactly once: what was there, the server's 100 and the 7
        // found by the game. Taking the server's number alone would lose the 7, and keeping the
        // game's would lose the 100.
        Assert.Equal((true, 1u, 3u, 40, gold + 100 + Found), (Player.isRename, known.relivetimes, known.rewardlevel, Player.soul, Player.gold));
        Assert.Contains(3, HotFixMode.GameModel.GetModel<CompoundModel>().unlockPlaces);
        // The hero added on the server must stand on position 3 of the screen too, where a guid of
        // 0 would mean an empty place.
        Assert.NotEqual(0ul, HotFixMode.UI.GetUIView<MainView>()!.uiComponentList.OfType<UIBattlePlace>().Single().bpDataDic[3].guid);
        Assert.Equal(40, HotFixMode.GameModel.GetModel<RebornModel>().PaidSouls);
        // A second login reads what the server has stored, which shows that the 7 arrived there.
        // It comes last because it takes the role away from the game.
        var (client, told) = server.Play("Morgana");
        client.Dispose();
        Assert.Equal(gold + 100 + Found, told.gold);
    }

    [Fact]
    public void The_server_writes_in_the_language_that_was_chosen_when_the_line_broke()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        game.Meanwhile(server.StopAsync);
        // With the server stopped, the change cannot be told at once and has to travel with the
        // new line.
        HotFixMode.Localization.SetLanguage(GameFramework.Kestrav.Language.TraditionalChinese);
        game.Meanwhile(server.StartAgainAsync);
        game.WaitUntil(static () => HotFixMode.Network.IsConnected, "the line is back");
        // The line stands a little before the language has been told over it.
        game.Hand.Seconds(1);
        int spoken = 0;
        // Change serves only to read the profile here.
        server.Change(Player.roleId, role => spoken = role.Get<Profile>().Language);
        Assert.Equal((int)HotFixMode.Localization.Language, spoken);
    }

    [Fact]
    public void Lists_that_the_broken_line_swallowed_come_over_the_next_one()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        // Stopped without Meanwhile, so no frame runs before the views open: the first of them
        // asks over a line that the game still takes for good.
        server.StopNow();
        HotFixMode.UI.Open<MagicVallyView>();
        HotFixMode.UI.Open<ArenaRankingView>();
        HotFixMode.UI.Open<ArenaRecentrecordView>();
        var (valley, ranking, fights) = (game.WaitForView("MagicVallyView"), game.WaitForView("ArenaRankingView"), game.WaitForView("ArenaRecentrecordView"));
        game.WaitForView("ReconnectView");
        game.Meanwhile(server.StartAgainAsync);
        game.WaitUntil(() => IsFilled(valley.Widget("RankScrollView")) && IsFilled(ranking.Widget("ScrollView")), "both rankings are there");
        // A new role has no fights, so this list shows its answer by the sign for emptiness
        // instead of by a first row.
        game.WaitUntil(() => fights.Widget("empty").ActiveSelf, "there was no fight yet");

        static bool IsFilled(SceneObject list) => list.GetComponent<GameFramework.Kestrav.UICircularScrollView>()!.GetCell(0) is not null;
    }

    /// <summary>
    /// The status is handed to the view by the test, while the real line still stands. The server
    /// stops only afterwards, so the view has to cope with a break that it was not opened for.
    /// </summary>
    [Theory]
    [InlineData(EConnectStatus.ECS_FAILURE)]
    [InlineData(EConnectStatus.ECS_WEAKLY_CONNECTED)]
    public void A_line_that_was_weak_or_never_stood_is_mended_too(EConnectStatus status)
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        HotFixMode.UI.Push<ReconnectView>(UILayer.High, allowMulti: false, (int)status).Forget();
        game.WaitForView("ReconnectView");
        game.Meanwhile(server.StopAsync);
        game.WaitForView("ReconnectDialogView");

        game.Meanwhile(server.StartAgainAsync);
        game.WaitUntil(() => game.FindView("ReconnectView") is null, "the line is back");
        // The view holds the game's time, and closing it must let time go on.
        Assert.Equal(1, game.Hand.Engine.Clock.TimeScale);
    }

    /// <summary>Nothing can be touched until the answer comes; without one the line is renewed, which frees the screen.</summary>
    [Fact]
    public void A_lost_answer_does_not_lock_the_screen()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        // The request names an answer that it does not bring, which has the same effect as one
        // that was lost.
        HotFixMode.Network.SendCovered(MessageID.MSG_SWITCH_FRONT_REQ, new Msg_SwichFrontReq(), answer: MessageID.MSG_GUILD_SIGN_ACK);
        game.Hand.Seconds(5);
        Assert.True(EXTool.IsMasked);

        // The server runs all the while, so it is the missing answer that makes the game renew its
        // line.
        game.WaitForView("ReconnectView");
        game.WaitUntil(() => game.FindView("ReconnectView") is null && !EXTool.IsMasked, "the screen is free again");
        // Ten more seconds show that the old answer is not waited for again, which would open the
        // view a second time.
        game.Hand.Seconds(10);
        Assert.Null(game.FindView("ReconnectView"));
    }

    [Fact]
    public void Whoever_may_give_up_waiting_plays_on_when_the_answer_comes_after_all()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        EXTool.OpenInterim(InterimTyep.general);
        var message = game.WaitForView("DialogOKView");
        // Plays the late answer: the waiting ends while the message is still open.
        EXTool.CloseInterim();
        game.WaitUntil(() => game.FindView("InterimView") is null, "nobody waits any more");
        game.Hand.Seconds(0.5);
        // The button is pressed after there is nothing left to give up, so it must not log the
        // player out.
        game.Hand.Click(message.Widget("confrimbtn"));
        game.Hand.Seconds(1);
        Assert.True(Account.isLogin);
        Assert.NotNull(game.FindView("MainView"));
    }

    [Fact]
    public void An_hour_in_which_the_computer_slept_ends_nothing()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        long before = Player.ServerNowTime;
        server.Clock.Now += TimeSpan.FromHours(1);
        // The sleep is a single frame of 3600 seconds. The server's clock was moved by the same
        // hour, so the two agree when they speak again.
        game.Hand.RunFrame(3600);
        game.Hand.Seconds(12);
        game.WaitUntil(() => game.FindView("ReconnectView") is null, "the line is fine");
        // The hour and the twelve seconds make 3612, and the range leaves some room on both sides.
        Assert.InRange(Player.ServerNowTime, before + 3590, before + 3620);
        Assert.True(Account.isLogin);
        Assert.NotNull(game.FindView("MainView"));
    }

    [Fact]
    public void Who_gives_up_comes_to_the_login_screen_and_can_play_later()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        game.Meanwhile(server.StopAsync);
        // The dialog comes only after a while of vain waiting, and WaitForView runs the frames for
        // it.
        var dialog = game.WaitForView("ReconnectDialogView");
        game.Hand.Seconds(0.5);
        game.Hand.Click(dialog.Widget("confrimbtn"));
        var login = game.WaitForView("LoginView");
        game.WaitForLight();
        Assert.Equal(1, game.Hand.Engine.Clock.TimeScale);
        Assert.Null(game.FindView("ReconnectView"));

        game.Meanwhile(server.StartAgainAsync);
        // Nothing is typed here: the login screen must still know the account.
        game.Hand.Click(login.Widget("LoginBtn"));
        game.WaitForMainScreen();
        Assert.Equal("Morgana", Player.roleName);
    }

    [Fact]
    public void Whoever_leaves_waits_for_no_answer_any_more()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana");
        // The awaited answer does not come, so the screen would stay covered if leaving did not
        // lift the mask.
        HotFixMode.Network.SendCovered(MessageID.MSG_SWITCH_FRONT_REQ, new Msg_SwichFrontReq(), answer: MessageID.MSG_GUILD_SIGN_ACK);
        Account.GiveUp();
        game.WaitForView("LoginView");
        Assert.False(EXTool.IsMasked);
    }

    [ChineseFact]
    public void A_line_that_breaks_before_there_is_a_role_leaves_a_login_screen_that_speaks_every_language()
    {
        using var game = new GameDriver(server.Ports);
        // Registers but goes no further than the story, so there is an account without a role when
        // the line breaks.
        game.Knock("RegisterBtn", "Morgana");
        game.WaitForView("CreateRoleView");
        game.Meanwhile(server.StopAsync);
        game.Hand.Click(game.WaitForView("LoginView").Widget("settingbtn"));
        var settings = game.WaitForView("LoginSetView");
        game.Hand.Seconds(0.5);
        game.Hand.Click(settings.Widget("item").Parent!.Find("1")!);
        var question = game.WaitForView("DialogOKCancelView");
        game.Hand.Seconds(0.5);
        game.Hand.Click(question.Widget("confrimbtn"));
        game.WaitUntil(() => game.FindView("LoginSetView") is null, "the screens are built anew");
        game.WaitForView("LoginView");
        Assert.Null(game.FindView("EnterGameView"));
    }

    /// <summary>
    /// In both cases the second login must end in the message, then in the login screen with time
    /// running.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Somebody_else_in_the_same_role_ends_the_game_with_a_message(bool changesLanguage)
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana", "secret");
        // The screens that are built anew must not take the message with them.
        if (changesLanguage)
            Account.ChangeLanguageInMainView().Forget();
        // Its answer would come over the line that the server ends.
        HotFixMode.Network.SendCovered(MessageID.MSG_SWITCH_FRONT_REQ, new Msg_SwichFrontReq(), answer: MessageID.MSG_GUILD_SIGN_ACK);
        // The same name logs in again and takes the role. This client stays connected until the
        // test ends, so the role is still taken while the message stands.
        var (other, _) = server.Play("Morgana");
        using var _ = other;

        var message = game.WaitForView("DialogOKView");
        game.Hand.Seconds(3);
        Assert.Equal(0, game.Hand.Engine.Clock.TimeScale);
        Assert.Equal(HotFixMode.Localization.Get("Account_OtherLogin"), message.Widget("tips").ReadText());
        // Nor does one come to what was in the player's hand.
        HotFixMode.Network.SendCovered(MessageID.MSG_SWITCH_FRONT_REQ, new Msg_SwichFrontReq());
        game.Hand.Click(message.Widget("confrimbtn"));
        game.WaitForView("LoginView");
        game.WaitForLight();
        Assert.Equal(1, game.Hand.Engine.Clock.TimeScale);
    }

    /// <summary>An offer has the same window as the message, and whoever confirmed that one stayed in a game that stood still.</summary>
    [Fact]
    public void What_is_pressed_just_as_somebody_else_takes_the_role_does_not_hide_the_message()
    {
        using var game = new GameDriver(server.Ports, static settings => settings.UnlockAllFunctions = true);
        game.PlayAsNew("Morgana", "secret");
        HotFixMode.UI.Open<RebornView>();
        var rebirth = game.WaitForView("RebornView");
        game.Hand.Seconds(0.5);
        // Pressed but not yet released: the click is completed only after the role has been taken.
        game.Hand.Press(rebirth.Widget("doubleBtn"));
        server.Play("Morgana").Client.Dispose();
        // Waits for the moment at which the game knows, so that the release surely comes later.
        game.WaitUntil(static () => !Account.isLogin, "somebody else plays");
        game.Hand.Release();
        game.Hand.Seconds(1);
        Assert.Equal(HotFixMode.Localization.Get("Account_OtherLogin"), game.WaitForView("DialogOKView").Widget("tips").ReadText());
    }

    /// <summary>
    /// Each cover is already open when the role is taken, and the message has to come through it.
    /// </summary>
    [Theory]
    [InlineData("ReconnectView")]
    [InlineData("OfflineMaskView")]
    public void Neither_a_weak_line_nor_a_nap_hides_that_somebody_else_plays(string cover)
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana", "secret");
        if (cover == "ReconnectView")
            HotFixMode.UI.Push<ReconnectView>(UILayer.High, allowMulti: false, (int)EConnectStatus.ECS_WEAKLY_CONNECTED).Forget();
        else
            HotFixMode.UI.Push<OfflineMaskView>(UILayer.High, allowMulti: false).Forget();
        game.WaitForView(cover);
        server.Play("Morgana").Client.Dispose();
        var message = game.WaitForView("DialogOKView");
        game.Hand.Seconds(0.5);
        game.Hand.Click(message.Widget("confrimbtn"));
        game.WaitForView("LoginView");
        // Both the cover and the message are gone by now, and neither may leave the clock
        // standing.
        Assert.Equal(1, game.Hand.Engine.Clock.TimeScale);
    }

    /// <summary>He may be leaving already when the message comes.</summary>
    [Fact]
    public void Time_goes_on_whichever_way_leads_out_of_a_role_that_somebody_else_plays()
    {
        using var game = new GameDriver(server.Ports);
        game.PlayAsNew("Morgana", "secret");
        server.Play("Morgana").Client.Dispose();
        game.WaitForView("DialogOKView");
        // Leaves without pressing the button of the message, so time cannot depend on that button
        // to start again.
        Account.GiveUp();
        game.WaitForView("LoginView");
        Assert.Equal(1, game.Hand.Engine.Clock.TimeScale);
    }
}
