/*
 * Talks to the guild part of a local server through two clients, founder and other, without any
 * game window. Enter logs both in and notes their role ids; whoever restarts the server disposes
 * the old clients first and calls Enter again. LetPass moves the server's clock and then sends the
 * heartbeats that make the server act on it. Answers are read with small helpers that ask anew
 * each time, and where no message would do, a test changes the server's state from inside or
 * writes it into the database.
 */
using LocalServer.Player;
using LocalServer.Social;
using Microsoft.Data.Sqlite;

namespace GameTests.Social;

/// <summary>Guilds as their server keeps them, from the first application to the share of the week's chest.</summary>
public sealed class GuildTests : IAsyncLifetime
{
    /// <summary>
    /// The mail type by which TakeChests tells chest letters from other mail. The content of such a
    /// letter is the level of the chest.
    /// </summary>
    private const int ChestLetter = 8;

    private TestServer server = null!;
    private TestClient founder = null!;
    private TestClient other = null!;
    private ulong founderId;
    private ulong otherId;

    /// <summary>
    /// Runs before each test on a fresh instance of the class, so guilds, clock and wallets don't
    /// carry over from one test to the next.
    /// </summary>
    public async Task InitializeAsync()
    {
        server = await TestServer.StartAsync();
        Enter();
    }

    /// <summary>
    /// The clients go before the server they are connected to. A test that disposed them on its way
    /// has put new ones in their place with Enter.
    /// </summary>
    public async Task DisposeAsync()
    {
        founder.Dispose();
        other.Dispose();
        await server.DisposeAsync();
    }

    [Fact]
    public async Task A_guild_grows_keeps_its_rules_and_outlives_the_server()
    {
        Assert.Equal(0ul, Data(founder).guildid);
        // The name is checked before the price. The wallet can't pay yet, but a malformed or taken
        // name is reported as such, and only a good one gets as far as the missing money.
        Assert.Equal((int)MessageRetCode.MRC_GUILD_NAME_FMT, Found("<b>"));
        Assert.Equal((int)MessageRetCode.MRC_GUILD_NAME_FMT, Found("@Naptime"));
        Assert.Equal((int)MessageRetCode.MRC_GUILD_NAME_EXIST, Found("mop hiders"));
        Assert.Equal((int)MessageRetCode.MRC_NOT_ENOUGH_ITEM, Found("Late Risers"));
        GiveMagina();
        Assert.Equal(0, Found("Late Risers"));
        ulong id = Data(founder).guildid;

        // Here 1 means that the application waits for an answer. A guild that takes everybody
        // answers 2 instead.
        Assert.Equal(1u, Apply(other, id).joined);
        // An applicant is no member yet: he has no guild to change and sees no records. Once he is
        // let in, the same request fails for his rank instead.
        Assert.Equal((uint)MessageRetCode.MRC_GUILD_NOT_FIND, other.Ask<Msg_GuildSetAck>(MessageID.MSG_GUILD_SET_REQ, new Msg_GuildSetReq()).result);
        Assert.Empty(Records(other, id));
        Assert.Equal("Other", founder.Told<Msg_GuildDataAck>(MessageID.MSG_GUILD_DATA_ACK)!.lists.Single().name);
        Assert.Equal(0ul, founder.Ask<Msg_GuildExamineAck>(MessageID.MSG_GUILD_EXAMINE_REQ, new Msg_GuildExamineReq { roleid = otherId }).result);
        Assert.NotNull(other.Told<Msg_Request>(MessageID.MSG_GUILD_JOIN_NTF));
        Assert.Equal((uint)MessageRetCode.MRC_GUILD_NOT_MANAGER, other.Ask<Msg_GuildSetAck>(MessageID.MSG_GUILD_SET_REQ, new Msg_GuildSetReq()).result);

        Assert.Equal(0u, Appoint(founder, otherId, EGuildPos.EGP_VICELEADER));
        Assert.Equal((uint)MessageRetCode.MRC_GUILD_POS_ERROR, Throw(other, founderId));
        Assert.Equal((uint)MessageRetCode.MRC_GUILD_NOT_LEADER, Appoint(other, founderId, EGuildPos.EGP_LEADER));
        // Appointing a leader hands over the post. The founder drops to position 0, which is why
        // his attempt to throw the new leader out is refused.
        Assert.Equal(0u, Appoint(founder, otherId, EGuildPos.EGP_LEADER));
        Assert.Equal(("Other", 0, 2u), (Data(founder).leadname, Data(founder).pos, Data(founder).num));
        Assert.Equal((uint)MessageRetCode.MRC_GUILD_NOT_MANAGER, Throw(founder, otherId));
        // Records come oldest first, with the one who acted and the one it was done to. The
        // refused attempts above have left no entry.
        var records = Records(founder, id);
        Assert.Equal(
            [(EGuildRecord.EGR_CREATE, "Founder", ""), (EGuildRecord.EGR_ADD, "Other", ""), (EGuildRecord.EGR_POS1, "Founder", "Other"), (EGuildRecord.EGR_POS4, "Founder", "Other")],
            records.Select(static record => ((EGuildRecord)record.operate, record.name, record.targetname)));

        // The connections would not outlive the restart. Enter logs in under the same names and
        // gets the same roles, so the guild can be found again.
        founder.Dispose();
        other.Dispose();
        await server.StartAgainAsync();
        Enter();
        Assert.Equal("Late Risers", Data(founder).name);
        Assert.Equal(0u, founder.Ask<Msg_GuildQuitAck>(MessageID.MSG_GUILD_QUIT_REQ, new Msg_GuildQuitAck()).result);
        Assert.Equal(0ul, Data(founder).guildid);
    }

