/*
 * Goes through the guild windows by clicking and typing in a running game, against a local server.
 * Each test starts with Play, which prepares a role rich enough to found a guild and starts the
 * game. Clicks are answered only later, so the tests wait for a view, a row or a change in the
 * model before the next step. Other people act past the windows, through a second client or by
 * changing the server's guilds directly.
 */
using System.Numerics;
using LocalServer;
using LocalServer.Player;
using LocalServer.Social;

namespace GameTests.Social;

/// <summary>A player's way through guilds, clicked in their windows.</summary>
public sealed class GuildWindowTests : PlayedTest
{
    /// <summary>
    /// Stays null in tests without a second player.
    /// </summary>
    private TestClient? neighbour;

    private static GuildModel Model => HotFixMode.GameModel.GetModel<GuildModel>();

    /// <summary>
    /// The neighbour's connection is closed before the base class takes down the rest.
    /// </summary>
    public override async Task DisposeAsync()
    {
        neighbour?.Dispose();
        await base.DisposeAsync();
    }

    [Fact]
    public void A_player_founds_a_guild_takes_somebody_in_promotes_him_hands_over_and_leaves()
    {
        Play();
        var list = Open(Game.WaitForView("MainView"), "gonghui", "GuildListView");
        Game.WaitUntil(() => Rows(list).Length > 0, "guilds are offered");
        var create = Open(list, "Createbtn", "GuildCreateView");
        Game.Fill(create.Widget("InputField"), "<b>Crumbs & Sons and Daughters");
        // The field keeps 14 characters, tag and blanks included, and cuts off the rest while
        // typing.
        Assert.Equal("<b>Crumbs & So", create.Widget("InputField").GetComponent<InputField>()!.Value);
        Found(create);
        Game.WaitForTip("Msg_RecCode_1102");
        // The refusal leaves the window open, so another name can be tried in it.
        Game.Hand.Click(create.Widget("Cancelbtn"));
        Game.Fill(create.Widget("InputField"), "UI_Go");
        Found(create);

        var guild = Game.WaitForView("GuildView");
        Game.WaitUntil(() => guild.Widget("InfoView").ActiveSelf, "the new guild shows itself");
        // The list has to close by itself once there is a guild.
        Assert.Null(Game.FindView("GuildListView"));
        Assert.Equal("UI_Go", guild.Widget("Guildname").ReadText());

        (neighbour, _) = server.Play("Plum");
        neighbour.Ask<Msg_GuildApplyAck>(MessageID.MSG_GUILD_APPLY_REQ, new Msg_GuildApplyReq { guildid = Model.guildData.guildid });
        var info = guild.Widget("InfoView");
        Game.WaitUntil(() => info.Widget("infoputin").ActiveSelf, "somebody is at the door");
        var requests = Open(info, "PutInbtn", "GuildPutInView");
        Game.Hand.Click(Rows(requests).Single().Widget("Consentbtn"));
        Game.WaitUntil(() => Rows(requests).Length == 0, "he is in");
        Game.Hand.Click(requests.Widget("CloseBtn"));

        Game.Hand.Seconds(0.5);
        Game.Hand.Click(guild.Widget("memberbtn"));
        var members = guild.Widget("MemberView");
        Game.WaitUntil(() => Rows(members).Length == 2, "both are listed");
        // The neighbour signs in on his own connection, and the founder's open list has to show it
        // without being asked again.
        neighbour.Ask<Msg_GuildSignAck>(MessageID.MSG_GUILD_SIGN_REQ, new Msg_GuildSignAck());
        Game.WaitUntil(() => Rows(members)[1].Widget("Exp").ReadText() == "50", "his biscuits have come");
        Manage(members, "SetBtn1");
        Game.WaitUntil(() => Model.members[1].pos == (uint)EGuildPos.EGP_VICELEADER, "he is deputy");
        // The same button means the next step up: for a deputy it hands over the leadership, which
        // is why a question comes first this time.
        Manage(members, "SetBtn1");
        var question = Game.WaitForView("DialogOKCancelView");
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(question.Widget("confrimbtn"));
        Game.WaitUntil(() => Model.guildData.leadname == "Plum", "he leads");
        // The buttons disappear with the founder's rank. Both rows are checked, his own and that
        // of the new leader.
        Game.WaitUntil(() => Rows(members).All(static row => !row.Widget("setbtn").ActiveSelf), "the founder manages nobody any more");
        Assert.False(guild.Widget("Title1").ActiveSelf);

        Game.Hand.Seconds(0.5);
        Game.Hand.Click(Open(guild, "Exitbtn", "GuildQuitView").Widget("AffirmBtn"));
        Game.WaitForView("GuildListView");
        Assert.Null(Game.FindView("GuildQuitView"));
        Game.WaitUntil(static () => !Model.HasGuild, "he has left");
    }

