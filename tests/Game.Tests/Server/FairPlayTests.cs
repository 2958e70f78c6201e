/*
 * Plays through the protocol as a client and sets up or reads the role's state with server.Change
 * where playing there would take too long. Time is mostly the test's own: moving server.Clock.Now
 * lets days or seconds pass at once, and the server works out its results from that clock when it
 * is next asked. Only the tests about guessing and idle lines measure real time with a Stopwatch.
 * Each test starts its own server, so clocks and roles don't mix.
 */
using System.Diagnostics;
using LocalServer.Devils;
using LocalServer.Equipment;
using LocalServer.MainScreen;
using LocalServer.Player;
using LocalServer.Social;

namespace GameTests.Server;

/// <summary>What an honest player never meets, and what he can rely on when his line is bad.</summary>
public sealed class FairPlayTests
{
    private const uint Note = 5;

    [Fact]
    public async Task What_has_reached_the_server_happens_though_the_line_breaks()
    {
        await using var server = await TestServer.StartAsync();
        var (client, role) = server.Play("Hasty");
        // Somebody else has the server's attention, so that all of it arrives and nothing is done yet.
        using (server.FallSilent())
        {
            // The values rise from 1 to 150, so the stored value tells how far the server has
            // come, and 150 means that the last request was carried out.
            for (uint i = 1; i <= 150; i++)
                client.Send(MessageID.MSG_CLIENT_SET_REQ, new Msg_ClientSetReq { id = Note, value = i });
            // What still lies in the system's hands is lost with a line that is reset.
            await Task.Delay(500);
            client.Reset();
        }

        uint reached = 0;
        // The requests are worked off only after the silence has ended, so the role is asked again
        // every 5 ms, for 20 seconds at most. Until the first one is done the flag is missing and
        // counts as 0.
        for (var patience = Stopwatch.StartNew(); reached < 150 && patience.Elapsed.TotalSeconds < 20; await Task.Delay(5))
            server.Change(role.RoleID, known => reached = known.Get<ClientFlags>().Values.GetValueOrDefault(Note));
        using var later = new TestClient(server.Ports.Game);
        later.Ask<RoleLoginAck>(MessageID.MSG_ROLE_RECONNECT_REQ, new RoleReconnectReq { RoleID = role.RoleID, AccountID = role.AccountID });
        Assert.Equal(150u, later.Ask<Msg_ClientDataAck>(MessageID.MSG_CLIENT_DATA_REQ, new Msg_ClientDataReq { ids = [Note] }).lists[0].value);
    }

    [Fact]
    public async Task The_gift_of_a_new_function_comes_once()
    {
        await using var server = await TestServer.StartAsync();
        var (client, role) = server.Play("Greedy");
        using var _ = client;
        // Takes whichever function in the tables pays diamonds, so the test doesn't hang on one ID
        // or amount.
        var function = server.Tables.Rows<UnlockConfig>().First(static row => row.reward == (int)CoinEnum.Diamond);
        var diamonds = new List<double>();
        // The first pass is at stage 0, before the function is due, the second reaches its stage,
        // and the third repeats the second. In each, the flag is set to 0, 1 and 2, so neither a
        // new value nor a reset to 0 may bring the gift again.
        foreach (int stage in (int[])[0, function.best_stage, function.best_stage])
        {
            server.Change(role.RoleID, known => known.Get<Profile>().BestStage = stage);
            foreach (uint value in (uint[])[0, 1, 2])
                client.Ask<Msg_ClientSetAck>(MessageID.MSG_CLIENT_SET_REQ, new Msg_ClientSetReq { id = (uint)function.ID, value = value });
            server.Change(role.RoleID, known => diamonds.Add(known.Get<Wallet>().Has(EItemType.EIT_MONEY_DIAMOND)));
        }
        // Only the gain since the first pass counts. With 50 diamonds at first and a reward of 20,
        // the amounts 50, 70, 70 give 0, 20, 20.
        Assert.Equal([0.0, function.reward_amount, function.reward_amount], diamonds.Select(amount => amount - diamonds[0]));
    }