    [Fact]
    public void Who_finds_the_guild_full_waits_for_a_place()
    {
        GiveMagina();
        Found("Late Risers");
        ulong own = Data(founder).guildid;
        Apply(other, own);
        FillAsync(own);
        Assert.Equal((ulong)MessageRetCode.MRC_GUILD_FULL, LetIn());
        // Being refused for want of room doesn't use up the application, which stays on the list.
        Assert.Equal("Other", Assert.Single(Data(founder).lists).name);

        // Wants a guild that decides about applicants itself. The founder's own also asks for
        // applications, so it is ruled out by its leader's name.
        ulong neighbours = Offers().Find(static guild => guild.autojoin == 0 && guild.leadname != "Founder")!.guildid;
        Apply(other, neighbours);
        var guests = FillAsync(neighbours);
        // The same five minutes let the applicant in further down, once there is room. Here it is
        // the full guild alone that keeps him waiting.
        LetPass(TimeSpan.FromMinutes(5));
        Assert.Equal(0ul, Data(other).guildid);
        // Takes out exactly the guests that were put in, which frees their places without touching
        // the other members.
        server.Change(otherId, role => guests.ForEach(guest => server.Part<Guilds>().Find(role, neighbours).Members.Remove(guest)));
        LetPass(TimeSpan.FromMinutes(5));
        Assert.Equal(neighbours, Data(other).guildid);

        ulong LetIn() => founder.Ask<Msg_GuildExamineAck>(MessageID.MSG_GUILD_EXAMINE_REQ, new Msg_GuildExamineReq { roleid = otherId }).result;

        // Returns only after the guests are in, despite its name. The list is assigned inside the
        // callback, so Change has to have run it before the return.
        List<ulong> FillAsync(ulong id)
        {
            var guests = new List<ulong>();
            server.Change(founderId, role =>
            {
                var guild = server.Part<Guilds>().Find(role, id);
                // One guest for each free place: with 3 free these are the neighbours at 1901,
                // 1902 and 1903. They are put in directly, without applying.
                guests = [.. Enumerable.Range(1, server.Part<Guilds>().CountFree(guild)).Select(static place => Neighbours.At(place + 1900))];
                guests.ForEach(guest => guild.Members[guest] = new GuildMember());
            });
            return guests;
        }
    }

    [Fact]
    public void What_was_given_stays_with_the_role_and_another_guild_brings_no_second_sign_in()
    {
        var open = Offers().Where(static guild => guild.autojoin == 1).ToArray();
        Assert.Equal(2u, Apply(founder, open[0].guildid).joined);
        Assert.Equal(0u, SignIn());
        founder.Ask<Msg_GuildQuitAck>(MessageID.MSG_GUILD_QUIT_REQ, new Msg_GuildQuitAck());
        // Asked after leaving, so the 50 from the sign-in has to be kept with the role and not
        // with the guild.
        Assert.Equal(50ul, founder.Ask<Msg_GuildListAck>(MessageID.MSG_GUILD_LIST_REQ, new Msg_GuildListAck()).exp);
        Apply(founder, open[1].guildid);
        // The day is still the same, so a new guild gives no second sign-in.
        Assert.Equal((uint)MessageRetCode.MRC_GUILD_SIGN_LIMIT, SignIn());
    }