    [Fact]
    public void Somebody_looks_into_a_guild_thinks_about_it_and_is_let_in()
    {
        Play();
        var list = Open(Game.WaitForView("MainView"), "gonghui", "GuildListView");
        Game.WaitUntil(() => Rows(list).Length > 0, "guilds are offered");
        int place = Model.GuildList.FindIndex(static guild => guild.autojoin == 0);
        var wanted = Model.GuildList[place];
        // Rows are 166 high, so place 3 begins at 498. Rows out of sight can't be found or
        // clicked, hence the scrolling, and each row is named after its place.
        list.Widget("Scroll View").GetComponent<ScrollView>()!.ContentPosition = new Vector2(0, place * 166);
        Game.Hand.Frames(2);
        Game.Hand.Click(Rows(list).Single(row => row.Name == $"{place}"));
        var members = Game.WaitForView("GuildView").Widget("MemberView");
        Game.WaitUntil(() => Rows(members).Length > 0, "its members are listed");
        Game.Hand.Click(Rows(members)[0]);
        var profile = Game.WaitForView("RoleInfoView");
        Game.Hand.Seconds(0.5);
        Assert.Equal(Rows(members)[0].Widget("name").ReadText(), profile.Widget("RoleInfo").Widget("role").Widget("name").ReadText());
        Game.Hand.Click(profile.Widget("exitbtn"));

        Apply(members);
        // The entry was taken from the model before applying and is watched from here on, so the
        // model has to change that very object and not replace it.
        Game.WaitUntil(() => wanted.apply == 1, "the list knows of it");
        Game.WaitUntil(() => Game.FindView("AutoTipView") is null, "the tip is gone");
        Game.Hand.Click(members.Widget("Cancelbtn"));
        Game.WaitUntil(() => wanted.apply == 0, "it is taken back");
        // Whoever takes an application back has to wait before the next. After 4 seconds the
        // button is still hidden, and after 6 it can be used again.
        Game.Hand.Seconds(4);
        Assert.False(members.Widget("PutInbtn").ActiveSelf);
        Game.Hand.Seconds(2);
        Apply(members);
        Game.WaitUntil(() => wanted.apply == 1, "it lies there again");

        // Gives the guild's leader time to decide. Nothing more is clicked: the open window has to
        // turn from a visitor's view into a member's by itself.
        server.Clock.Now += TimeSpan.FromMinutes(5);
        Game.WaitUntil(() => Model.HasGuild, "he is let in");
        Game.WaitUntil(() => Game.FindView("GuildView")?.Widget("InfoView").ActiveSelf == true, "the guild shows what only members see");
        Assert.Null(Game.FindView("GuildListView"));
        Assert.Equal(wanted.name, Model.guildData.name);
    }

    /// <summary>The news came while the list was loading.</summary>
    [Fact]
    public void Whoever_has_a_guild_by_now_finds_it_in_place_of_the_list()
    {
        ulong player = Play();
        // No reminder to sign in tells of the guild again.
        server.Change(player, role => role.Get<GuildSignIn>().LastDay = server.Clock.Today);
        Model.SendGuildCreate(140001, "Crumbs", 0, 0);
        Game.WaitUntil(() => Model.HasGuild, "the guild is founded");
        Game.Hand.Seconds(1);
        // Asks for the list on purpose. It has to notice the guild and give way to the other
        // window.
        HotFixMode.UI.Open<GuildListView>();
        Game.WaitForView("GuildView");
        Assert.Null(Game.FindView("GuildListView"));
    }

    [Fact]
    public void The_open_window_counts_the_last_hour_of_the_chest()
    {
        // A Sunday at 23:10, so 50 minutes are left until the week ends. The clock is set before
        // the game starts, so that the login already finds this time.
        server.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(EXTool.GetTimeStamp(new DateTime(2030, 5, 5, 23, 10, 0)));
        Play();
        Model.SendGuildCreate(140001, "Crumbs", 0, 0);
        Game.WaitUntil(() => Model.HasGuild, "the guild is founded");
        var info = Open(Game.WaitForView("MainView"), "gonghui", "GuildView").Widget("InfoView");
        Game.WaitUntil(() => Rows(info).Length == 1, "its log tells of it");
        Assert.Equal(("Resets in 50 min", "0 min ago"), Times());
        server.Clock.Now += TimeSpan.FromMinutes(20);
        // The open window is not touched. Within these 61 seconds it has to renew its texts
        // itself: 50 minutes less 20 leave 30, and the record is 20 minutes old.
        Game.Hand.Seconds(61);
        Assert.Equal(("Resets in 30 min", "20 min ago"), Times());

        (string, string) Times() => (info.Widget("Time").ReadText(), Rows(info)[0].Widget("time").ReadText());
    }