    /// <summary>A kind of devil or artifact comes up hundreds of times among a thousand.</summary>
    [Theory]
    [InlineData(5021, 15)]
    [InlineData(5101, 81)]
    public async Task Whoever_pays_for_a_thousand_draws_gets_a_thousand(uint box, int currency)
    {
        await using var server = await TestServer.StartAsync();
        var (client, role) = server.Play("Spender");
        using var _ = client;
        // Enough money that the price can't be what limits the draws.
        server.Change(role.RoleID, known => Money.Earn(known, (EItemType)currency, 50_000));
        var drawn = client.Ask<Msg_LuckBoxAck>(MessageID.MSG_LUCK_BOX_REQ, new Msg_LuckBoxReq { boxid = box, num = 1000 });
        // Equal draws may share one entry, so the amounts are added up instead of the entries. The
        // count in the role below relies on a new role owning neither devils nor artifacts.
        Assert.Equal(1000, drawn.items.Sum(item => item.ItemNum));
        server.Change(role.RoleID, known => Assert.Equal(1000, known.Get<Roster>().Units.Count + known.Get<Armoury>().Artifacts.Count));
    }

    [Fact]
    public async Task Neither_news_nor_a_wrong_clock_takes_a_gift_out_of_the_inbox()
    {
        await using var server = await TestServer.StartAsync();
        var (client, role) = server.Play("Patient");
        using var _ = client;
        // Reaching stage 3 puts exactly one letter into the inbox, which Single relies on.
        server.Change(role.RoleID, known => known.Get<Profile>().BestStage = 3);
        ulong gift = List().Single().Guid;
        // The leaps add up to 400, 0, 31, 0, -4000 and 0 days from the start. The gift is out of
        // sight only at day 31 and is back when the clock returns, while leaps of years in either
        // direction don't hide it.
        foreach (int leap in (int[])[400, -400, 31, -31, -4000, 4000])
        {
            server.Clock.Now += TimeSpan.FromDays(leap);
            Assert.Equal(leap == 31 ? 0 : 1, List().Count);
        }
        // Whoever leads a guild can let somebody in and throw him out as often as he likes.
        server.Change(role.RoleID, known => known.Get<Mailbox>().Letters.AddRange(
            Enumerable.Range(100, 99).Select(number => new Letter { Number = (ulong)number, Template = 7, ThrownAwayAt = long.MaxValue })));
        client.Ask<ChatMessageAck>(MessageID.MSG_CHAT_MESSAGE_REQ, new ChatMessageReq { Content = "@@mail 2" });
        Assert.Equal(100, List().Count);
        Assert.NotEmpty(client.Ask<Msg_MailReceiveAck>(MessageID.MSG_MAIL_RECEIVE_REQ, new Msg_MailReceiveReq { Guid = gift }).Items);

        List<MailItem> List() => client.Ask<Msg_MailDataAck>(MessageID.MSG_MAIL_DATA_REQ, new Msg_MailDataReq()).MailLists;
    }

    [Fact]
    public async Task A_helper_that_was_bought_for_a_while_works_for_that_while()
    {
        const int FasterSummons = 2;
        await using var server = await TestServer.StartAsync();
        var (client, role) = server.Play("Sly");
        using var _ = client;
        UseUpEnergy();
        // These 30 seconds pass before the helper is switched on, so they count at the ordinary
        // pace of one in 3 seconds, which gives 10. Counting them at the helper's pace would give
        // 20.
        server.Clock.Now += TimeSpan.FromSeconds(30);
        uint Energy() => client.Ask<Msg_HeroCallTimeAck>(MessageID.MSG_HERO_CALLTIME_REQ, new Msg_Request()).time;
        client.Ask<Msg_FuncChangeAck>(MessageID.MSG_FUNC_CHANGE_REQ, new Msg_FuncChangeReq { functype = FasterSummons, flag = 1 });
        Assert.Equal(10u, Energy());

        // Its last seconds count, though nobody asks before they are over.
        UseUpEnergy();
        // The helper has 15 of the 30 seconds left. It doubles the pace, so its part brings 10 and
        // the other 15 seconds bring 5, together 15.
        server.Change(role.RoleID, known => known.Get<FunctionTimes>().Functions[FasterSummons].Left = 15);
        server.Clock.Now += TimeSpan.FromSeconds(30);
        Assert.Equal(15u, Energy());
        server.Change(role.RoleID, known => known.Get<FunctionTimes>().Functions[FasterSummons].Left = 1800);

        // A clock that was set back doesn't stop the time either.
        server.Clock.Now -= TimeSpan.FromDays(1);
        // Asking here lets the server meet the earlier time. The hour that follows is longer than
        // the 1800 seconds left, so nothing may remain.
        Energy();
        server.Clock.Now += TimeSpan.FromHours(1);
        server.Change(role.RoleID, known => Assert.Equal(0, known.Get<FunctionTimes>().Functions[FasterSummons].LeftAt(server.Clock.Now.ToUnixTimeSeconds())));

        // Sets 20 as missing and starts the growth at the clock's present time, so each
        // measurement begins from nothing.
        void UseUpEnergy() => server.Change(
            role.RoleID, known => (known.Get<SummonEnergy>().Missing, known.Get<SummonEnergy>().GrowingSince) = (20, server.Clock.Now.ToUnixTimeMilliseconds()));
    }