    [Fact]
    public void Neighbours_are_people_like_others()
    {
        var offers = Offers();
        Assert.Equal(25, offers.Count);
        Assert.Contains(offers, static guild => guild.autojoin == 0);
        var everybody = offers.SelectMany(guild => Members(guild.guildid)).ToArray();
        // Equal counts mean that no neighbour belongs to two guilds.
        Assert.Equal(everybody.Length, everybody.DistinctBy(static member => member.roleid).Count());
        Assert.All(offers, guild => Assert.Single(Members(guild.guildid), static member => member.pos == (uint)EGuildPos.EGP_LEADER));
        // Members can't have brought more than their guild has, though it may have more than they
        // brought, from people who left. The casts are there because Sum takes no ulong.
        Assert.All(offers, guild => Assert.InRange(Members(guild.guildid).Sum(static member => (long)member.exp), 1, (long)guild.exp));
        Assert.All(offers, guild => Assert.Distinct(Members(guild.guildid).Select(static member => member.name)));
        // Offline 0 means present. Of 600 people between 20 and 200 have to be there, and the
        // longest absence lies between an hour and two days, in seconds.
        Assert.InRange(everybody.Count(static member => member.offline == 0), everybody.Length / 30, everybody.Length / 3);
        Assert.InRange(everybody.Max(static member => member.offline), 3600u, 2 * 86400u);
    }

    [Fact]
    public async Task Neighbours_come_by_and_answer()
    {
        // The money is given before the restart and has to survive it, for the guild is founded
        // afterwards.
        GiveMagina();
        await StartWithNewsAsync();
        Assert.Equal(0, Found("Late Risers"));
        LetPass(TimeSpan.FromMinutes(15));
        var applicant = Assert.Single(founder.Told<Msg_GuildDataAck>(MessageID.MSG_GUILD_DATA_ACK)!.lists);
        Assert.Equal(0ul, founder.Ask<Msg_GuildExamineAck>(MessageID.MSG_GUILD_EXAMINE_REQ, new Msg_GuildExamineReq { roleid = applicant.roleid }).result);
        Assert.Contains(Members(Data(founder).guildid), member => member.name == applicant.name);

        var choosy = Offers().Find(static guild => guild.autojoin == 0 && guild.leadname != "Founder")!;
        Assert.Equal(1u, Apply(other, choosy.guildid).joined);
        // Looked at before the clock moves, to show that the answer takes its time and isn't given
        // along with the application.
        Assert.Null(other.Told<Msg_Request>(MessageID.MSG_GUILD_JOIN_NTF));
        LetPass(TimeSpan.FromMinutes(5));
        Assert.NotNull(other.Told<Msg_Request>(MessageID.MSG_GUILD_JOIN_NTF));
        Assert.Equal(choosy.guildid, Data(other).guildid);

        // The leader throws his only companion out and goes: nobody is left, and the others' ranking stands.
        Assert.Equal(0u, Throw(founder, applicant.roleid));
        founder.Ask<Msg_GuildQuitAck>(MessageID.MSG_GUILD_QUIT_REQ, new Msg_GuildQuitAck());
        Assert.Equal(25, founder.Ask<Msg_GuildRankAck>(MessageID.MSG_GUILD_RANK_REQ, new Msg_GuildRankAck()).lists.Count);
    }

    [Fact]
    public void A_guild_always_has_a_leader()
    {
        // The first member has far more experience, the second the higher position. Position
        // decides, and experience doesn't make up for it.
        var guild = new Guild { Members = { [1] = new GuildMember { Experience = 900 }, [2] = new GuildMember { Position = (int)EGuildPos.EGP_ELITE } } };
        GuildRules.ChooseLeader(guild);
        Assert.Equal(2ul, guild.Leader);
        guild.Members.Remove(2);
        GuildRules.ChooseLeader(guild);
        Assert.Equal(1ul, guild.Leader);
    }

    /// <summary>The chest gives energy stones from level 3 on, and they should be had from the first week on.</summary>
    [Fact]
    public async Task The_chest_grows_with_the_guild()
    {
        await StartWithNewsAsync();
        Apply(founder, Offers().First(static guild => guild.autojoin == 1).guildid);
        var levels = new List<int>();
        // Half a year, that is 182 days or 26 weeks, passed day by day because a sign-in counts
        // once a day. One chest a week makes 26 letters, the first of level 3 and the last of
        // level 5.
        for (int day = 0; day < 26 * 7; day++)
        {
            LetPass(TimeSpan.FromDays(1));
            SignIn();
            levels.AddRange(TakeChests());
        }
        Assert.Equal((26, 3, 5), (levels.Count, levels[0], levels[^1]));
    }