    [Fact]
    public void The_next_chest_has_the_same_room_whenever_somebody_looks_at_it()
    {
        Play();
        HotFixMode.UI.Open<GuildBoxView>();
        var chest = Game.WaitForView("GuildBoxView");
        Game.Hand.Seconds(0.5);
        var next = chest.Widget("next");
        // Measured before the click, to compare with the height after the explanation has been
        // asked for.
        float room = next.Transform.Height;
        Game.Hand.Click(chest.Widget("Explainbtn"));
        Assert.Equal((true, room), (next.ActiveSelf, next.Transform.Height));
    }

    [Fact]
    public void News_of_the_guild_leave_alone_what_its_leader_writes()
    {
        Play();
        Model.SendGuildCreate(140001, "Crumbs", 0, 0);
        Game.WaitUntil(() => Model.HasGuild, "the guild is founded");
        var guild = Open(Game.WaitForView("MainView"), "gonghui", "GuildView");
        var notice = guild.Widget("notice");
        Game.Hand.Click(notice.Widget("pen"));
        // Types 63 characters into a field that holds 50. The tag takes 3 of them, which leaves 47
        // for the rest.
        Game.Hand.Type("<b>" + new string('饼', 60));
        Game.WaitUntil(() => guild.Widget("explain").ReadText() == "Room left: 0", "it is full");

        // The news must arrive while the text is still being edited, before Enter. A different
        // object in the model shows that the answer is there.
        var before = Model.guildData;
        Model.SendGuildData();
        Game.WaitUntil(() => Model.guildData != before, "there are news");
        Game.Hand.PressKey(EditKey.Enter);
        Game.WaitUntil(() => Model.guildData.notice == "<b>" + new string('饼', 47), "it is kept");
        Assert.Equal(Model.guildData.notice, notice.Widget("field").ReadText());
    }

    [Fact]
    public void What_a_leader_writes_stays_when_he_changes_the_door_before_the_server_has_heard_of_it()
    {
        Play();
        Model.SendGuildCreate(140001, "Crumbs", 0, 0);
        Game.WaitUntil(() => Model.HasGuild, "the guild is founded");
        var guild = Open(Game.WaitForView("MainView"), "gonghui", "GuildView");
        var info = guild.Widget("InfoView");
        // While the server is silent the model can't learn of the new notice. A change of the door
        // that sent the old notice along would wipe out "Hush".
        using (server.FallSilent())
        {
            Game.Hand.Click(guild.Widget("notice", "pen"));
            Game.Hand.Type("Hush");
            Game.Hand.Click(info.Widget("AlterBtn"));
            Game.Hand.Click(info.Widget("hidetoggle"));
            Game.Hand.Click(info.Widget("AffirmBtn"));
        }
        Game.WaitUntil(() => Model.guildData.hide == 1, "the guild is hidden");
        Assert.Equal("Hush", Model.guildData.notice);
    }

