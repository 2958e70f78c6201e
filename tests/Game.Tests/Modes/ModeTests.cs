/*
 * Checks the server's rules for castles, valley and arena by sending messages as a client would,
 * without screens. A fight takes two steps: a start request returns a code, and a report sealed
 * with that code tells the end. The helpers at the bottom wrap these requests; the castle's Fight
 * does both steps, while the arena's Fight and ReportFromValley return the report unsent, so that
 * tests can lose it or send it again. Time passes by moving server.Clock, and server.Change sets
 * or reads the role directly. Two theories call the rules themselves, without a message.
 */
using LocalServer.Devils;
using LocalServer.Equipment;
using LocalServer.Modes;
using LocalServer.Player;
using LocalServer.Progress;

namespace GameTests.Modes;

/// <summary>The castles, the valley and the arena, through the protocol.</summary>
public sealed class ModeTests : ProtocolTest
{
    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        server.Change(RoleId, static role =>
        {
            // High enough for the castles that are entered here, but not for the fourth, which one
            // test relies on.
            role.Get<Profile>().BestStage = role.Get<Profile>().Stage = 100;
            Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 1000);
        });
    }

    [Fact]
    public void A_castle_opens_room_by_room_and_a_victory_costs_a_key()
    {
        // Declared outside the loop because the answer for the last room, the master's, is looked
        // at afterwards.
        Msg_CastleEndAck won = new();
        Assert.Equal((uint)MessageRetCode.MRC_CASTLE_DATA_ERROR, Enter(1, 2).result);
        for (uint room = 1; room <= 5; room++)
        {
            var offer = Enter(1, room);
            // Entering costs nothing and each victory one key: 5 keys are shown at room 1, and 1
            // at room 5.
            Assert.Equal((0u, 6ul - room), (offer.result, offer.times));
            // Three choices for an ordinary room and one for the master; unused places hold 0.
            Assert.Equal(room == 5 ? 1 : 3, offer.ids.Count(id => id != 0));
            // Goes up by ten with the room: 10111 for room 1, 10151 for room 5.
            Assert.Equal(10_101 + (10 * room), offer.combats[0]);
            if (room == 1)
            {
                Fight(room, offer.ids[0], win: false);
                // A defeat takes no key, and the same offer still serves for the victory that
                // follows.
                Assert.Equal(5ul, Enter(1, 1).times);
            }
            won = Fight(room, offer.ids[0], win: true);
            Assert.NotEqual(0u, won.reward_10);
        }
        // The master leaves some artifact; the player is told which.
        server.Change(RoleId, role => Assert.Equal(role.Get<Armoury>().Artifacts[^1].EquipID, won.items.Single().ItemID));
        // The five victories have used up the keys. Entering still yields an offer; it is the
        // start that is refused.
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_TIMES, client.Ask<Msg_CastleStartAck>(
            MessageID.MSG_CASTLE_START_REQ, new Msg_CastleStartReq { castleid = 1, castleapart = 5, id = Enter(1, 5).ids[0] }).result);
        Assert.Equal(0u, Enter(2, 1).result);

        Assert.Equal(0u, client.Ask<Msg_CastleBuyAck>(MessageID.MSG_CASTLE_BUY_REQ, new Msg_CastleBuyReq()).result);
        // One second more than half an hour, enough for one key to come back.
        server.Clock.Now += TimeSpan.FromSeconds(1801);
        // Castle 0 and room 0 enter nothing and are used to ask for the keys: one bought and one
        // recovered make two.
        var keys = Enter(0, 0);
        Assert.Equal((2ul, 1ul, 1ul), (keys.times, keys.buytimes, keys.recovertimes));
    }

    [Fact]
    public void Another_run_through_a_castle_leaves_the_next_one_open()
    {
        // More than the five of a day, as nine rooms are won here.
        server.Change(RoleId, static role => role.Get<CastleRun>().Keys.Held = 20);
        for (uint room = 1; room <= 5; room++)
            Fight(room, Enter(1, room).ids[0], win: true);
        // The offer is asked for after the first run is complete, so it begins the second one.
        uint offer = Enter(1, 1).ids[0];
        Fight(1, offer, win: true);
        // The second run is led on by the victory itself, and the master waits for the rooms before him.
        server.Change(RoleId, static role => Assert.Equal(new CastleProgress(true, true, 2), CastleProgress.Of(1, role.Get<CastleRun>().Rooms)));
        Assert.Equal((uint)MessageRetCode.MRC_CASTLE_DATA_ERROR, Enter(1, 5).result);
        // The loop overwrites offer, so after it the variable holds the choice with which room 4
        // was won.
        for (uint room = 2; room <= 4; room++)
            Fight(room, offer = Enter(1, room).ids[0], win: true);
        // A victory uses its offer up, so the same choice can't begin room 4 again.
        Assert.Equal((uint)MessageRetCode.MRC_CASTLE_ID_ERROR, client.Ask<Msg_CastleStartAck>(
            MessageID.MSG_CASTLE_START_REQ, new Msg_CastleStartReq { castleid = 1, castleapart = 4, id = offer }).result);
        Enter(1, 5);
        // Entering the master's room once more, without beating him yet, must not close castle 2.
        Assert.Equal(0u, Enter(2, 1).result);
        // Castle 3 is refused because castle 2 hasn't been won. Castle 4 lacks its predecessor
        // too, but the answer names the stage, so that is checked first.
        Assert.Equal((uint)MessageRetCode.MRC_CASTLE_DATA_ERROR, Enter(3, 1).result);
        Assert.Equal((uint)MessageRetCode.MRC_NOT_ENOUGH_STAGE, Enter(4, 1).result);
    }

    [Fact]
    public void Damage_goes_through_the_valley_and_its_rank_is_paid_after_the_reckoning()
    {
        server.Change(RoleId, static role => role.Get<Profile>().Level = 20);
        var bosses = server.Tables.Rows<MagicDataConfig>();
        Assert.Equal((0u, 5ul), (Valley().level, Valley().times));
        // Enough for the first two bosses and 500 more, which puts the fight at the third.
        double damage = bosses[0].bossHp + bosses[1].bossHp + 500;
        // Burns have done more than the blows.
        var report = ReportFromValley(damage, 3, bosses[2].bossHp - 900);
        var paid = client.Ask<Msg_MagickaFinishAck>(MessageID.MSG_MAGICKA_FINISH_REQ, report);
        // Worked out with the server's own rule, so this checks what goes into it, from boss 1 to
        // boss 3, and not the formula.
        double expected = ValleyRules.Pay(1, 3, damage, bosses, server.Tables.Rows<MagicDamageConfig>());
        Assert.Equal((0u, expected), (paid.result, paid.reward));
        // The second number is the larger one, and it is what the wallet must hold further down.
        Assert.True(paid.reward2 > paid.reward);

        // The answer was lost: the same report gets it again, and nothing is paid or counted twice.
        var again = client.Ask<Msg_MagickaFinishAck>(MessageID.MSG_MAGICKA_FINISH_REQ, report);
        Assert.Equal((0u, paid.reward, paid.reward2), (again.result, again.reward, again.reward2));
        double magina = 0;
        server.Change(RoleId, role => magina = role.Get<Wallet>().Has(EItemType.EIT_MONEY_MAGICKA));
        Assert.Equal(paid.reward2, magina);
        var after = Valley();
        // The boss keeps the health from the report, 900 below full, and not the 500 that the
        // damage alone would give. The repeated report has still cost one try of five.
        Assert.Equal((3u, (double)bosses[2].bossHp - 900, damage, 4ul), (after.level, after.hp, after.totaldmg, after.times));
        Assert.Equal((damage, damage), (Own().totaldamage, Own().mostdamage));

        // Ten to eleven: the day is reckoned, but its keys aren't new yet.
        var now = server.Clock.GetLocalNow();
        // Moves the clock to the hour of the reckoning on the same day.
        server.Clock.Now += MagicVallyModel.Reckoning - now.TimeOfDay;
        Assert.Equal((2u, 0d), (Valley().magickastatus, Valley().totaldmg));
        // The first request fetches the reward; the second is told that it has been fetched.
        Assert.NotEmpty(client.Ask<Msg_MagcikaGetRewardAck>(MessageID.MSG_MAGICKA_GETREWARD_REQ, new Msg_MagcikaGetRewardReq()).items);
        Assert.Equal((uint)MessageRetCode.MRC_MAGICKA_RANK_GETED, client.Ask<Msg_MagcikaGetRewardAck>(MessageID.MSG_MAGICKA_GETREWARD_REQ, new Msg_MagcikaGetRewardReq()).result);

        MagickaRankInfo Own() => client.Ask<Msg_MagcikaRankAck>(MessageID.MSG_MAGICKA_RANK_REQ, new Msg_MagcikaRankReq()).lists.Single(static rival => rival.name == "Crumpet");
    }

    /// <summary>What the game says of the boss, and where he stands then. He stood at level 1, unharmed.</summary>
    [Theory]
    [InlineData(1, 0.5, 1, 0.5)]
    [InlineData(1, 0, 2, 1)]
    [InlineData(1, 7, 1, 1)]
    [InlineData(0, double.NaN, 1, 1)]
    [InlineData(200, 0.1, 3, 0.5)]
    public void The_boss_is_where_the_game_says_as_far_as_that_can_be(int level, double health, int expectedLevel, double expectedHealth)
    {
        MagicDataConfig[] bosses = [.. Enumerable.Range(1, 5).Select(static number => new MagicDataConfig { level = number, bossHp = 1000 })];
        // With at most 2500 damage and 1000 health for each boss, a claim of level 200 ends at
        // level 3 with 500 left: 1000 + 1000 + 500. Health above the full amount is cut to 1000,
        // no health means the next boss unharmed, and a report of level 0 without a number leaves
        // him where he stood.
        Assert.Equal((expectedLevel, expectedHealth * 1000), ValleyRules.Follow((1, 1000), (level, health * 1000), most: 2500, bosses));
    }

    [Fact]
    public void An_arena_week_ends_with_a_letter_and_the_best_move_up()
    {
        server.Change(RoleId, role => role.Get<Roster>().Add(102002).pos = 1);
        var lobby = Arena();
        Assert.Equal((1u, 5u, 1, 0u), (lobby.grade, lobby.times, lobby.playerdata!.heroes.Count, lobby.robot));
        // The opponent in the lobby must be found in the ranking under the same name and rank, and
        // with the same figures.
        var rival = Group().Single(rival => rival.name == lobby.playerdata.name && rival.rank == lobby.ranktarget);
        Assert.Equal((rival.score, rival.total, rival.win), (lobby.playerdata.score, lobby.playerdata.total, lobby.playerdata.win));

        // The line may break before the answer comes: the same report is answered again, and paid once.
        var report = Fight(wins: true);
        var won = Report(report);
        Assert.Equal((0u, 8u, 20u), (won.result, won.object1, won.num1));
        // The report goes out three times in all, and the checks after it still find one victory,
        // one ticket less and one payment of 20.
        Assert.Equal((won.score, won.num2), (Report(report).score, Report(report).num2));
        Assert.Equal(((uint)won.score, 1u, 4u), (Arena().score, Arena().win, Arena().times));
        Assert.Equal("Crumpet", Group().Single(rival => rival.total == 1 && rival.score == won.score).name);
        server.Change(RoleId, role => Assert.Equal(20, role.Get<Wallet>().Has((EItemType)8)));

        // A defeat takes points, and says so.
        var lost = Report(Fight(wins: false));
        // The score in the answer is the change and not the new total, so a defeat makes it
        // negative; the record shows the same number.
        Assert.InRange(lost.score, -15, -5);
        Assert.Equal((lost.score, 6u), (client.Ask<Msg_ArenaRecordAck>(MessageID.MSG_ARENA_RECORD_REQ, new Msg_Request()).records[^1].add, lost.num1));
        // Carries an old seal but not the old contents, and no fight is open, so it passes neither
        // as a repeat nor as a new report.
        Assert.Equal((uint)MessageRetCode.MRC_BATTLE_INVALID_ID, Report(new Msg_ArenaEndReq { bwin = 1, md5 = report.md5 }).result);

        // Far more than one fight brings, so that the role is sure to lead its group when the week
        // ends.
        server.Change(RoleId, role => role.Get<ArenaRun>().Week.Score = 100_000);
        server.Clock.Now += TimeSpan.FromDays(7);
        // The letters don't wait for a visit to the arena.
        client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        var letters = client.Ask<Msg_MailDataAck>(MessageID.MSG_MAIL_DATA_REQ, new Msg_MailDataReq()).MailLists;
        Assert.Equal([12, 2, 1], letters.Select(letter => letter.MailType));
        // The letter in the middle names division and rank, both 1, which the arena repeats later
        // as lastgrade and lastrank.
        Assert.Equal("1|1", letters[1].Content);
        // An empty request takes the contents of all letters, after which the list is empty.
        var items = client.Ask<Msg_MailReceiveAck>(MessageID.MSG_MAIL_RECEIVE_REQ, new Msg_MailReceiveReq()).Items;
        Assert.Contains(items, item => item.ItemID == 102005);
        Assert.Empty(client.Ask<Msg_MailDataAck>(MessageID.MSG_MAIL_DATA_REQ, new Msg_MailDataReq()).MailLists);

        // What the letters said is told in the arena too, even a week later.
        server.Clock.Now += TimeSpan.FromDays(7);
        client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        var next = Arena();
        // A second week has gone by without a visit, yet the division gained and the last rank are
        // still told, and the points begin at 0.
        Assert.Equal((2u, 1u, 1u, 0u), (next.grade, next.lastgrade, next.lastrank, next.score));

        // Nobody is promoted for a week in which he stayed at home.
        server.Clock.Now += TimeSpan.FromDays(7);
        Assert.Equal((2u, 2u, 0u), (Arena().grade, Arena().lastgrade, Arena().lastrank));
    }

    [Fact]
    public void A_new_day_brings_another_rival()
    {
        server.Change(RoleId, static role => role.Get<Roster>().Add(102002).pos = 1);
        ulong rival = Arena().targetid;
        // Asking again on the same day must not exchange the rival; just the new day does.
        Assert.Equal(rival, Arena().targetid);
        server.Clock.Now += TimeSpan.FromDays(1);
        Assert.NotEqual(rival, Arena().targetid);
    }

    [Fact]
    public void Whoever_never_heard_that_his_fight_began_begins_it_without_another_ticket()
    {
        server.Change(RoleId, static role => role.Get<Roster>().Add(102002).pos = 1);
        // The report is thrown away, as if the answer to the start had been lost.
        Fight(wins: true);
        Assert.Equal(0u, Report(Fight(wins: true)).result);
        // Two starts and one report have cost one ticket of five.
        Assert.Equal(4u, Arena().times);
        ReportFromValley(1000, 1, 1);
        // In the valley a start without a report costs nothing; the try is counted when the report
        // comes in.
        Assert.Equal(5u, Valley().times);
        Assert.Equal(0u, client.Ask<Msg_MagickaFinishAck>(MessageID.MSG_MAGICKA_FINISH_REQ, ReportFromValley(1000, 1, 1)).result);
        Assert.Equal(4u, Valley().times);

        // But nobody takes a fight back that he is about to lose.
        Fight(wins: false);
        // A new login lies between the two starts, so the earlier fight isn't begun again but
        // given up. Both cost a ticket: from 4 down to 2.
        client.Dispose();
        client = server.Play("Crumpet").Client;
        Fight(wins: true);
        Assert.Equal(2u, Arena().times);
    }

    [Theory]
    [InlineData(-7)]
    [InlineData(7)]
    public void A_clock_that_was_wrong_for_a_moment_costs_no_arena_week_and_pays_none_twice(int days)
    {
        server.Change(RoleId, static role => role.Get<Roster>().Add(102002).pos = 1);
        var won = Report(Fight(wins: true));
        server.Clock.Now += TimeSpan.FromDays(days);
        // The visit under the wrong clock matters: it makes the server deal with the week that it
        // then sees.
        Arena();
        server.Clock.Now -= TimeSpan.FromDays(days);
        // Back at the right time, the running week must still have its points and its victory, and
        // the division must not have changed.
        Assert.Equal(((uint)won.score, 1u, 1u), (Arena().score, Arena().grade, Arena().win));
        server.Clock.Now += TimeSpan.FromDays(7);
        Arena();
        // With 7 the week may have been settled under the wrong clock already, with -7 it can't
        // have been. Either way one letter comes.
        Assert.Single(client.Ask<Msg_MailDataAck>(MessageID.MSG_MAIL_DATA_REQ, new Msg_MailDataReq()).MailLists, static letter => letter.MailType == 2);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_clock_that_was_wrong_for_a_moment_costs_no_day_in_the_valley_and_pays_none_twice(int days)
    {
        Strike();
        server.Clock.Now += TimeSpan.FromDays(1);
        Strike();
        server.Clock.Now += TimeSpan.FromDays(days);
        // Two days have had a strike. One day ahead, the second day's reward can be fetched; one
        // day back, the first day is running again and has nothing to pay yet.
        Assert.Equal(days == 1 ? 0u : (uint)MessageRetCode.MRC_MAGICKA_RANK_COND, TakeReward());
        server.Clock.Now -= TimeSpan.FromDays(days);
        // Tomorrow's clock has already sent what wasn't fetched.
        Assert.Equal((1000d, days == 1 ? (uint)MessageRetCode.MRC_MAGICKA_RANK_COND : 0u), (Valley().totaldmg, TakeReward()));
        Strike();
        server.Clock.Now += TimeSpan.FromDays(1);
        // On the third day the second day's reward is due. Whoever fetched it under the clock that
        // ran ahead is told so, and otherwise it is paid now.
        Assert.Equal((0d, days == 1 ? (uint)MessageRetCode.MRC_MAGICKA_RANK_GETED : 0u), (Valley().totaldmg, TakeReward()));
        // The first day's reward went out by letter if the clock ran ahead; otherwise it was
        // fetched by hand and needs no letter.
        Assert.Equal(days == 1 ? 1 : 0, CountValleyLetters());

        void Strike() => client.Ask<Msg_MagickaFinishAck>(MessageID.MSG_MAGICKA_FINISH_REQ, ReportFromValley(1000, 1, 1));

        uint TakeReward() => (uint)client.Ask<Msg_MagcikaGetRewardAck>(MessageID.MSG_MAGICKA_GETREWARD_REQ, new Msg_MagcikaGetRewardReq()).result;
    }

    [Fact]
    public void Whoever_stays_away_after_a_day_in_the_valley_gets_its_reward_by_mail()
    {
        client.Ask<Msg_MagickaFinishAck>(MessageID.MSG_MAGICKA_FINISH_REQ, ReportFromValley(1000, 1, 1));
        server.Clock.Now += TimeSpan.FromDays(3);
        // Nothing is left to fetch after three days, and the letter has come once, not once for
        // each day.
        Assert.Equal(0u, Valley().magickastatus);
        Assert.Equal(1, CountValleyLetters());
    }

    /// <summary>Seconds since the last key was used, the keys that are there then, and the refills counted.</summary>
    [Theory]
    [InlineData(599, 0, 0)]
    [InlineData(600, 1, 1)]
    [InlineData(1799, 1, 1)]
    [InlineData(1800, 2, 2)]
    [InlineData(9000, 2, 2)]
    public void Keys_come_back_slower_each_time(int seconds, int held, int refills)
    {
        // The first key takes 600 seconds and the second 1200 more, so they are back after 600 and
        // 1800. No third step follows, so 9000 seconds still give two of three.
        TimeCDConfig[] steps = [new() { cd_time = 600, time_num = 1 }, new() { cd_time = 1200, time_num = 1 }];
        var morning = new DateTimeOffset(2030, 5, 1, 8, 0, 0, TimeSpan.Zero);
        var keys = new RefillingStock();
        keys.Refill(morning, () => 3, steps);
        // Takes keys until none is left, all at the same moment, so the wait is counted from
        // there.
        while (keys.TryTake(morning.ToUnixTimeSeconds()))
        {
        }
        keys.Refill(morning.AddSeconds(seconds), () => 3, steps);
        Assert.Equal((held, refills), (keys.Held, keys.Refills));
        // A new day fills the stock to its limit of 3 and sets the count of refills back to 0.
        keys.Refill(morning.AddDays(1), () => 3, steps);
        Assert.Equal((3, 0), (keys.Held, keys.Refills));
    }

    private int CountValleyLetters() =>
        client.Ask<Msg_MailDataAck>(MessageID.MSG_MAIL_DATA_REQ, new Msg_MailDataReq()).MailLists.Count(static letter => letter.MailType == 3);

    /// <summary>
    /// Asks for a room's offer; the fight itself needs a start request as well.
    /// </summary>
    private Msg_CastleDataAck Enter(uint castle, uint room) =>
        client.Ask<Msg_CastleDataAck>(MessageID.MSG_CASTLE_DATA_REQ, new Msg_CastleDataReq { castleid = castle, castleapart = room });

    private Msg_CastleEndAck Fight(uint room, uint apartment, bool win)
    {
        var start = client.Ask<Msg_CastleStartAck>(MessageID.MSG_CASTLE_START_REQ, new Msg_CastleStartReq { castleid = 1, castleapart = room, id = apartment });
        // The md5 field first carries the code from the start, so that the hash over the whole
        // message depends on it; then the hash takes its place. A field changed after that would
        // no longer fit the seal.
        var report = new Msg_CastleEndReq { castleid = 1, castleapart = room, id = apartment, win = win ? 1u : 0u, md5 = start.randcode.ToString() };
        report.md5 = EXTool.GetProtoMD5(report);
        return client.Ask<Msg_CastleEndAck>(MessageID.MSG_CASTLE_END_REQ, report);
    }

    private Msg_MagickaFinishReq ReportFromValley(double damage, uint level, double health)
    {
        var start = client.Ask<Msg_MagickaStartAck>(MessageID.MSG_MAGICKA_START_REQ, new Msg_MagickaStartReq());
        var report = new Msg_MagickaFinishReq { damage = damage, level = level, hp = health, md5 = start.randcode.ToString() };
        report.md5 = EXTool.GetProtoMD5(report);
        return report;
    }

    private Msg_MagickaDataAck Valley() => client.Ask<Msg_MagickaDataAck>(MessageID.MSG_MAGICKA_DATA_REQ, new Msg_MagickaDataReq());

    private Msg_ArenaOpenAck Arena() => client.Ask<Msg_ArenaOpenAck>(MessageID.MSG_ARENA_OPENUI_REQ, new Msg_Request());

    private List<AreanRankData> Group() => client.Ask<Msg_ArenaRankListAck>(MessageID.MSG_ARENA_RANKLIST_REQ, new Msg_Request()).lists;

    /// <summary>Begins a fight and returns its sealed report.</summary>
    private Msg_ArenaEndReq Fight(bool wins)
    {
        // The rival is asked for right before the start, since the target changes with the day.
        var start = client.Ask<Msg_ArenaStartAck>(MessageID.MSG_ARENA_START_REQ, new Msg_ArenaStartReq { targetid = Arena().targetid });
        var report = new Msg_ArenaEndReq { bwin = wins ? 1u : 0u, second = 20, md5 = start.randcode.ToString() };
        report.md5 = EXTool.GetProtoMD5(report);
        return report;
    }

    /// <summary>
    /// Sends the report as it is and leaves it unchanged, so the same one can be sent again to play
    /// a lost answer.
    /// </summary>
    private Msg_ArenaEndAck Report(Msg_ArenaEndReq report) => client.Ask<Msg_ArenaEndAck>(MessageID.MSG_ARENA_END_REQ, report);
}