    [Fact]
    public async Task People_of_a_full_guild_stay_for_a_while_and_who_has_left_doesnt_come_back()
    {
        await StartWithNewsAsync();
        ulong guild = Offers().First(static guild => guild.autojoin == 1).guildid;
        Apply(founder, guild);
        for (int day = 0; day < 60; day++)
            LetPass(TimeSpan.FromDays(1));
        // A neighbour who came back and left again would appear twice among these records, which
        // the comparison by name below would show.
        var leavers = Records(founder, guild).Where(static news => news.operate == (uint)EGuildRecord.EGR_QUIT).ToArray();
        Assert.InRange(leavers.Length, 10, 25);
        Assert.Equal(leavers.Length, leavers.DistinctBy(static news => news.name).Count());
    }

    [Fact]
    public void Each_Monday_pays_one_chest_whatever_the_clock_does_and_whoever_goes_takes_his()
    {
        Apply(founder, Offers().First(static guild => guild.autojoin == 1).guildid);
        // A week on pays, a week back doesn't, and returning to the week already paid doesn't
        // either; only the next new one does. Select is lazy, so the weeks pass while the results
        // are compared.
        Assert.Equal([1, 0, 0, 1], new[] { 7, -7, 7, 7 }.Select(days =>
        {
            LetPass(TimeSpan.FromDays(days));
            Data(founder);
            return TakeChests().Length;
        }));

        // The clock moves without a heartbeat, so quitting is the first thing the server hears in
        // the new week. The chest that has fallen due must still be sent.
        server.Clock.Now += TimeSpan.FromDays(7);
        founder.Ask<Msg_GuildQuitAck>(MessageID.MSG_GUILD_QUIT_REQ, new Msg_GuildQuitAck());
        Data(founder);
        Assert.Single(TakeChests());
    }

    /// <summary>Worlds from before knew invented members by their places, and counted positions in another order.</summary>
    [Fact]
    public async Task An_older_world_gets_the_new_guilds_and_keeps_its_own()
    {
        // Clients and server have to be gone before the database is written, so that the running
        // server neither misses the change nor writes over it.
        founder.Dispose();
        other.Dispose();
        await server.StopAsync();
        // Both guilds are dated with the server's present day, so that loading them brings no days
        // to catch up on.
        int day = DateOnly.FromDateTime(server.Clock.Now.Date).DayNumber;
        // With three dollar signs only triple braces are filled in, and the single ones stay JSON.
        // Here position 1 still means the leader, operation 6 the appointment of a deputy, and
        // Robots holds places instead of member ids.
        Store($$$"""
            {"Guilds":[
                {"Id":1,"Name":"Odd Socks","Icon":140003,"TakesEverybody":true,"Members":{},"Robots":[40,41,7],"Applications":[],"Records":[],"Experience":900,"ChestExperience":0,"Day":{{{day}}}},
                {"Id":2,"Name":"Late Risers","Icon":140001,"TakesEverybody":true,"Notice":"Hush","Members":{"{{{founderId}}}":{"Position":1,"Experience":30,"ChestExperience":10,"OwedChest":-1}},
                 "Robots":[1,2],"Applications":[],"Records":[{"name":"Founder","operate":6,"targetname":"Plum","timestamp":5}],"Experience":90,"ChestExperience":10,"Day":{{{day}}}}
            ],"LastId":2}
            """);
        await server.StartAgainAsync();
        Enter();
        var offers = Offers();
        // With 25 introduced guilds and one without an introduction, the stored ones were not
        // simply added to the new 25.
        Assert.Equal(26, offers.Count);
        Assert.Equal(25, offers.Count(static guild => guild.intro.Length > 0));
        // The number 3 is the founder and the two robots, who have become members. His old
        // position 1 now reads as leader.
        Assert.Equal(("Late Risers", "Hush", 3u, (int)EGuildPos.EGP_LEADER), (Data(founder).name, Data(founder).notice, Data(founder).num, Data(founder).pos));
        // Some neighbours have signed in since midnight.
        Assert.All(Members(2), static member => Assert.Equal(30ul, member.exp % GuildRules.SignIn));
        Assert.Equal((uint)EGuildRecord.EGR_POS1, Records(founder, 2).Single().operate);
        // The neighbour at place 1 was among the stored robots, so none of the new guilds may have
        // him as well.
        Assert.Single(offers.SelectMany(guild => Members(guild.guildid)), static member => member.roleid == Neighbours.At(1));
    }