    [Fact]
    public void Whoever_comes_into_a_guild_or_out_of_it_while_the_line_is_broken_sees_it_afterwards()
    {
        ulong player = Play();
        var list = Open(Game.WaitForView("MainView"), "gonghui", "GuildListView");
        Game.WaitUntil(() => Rows(list).Length > 0, "guilds are offered");
        ulong wanted = Model.GuildList[0].guildid;
        WhileAway((guilds, role) => guilds.Join(guilds.Find(role, wanted), role, EGuildPos.EGP_MEMBER));
        var info = Game.WaitForView("GuildView").Widget("InfoView");
        Game.WaitUntil(() => info.ActiveSelf, "he sees his guild");
        Assert.Null(Game.FindView("GuildListView"));

        // Twice, as impatient people do.
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(info.Widget("SignInbtn"));
        Game.WaitForTip("Guild_tips_7");
        Game.Hand.Click(info.Widget("SignInbtn"));
        Game.Hand.Seconds(0.5);
        // The second click may bring no tip or another one, but not the complaint that he has
        // signed in already.
        Assert.NotEqual(HotFixMode.Localization.Get($"Msg_RecCode_{(int)MessageRetCode.MRC_GUILD_SIGN_LIMIT}"), Game.FindView("AutoTipView")?.ReadText());

        // The request to leave is lost with the line, so he is still a member afterwards. The
        // chest, opened while offline, has to fill once the line is back.
        server.StopNow();
        // Nobody hears that he wants to leave.
        Model.SendGuildQuit();
        HotFixMode.UI.Open<GuildBoxView>();
        ComeBack();
        var chest = Game.WaitForView("GuildBoxView");
        Game.WaitUntil(() => Rows(chest).Length > 0, "he sees who has put something in");
        HotFixMode.UI.RemoveUI<GuildBoxView>(isDestroy: true);

        // Somebody else has removed him, so a dialog tells him before the list appears.
        WhileAway((guilds, role) => guilds.Remove(guilds.Find(role, wanted), role.ServerId, role.Id));
        Game.Hand.Click(Game.WaitForView("DialogOKView").Widget("confrimbtn"));
        Game.WaitForView("GuildListView");
        Assert.Null(Game.FindView("GuildView"));

        // He leaves by himself, and the answer gets lost.
        WhileAway((guilds, role) => guilds.Join(guilds.Find(role, wanted), role, EGuildPos.EGP_MEMBER));
        Game.WaitForView("GuildView");
        // Stands for a request that was carried out without its answer getting through. Since he
        // asked to leave, no dialog may tell him that he is out.
        server.Change(player, role => server.Part<Guilds>().Remove(server.Part<Guilds>().Find(role, wanted), role.ServerId, role.Id));
        server.StopNow();
        Model.SendGuildQuit();
        ComeBack();
        Game.WaitForView("GuildListView");
        Assert.Null(Game.FindView("DialogOKView"));

        // Changes the guilds on the server without a message to the player, then breaks the line,
        // so that he can learn of it only by connecting again.
        void WhileAway(Action<Guilds, LocalServer.Roles.Role> change)
        {
            // Nobody tells the player of it.
            server.Change(player, role => change(server.Part<Guilds>(), role));
            Game.Meanwhile(server.StopAsync);
            ComeBack();
        }

        void ComeBack()
        {
            // The game has to notice the break before the server returns, or the wait for the view
            // to disappear would prove nothing.
            Game.WaitForView("ReconnectView");
            Game.Meanwhile(server.StartAgainAsync);
            Game.WaitUntil(() => Game.FindView("ReconnectView") is null, "the line is back");
        }
    }

    /// <summary>
    /// The role gets its stage and money before the game logs in. The money pays for founding a
    /// guild, and the id returned lets a test change the role later.
    /// </summary>
    private ulong Play()
    {
        ulong player = server.Prepare(static role =>
        {
            var profile = role.Get<Profile>();
            (profile.Stage, profile.BestStage) = (90, 90);
            role.Get<Wallet>().Amounts[(int)EItemType.EIT_MONEY_MAGICKA] = 3000;
        });
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        return player;
    }

    private SceneObject Open(SceneObject view, string key, string opened) => playing.Open(view, key, opened);

    /// <summary>
    /// Asking for admission has to be confirmed in a dialog. The half second lets it finish before
    /// the next click.
    /// </summary>
    private void Apply(SceneObject members)
    {
        Game.Hand.Click(Open(members, "PutInbtn", "DialogOKCancelView").Widget("confrimbtn"));
        Game.Hand.Seconds(0.5);
    }

    /// <summary>
    /// Two buttons whose keys differ only in one capital: the first asks for the guild, the second
    /// confirms it.
    /// </summary>
    private void Found(SceneObject create)
    {
        Game.Hand.Click(create.Widget("ConfirmBtn"));
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(create.Widget("Confirmbtn"));
    }

    /// <summary>
    /// Expects exactly one row that can be managed and fails otherwise, so it suits a leader with a
    /// single companion.
    /// </summary>
    private void Manage(SceneObject members, string button)
    {
        var row = Rows(members).Single(static row => row.Widget("setbtn").ActiveSelf);
        Game.Hand.Click(Open(row, "setbtn", "GuildManageView").Widget(button));
    }

    /// <summary>The visible rows of a view's list.</summary>
    private static SceneObject[] Rows(SceneObject view) =>
        [.. view.Widget("Scroll View").Find("Viewport/Content")!.Children.Where(static row => row.ActiveSelf && char.IsDigit(row.Name[0]))];
}
