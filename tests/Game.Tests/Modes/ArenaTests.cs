/*
 * Drives the arena through its screens, with a local server whose state the tests change and read
 * in the middle of play. InitializeAsync puts a role with five placed heroes on the server, and
 * Open starts the game and goes over the world map to the lobby. Enter also waits until the teams
 * stand, Fight goes from the lobby into a fight, and GiveUp leaves one by its dialog. The tests
 * combine these with broken lines, lost reports, a change of language or world, and the turn of a
 * week. What has to be there when the lobby opens must be set before Open is called.
 */
using HotFix.Kestrav.Battle;
using LocalServer.Devils;
using LocalServer.Modes;
using LocalServer.Player;

namespace GameTests.Modes;

/// <summary>A visit to the arena, from the map of the world through a fight back to the main screen.</summary>
public sealed class ArenaTests : PlayedTest
{
    /// <summary>
    /// Set once the role is prepared; server.Change needs it to reach the same role later.
    /// </summary>
    private ulong roleId;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        roleId = server.Prepare(static role =>
        {
            role.Get<Profile>().BestStage = role.Get<Profile>().Stage = 100;
            Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 1000);
            int place = 0;
            foreach (int devil in (int[])[102002, 103001, 101003, 104003, 101004])
            {
                // The right side below is worked out from left to right, so 40 + place already
                // sees the raised place: the first hero gets position 1 and soullv 41, the fifth
                // position 5 and soullv 45.
                var unit = role.Get<Roster>().Add(devil);
                (unit.pos, unit.soullv, unit.awakelv) = (++place, 40 + place, 3);
                role.Get<Roster>().Positions.Add(place);
            }
        });
    }

    [Fact]
    public void A_fight_whose_end_the_server_misses_is_counted_all_the_same()
    {
        var lobby = Enter();
        Game.Hand.Seconds(3);
        // Kept for comparison, as the change of rival shows in nothing else here than another
        // name.
        string rival = lobby.Widget("middleBottom").Widget("infoBg").Widget("name").Widget("enemy").ReadText();
        Game.Hand.Click(lobby.Widget("middleBottom").Widget("changeEnemy").Widget("btn"));
        Game.WaitUntil(() => lobby.Widget("middleBottom").Widget("infoBg").Widget("name").Widget("enemy").ReadText() != rival, "another rival comes");
        Game.Hand.Seconds(1);

        var fight = playing.Open(lobby.Widget("middleBottom"), "startBtn", "ArenaFightView");
        Game.WaitUntil(static () => HotFixMode.GameModel.GetModel<ArenaModel>().arenaBattleTime > 3, "they fight");
        Assert.True(GlobalVariable.isAutoSkill);
        // The server goes before the last enemy falls, so the report of the victory finds nobody
        // and has to be sent again after the reconnect.
        Game.Meanwhile(server.StopAsync);
        // A copy is walked through, so that deaths may change the list meanwhile. Each enemy takes
        // a blow as large as its remaining hp, dealt by the first of the player's own side.
        foreach (var enemy in HotFixMode.Character.GetCharactersListStandPoint(1).ToArray())
            enemy.BeAttack(enemy.hp, HotFixMode.Character.GetCharactersListStandPoint(0)[0]);
        Game.WaitForView("ReconnectView");
        Game.Meanwhile(server.StartAgainAsync);

        var result = Game.WaitForView("ArenaResultView");
        Game.Hand.Seconds(1);
        lobby = playing.Open(result, "confirmBtn", "ArenaView");
        WaitForTeams(lobby);
        // One of five tickets is gone and one victory counted, so the repeated report neither got
        // lost nor counted twice.
        Assert.StartsWith("4/5", lobby.Widget("middleBottom").Widget("startBtn").Widget("time").ReadText());
        Assert.StartsWith("1 won, 0 lost", lobby.Widget("middleBottom").Widget("infoBg").Widget("record").Widget("owner").ReadText());
        Game.WaitForLight();
        Game.Hand.Click(lobby.Widget("btns").Widget("0"));
        Game.WaitForView("MainView");
        // Leaving the lobby has to undo what the arena switched on: its battle type and the
        // automatic skills seen during the fight.
        Assert.Equal(BattleType.Normal, HotFixMode.Battle.currentBattleType);
        Assert.False(GlobalVariable.isAutoSkill);
    }

    [Fact]
    public void A_fight_begins_though_the_line_breaks_when_it_is_asked_for()
    {
        var lobby = Enter();
        Game.WaitForLight();
        Game.Hand.Click(lobby.Widget("middleBottom").Widget("startBtn"));
        server.StopNow();
        Game.WaitForView("ReconnectView");
        Game.Meanwhile(server.StartAgainAsync);
        var fight = Game.WaitForView("ArenaFightView");
        Game.WaitForLight();
        Game.WaitUntil(() => Game.FindView("ReconnectView") is null, "the line is back");
        GiveUp(fight);
        var result = Game.WaitForView("ArenaResultView");
        Game.Hand.Seconds(1);
        lobby = playing.Open(result, "confirmBtn", "ArenaView");
        WaitForTeams(lobby);
        // The request to begin may reach the server twice; one ticket is the price all the same.
        Assert.StartsWith("4/5", lobby.Widget("middleBottom").Widget("startBtn").Widget("time").ReadText());
    }

    [Fact]
    public void Who_gives_up_has_lost_and_a_report_that_nobody_expects_leads_to_the_lobby()
    {
        var fight = Fight(Enter());
        GiveUp(fight);
        var result = Game.WaitForView("ArenaResultView");
        Game.Hand.Seconds(1);
        Assert.False(result.Widget("info").Widget("win").ActiveSelf);
        fight = Fight(playing.Open(result, "confirmBtn", "ArenaView"));
        // Without its code the server no longer knows of a running fight, so the second report
        // matches nothing. The game must then go to the lobby with no result screen between.
        server.Change(roleId, static role => role.Get<ArenaRun>().Code = 0);
        GiveUp(fight);
        var lobby = Game.WaitForView("ArenaView");
        WaitForTeams(lobby);
        // The first defeat stands in the record, the unexpected report does not.
        Assert.StartsWith("0 won, 1 lost", lobby.Widget("middleBottom").Widget("infoBg").Widget("record").Widget("owner").ReadText());
        Assert.Equal(BattleType.Arena, HotFixMode.Battle.currentBattleType);
    }

    [Fact]
    public void A_new_language_is_no_way_out_of_a_defeat()
    {
        Fight(Enter());
        // Nobody awaits the change of language; the wait for the main view takes its place.
        HotFixMode.GameModel.GetModel<AccountModel>().ChangeLanguageInMainView().Forget();
        Game.WaitForView("MainView");
        // Looked up on the server: one fight and no victory, so the fight that was left counts as
        // lost.
        server.Change(roleId, static role => Assert.Equal((1, 0), (role.Get<ArenaRun>().Week.Fights, role.Get<ArenaRun>().Week.Victories)));
    }

    [Fact]
    public void Who_moves_to_another_world_in_the_middle_of_a_fight_casts_by_hand_there()
    {
        var lobby = Enter();
        // Switched on before the fight as well, so merely putting back the earlier value would
        // leave it on and fail the check at the end.
        GlobalVariable.isAutoSkill = true;
        Fight(lobby);
        HotFixMode.GameModel.GetModel<AccountModel>().SendReSelectedServerList(1);
        Game.WaitForView("CreateRoleView");
        Assert.False(GlobalVariable.isAutoSkill);
    }

    [Fact]
    public void A_new_division_is_told_once_tickets_are_for_sale_and_midnight_brings_nobody_twice()
    {
        int lastMonday = new DateOnly(2030, 4, 22).DayNumber;
        // A finished week with 3000 points is laid on the role before the game starts, so that the
        // first visit has a promotion to tell.
        server.Change(roleId, role => role.Get<ArenaRun>().Week = new ArenaWeek { Monday = lastMonday, Score = 3000, Fights = 20, Victories = 16 });
        // Open instead of Enter, because the news has to be confirmed before the test turns to the
        // teams.
        var lobby = Open();
        var news = Game.WaitForView("ArenaPromotionView");
        Game.WaitForLight();
        Game.Hand.Click(news.Widget("confirmBtn"));
        WaitForTeams(lobby);
        Assert.Equal((1u, 1u), (playing.Player.serverRoleLoginAck!.arenagrade, playing.Player.serverRoleLoginAck.arenarank));

        server.Change(roleId, static role => (role.Get<ArenaRun>().Tickets.Held, role.Get<ArenaRun>().Tickets.Refills) = (0, 12));
        // Tells the game that midnight has come without moving the server's clock; the lobby then
        // asks again and learns that no ticket is held.
        JumpFunction.SendViewEvent(UINotifyEventArg.UINotifyEvent.ResetAt12Point);
        var middle = lobby.Widget("middleBottom");
        Game.WaitUntil(() => middle.Widget("vs").Widget("buyBg").ActiveSelf && !EXTool.IsMasked, "a ticket is for sale");
        Game.Hand.Seconds(1);
        Assert.Null(Game.FindView("ArenaPromotionView"));
        // Had the reset set the team up again without clearing the old one, more than five would
        // stand here.
        Assert.Equal(5, HotFixMode.Character.GetCharactersListStandPoint(0).Count);
        var question = playing.Open(middle.Widget("vs"), "buyBg", "DialogOKCancelView");
        Game.Hand.Click(question.Widget("confrimbtn"));
        Game.WaitUntil(() => middle.Widget("startBtn").Widget("time").ReadText() == "Fights 1/5", "one more fight is possible");
        Assert.False(middle.Widget("vs").Widget("buyBg").ActiveSelf);
    }

    private SceneObject Fight(SceneObject lobby)
    {
        WaitForTeams(lobby);
        Game.WaitForLight();
        var fight = playing.Open(lobby.Widget("middleBottom"), "startBtn", "ArenaFightView");
        Game.WaitForLight();
        return fight;
    }

    /// <summary>
    /// Doesn't wait for what follows, since that differs: a result screen as a rule, or the lobby
    /// if the server doesn't expect the report.
    /// </summary>
    private void GiveUp(SceneObject fight)
    {
        var question = playing.Open(fight.Widget("top"), "AwayBtn", "DialogOKCancelView");
        Game.Hand.Click(question.Widget("confrimbtn"));
    }

    private SceneObject Enter()
    {
        var lobby = Open();
        WaitForTeams(lobby);
        return lobby;
    }

    private SceneObject Open()
    {
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        var map = playing.OpenPanel("world");
        Game.Hand.Click(map.Widget("build").Widget("3").Widget("icon"));
        return Game.WaitForView("ArenaView");
    }

    private void WaitForTeams(SceneObject lobby)
    {
        Game.WaitUntil(() => lobby.Widget("middleBottom").ActiveSelf, "the server has answered");
        // The rival's five are counted; a fight begun earlier could meet an incomplete side.
        Game.WaitUntil(static () => HotFixMode.Character.GetCharactersListStandPoint(1).Count == 5, "both teams stand");
    }
}