    private static Msg_GuildDataAck Data(TestClient client) => client.Ask<Msg_GuildDataAck>(MessageID.MSG_GUILD_DATA_REQ, new Msg_GuildDataAck());

    private static List<GuildRecordData> Records(TestClient client, ulong guild) =>
        client.Ask<Msg_GuildRecordAck>(MessageID.MSG_GUILD_RECORD_REQ, new Msg_GuildRecordReq { guildid = guild }).lists;

    private static Msg_GuildApplyAck Apply(TestClient client, ulong guild) =>
        client.Ask<Msg_GuildApplyAck>(MessageID.MSG_GUILD_APPLY_REQ, new Msg_GuildApplyReq { guildid = guild });

    /// <summary>The server sees to everybody at each heartbeat.</summary>
    private void LetPass(TimeSpan time)
    {
        // The clock goes first, or the heartbeats would find the old time. Both clients send one,
        // so that the affairs of both roles are seen to.
        server.Clock.Now += time;
        foreach (var client in (TestClient[])[founder, other])
            client.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
    }

    /// <summary>The levels of the chests that came by mail since the last time.</summary>
    private int[] TakeChests()
    {
        int[] levels = [.. founder.Notices.Where(static notice => notice.Header.Id == MessageID.MSG_MAIL_CHANGE_NTY)
            .SelectMany(static notice => MessageCodec.Deserialize<MailChangeNty>(notice.Body).ChangeLists)
            .Where(static letter => letter.MailType == ChestLetter).Select(static letter => int.Parse(letter.Content, System.Globalization.CultureInfo.InvariantCulture))];
        // Drops all the founder's notices, not just the mail, so that the next call finds only
        // newer letters.
        founder.Notices.Clear();
        return levels;
    }

    private static uint Appoint(TestClient client, ulong member, EGuildPos position) =>
        client.Ask<Msg_GuildPosAck>(MessageID.MSG_GUILD_POS_REQ, new Msg_GuildPosReq { roleid = member, pos = (ulong)position }).result;

    private static uint Throw(TestClient client, ulong member) =>
        client.Ask<Msg_GuildKickAck>(MessageID.MSG_GUILD_KICK_REQ, new Msg_GuildKickReq { roleid = member }).result;

    /// <summary>
    /// Callers must have disposed earlier clients, as these fields are simply overwritten.
    /// </summary>
    private void Enter()
    {
        (founder, var first) = server.Play("Founder");
        (other, var second) = server.Play("Other");
        (founderId, otherId) = (first.RoleID, second.RoleID);
    }

    /// <summary>
    /// The flag is set before the server starts again. The roles persist, so what they were given
    /// earlier is still theirs.
    /// </summary>
    private async Task StartWithNewsAsync()
    {
        founder.Dispose();
        other.Dispose();
        server.HasNews = true;
        await server.StartAgainAsync();
        Enter();
    }

    private void GiveMagina() => server.Change(founderId, static role => role.Get<Wallet>().Amounts[(int)EItemType.EIT_MONEY_MAGICKA] = 3000);

    /// <summary>
    /// Replaces the whole stored state of the guilds and must run while the server is stopped. The
    /// key is built from the server of some stored role; without a role nothing is inserted and the
    /// assertion fails. Pooling is off so that the file is released on disposal.
    /// </summary>
    private void Store(string hall)
    {
        using var database = new SqliteConnection($"Data Source={Path.Combine(server.Folder, "players.db")};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = "INSERT OR REPLACE INTO state SELECT 'world ' || server, 'guilds', $hall FROM role LIMIT 1";
        command.Parameters.AddWithValue("$hall", hall);
        Assert.Equal(1, command.ExecuteNonQuery());
    }

    private List<GuildListData> Offers() => founder.Ask<Msg_GuildListAck>(MessageID.MSG_GUILD_LIST_REQ, new Msg_GuildListAck()).lists;

    private List<GuildMemeberData> Members(ulong guild) =>
        founder.Ask<Msg_GuildMemberAck>(MessageID.MSG_GUILD_MEMBER_REQ, new Msg_GuildMemberReq { guildid = guild }).lists;

    private uint SignIn() => founder.Ask<Msg_GuildSignAck>(MessageID.MSG_GUILD_SIGN_REQ, new Msg_GuildSignAck()).result;

    private int Found(string name) =>
        founder.Ask<Msg_GuildCreateAck>(MessageID.MSG_GUILD_CREATE_REQ, new Msg_GuildCreateReq { name = name, icon = 140001 }).result;
}
