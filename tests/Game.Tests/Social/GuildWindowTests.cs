using LocalServer.Player;

namespace GameTests.Social;

/// <summary>A player's way through guilds, clicked in their windows.</summary>
public sealed class GuildWindowTests : PlayedTest
{
    private TestClient? neighbour;

    private static GuildModel Model => HotFixMode.GameModel.GetModel<GuildModel>();

    public override async Task DisposeAsync()
    {
        neighbour?.Dispose();
        await base.DisposeAsync();
    }

    [Fact]
    public async Task A_player_founds_a_guild_takes_somebody_in_promotes_him_hands_over_and_leaves()
    {
        await PlayAsync();
        var list = Open(Game.WaitForView("MainView"), "gonghui", "GuildListView");
        Game.WaitUntil(() => Rows(list).Length > 0, "guilds are offered");
        var create = Open(list, "Createbtn", "GuildCreateView");
        Game.Fill(create.Widget("InputField"), "<b>Crumbs & Sons and Daughters");
        Assert.Equal("<b>Crumbs & So", create.Widget("InputField").GetComponent<InputField>()!.Value);
        Found(create);
        Game.WaitForTip("Msg_RecCode_1102");
        Game.Hand.Click(create.Widget("Cancelbtn"));
        Game.Fill(create.Widget("InputField"), "UI_Go");
        Found(create);

        var guild = Game.WaitForView("GuildView");
        Game.WaitUntil(() => guild.Widget("InfoView").ActiveSelf, "the new guild shows itself");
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
        Manage(members, "SetBtn1");
        Game.WaitUntil(() => Model.members[1].pos == (uint)EGuildPos.EGP_VICELEADER, "he is deputy");
        Manage(members, "SetBtn1");
        var question = Game.WaitForView("DialogOKCancelView");
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(question.Widget("confrimbtn"));
        Game.WaitUntil(() => Model.guildData.leadname == "Plum", "he leads");
        Game.WaitUntil(() => Rows(members).All(static row => !row.Widget("setbtn").ActiveSelf), "the founder manages nobody any more");
        Assert.False(guild.Widget("Title1").ActiveSelf);

        Game.Hand.Seconds(0.5);
        Game.Hand.Click(Open(guild, "Exitbtn", "GuildQuitView").Widget("AffirmBtn"));
        Game.WaitForView("GuildListView");
        Assert.Null(Game.FindView("GuildQuitView"));
        Assert.False(Model.HasGuild);
    }

    private async Task PlayAsync()
    {
        await server.PrepareAsync(static role =>
        {
            var profile = role.Get<Profile>();
            (profile.Stage, profile.BestStage) = (90, 90);
            role.Get<Wallet>().Amounts[(int)EItemType.EIT_MONEY_MAGICKA] = 3000;
        });
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
    }

    private SceneObject Open(SceneObject view, string key, string opened) => playing.Open(view, key, opened);

    private void Found(SceneObject create)
    {
        Game.Hand.Click(create.Widget("ConfirmBtn"));
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(create.Widget("Confirmbtn"));
    }

    private void Manage(SceneObject members, string button)
    {
        var row = Rows(members).Single(static row => row.Widget("setbtn").ActiveSelf);
        Game.Hand.Click(Open(row, "setbtn", "GuildManageView").Widget(button));
    }

    /// <summary>The visible rows of a view's list.</summary>
    private static SceneObject[] Rows(SceneObject view) =>
        [.. view.Widget("Scroll View").Find("Viewport/Content")!.Children.Where(static row => row.ActiveSelf && char.IsDigit(row.Name[0]))];
}