    [Fact]
    public async Task Nobody_can_guess_the_way_into_a_role()
    {
        await using var server = await TestServer.StartAsync();
        var (client, role) = server.Play("Coveted");
        using var _ = client;
        var start = Stopwatch.StartNew();
        using var thief = new TestClient(server.Ports.Game);
        // The guesses are the accounts 1 to 7, none of which may be the owner's. Each gets the
        // same refusal, and together they must take more than 0.9 seconds of real time, which is
        // what makes guessing slow.
        for (ulong guess = 1; guess <= 7; guess++)
            Assert.Equal((uint)MessageRetCode.MRC_RECON_NO_ROLE, Reconnect(thief, guess).RetCode);
        Assert.True(start.Elapsed.TotalSeconds > 0.9);

        // Everybody else plays on meanwhile, and the owner comes back.
        Assert.Equal(0u, Reconnect(client, role.AccountID).RetCode);

        RoleLoginAck Reconnect(TestClient line, ulong account) =>
            line.Ask<RoleLoginAck>(MessageID.MSG_ROLE_RECONNECT_REQ, new RoleReconnectReq { RoleID = role.RoleID, AccountID = account });
    }

    [Fact]
    public async Task Who_only_holds_a_line_makes_room_for_players()
    {
        // A heartbeat every 200 ms keeps the line well within the one second of silence allowed.
        // The server must still end it, because nobody logs in; if it doesn't, the loop runs out
        // after 30 seconds without an exception and the test fails.
        await using var server = await TestServer.StartAsync(longestSilence: 1);
        using var idler = new TestClient(server.Ports.Login);
        var start = Stopwatch.StartNew();
        Assert.ThrowsAny<Exception>(() =>
        {
            while (start.Elapsed.TotalSeconds < 30)
            {
                idler.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
                Thread.Sleep(200);
            }
        });
    }

    [Fact]
    public async Task Invented_play_is_not_believed()
    {
        await using var server = await TestServer.StartAsync();
        // Set before the restart, so that the server which comes up is the one that checks the
        // pace.
        server.ChecksPace = true;
        await server.StartAgainAsync();
        var (client, _) = server.Play("Cheater");
        using var line = client;

        // A win after 0 or 0.5 seconds is refused and one after 1.1 is accepted. The refusal after
        // the accepted win shows that each battle is timed from its own start.
        Assert.Equal((uint)MessageRetCode.MRC_STAGE_TIME, WinStage(0));
        Assert.Equal(0u, WinStage(1.1));
        Assert.Equal((uint)MessageRetCode.MRC_STAGE_TIME, WinStage(0.5));

        // The clock stands still between the three requests, so only the first can count as a
        // video that was watched.
        uint[] videos = [.. Enumerable.Range(0, 3).Select(_ => line.Ask<Msg_FuncTimeAdsAck>(MessageID.MSG_FUNC_ADS_REQ, new Msg_FuncTimeAdsReq { type = 1 }).result)];
        Assert.Equal([0, (uint)MessageRetCode.MRC_FUCN_ADS, (uint)MessageRetCode.MRC_FUCN_ADS], videos);

        uint WinStage(double seconds)
        {
            var start = line.Ask<Msg_BattleStartAck>(MessageID.MSG_BATTLE_START_REQ, new Msg_BattleStartReq());
            server.Clock.Now += TimeSpan.FromSeconds(seconds);
            var report = new Msg_BattleEndReq { StageID = start.CurStageid, md5 = start.randcode.ToString(System.Globalization.CultureInfo.InvariantCulture) };
            // The random code of this battle lies in md5 while the digest is computed, and the
            // digest then takes its place. In another order the digest would not cover the code.
            report.md5 = EXTool.GetProtoMD5(report);
            return line.Ask<Msg_BattleEndAck>(MessageID.MSG_BATTLE_END_REQ, report).RetCode;
        }
    }
}
