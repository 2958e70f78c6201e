/*
 * Plays the castles on the screen, from the world map through a choice of door and a fight to the
 * next door, and compares what the game shows with what the server holds. Play prepares a role on
 * the server and starts the game, OpenLobby goes to the castles, and Gate picks one castle's cell
 * in the lobby. WaitForScreen is the way to wait where a black cut lies between two screens. One
 * theory needs no game at all and checks how the next room is worked out from a list of rooms.
 */
using HotFix.Kestrav.Battle;
using LocalServer.Devils;
using LocalServer.Modes;
using LocalServer.Player;
using static HotFix.Kestrav.BattleEventArg;
using IEventArgs = GameFramework.Kestrav.IEventArgs;
using UICircularScrollView = GameFramework.Kestrav.UICircularScrollView;

namespace GameTests.Modes;

/// <summary>The castles played through their screens, from the world map to the next doors and back.</summary>
public sealed class CastleTests : PlayedTest
{
    /// <summary>
    /// The game's own view of the castles, fetched anew at each use; the server's view is read
    /// through server.Change.
    /// </summary>
    private static ChaosCastleModel Castles => HotFixMode.GameModel.GetModel<ChaosCastleModel>();

    /// <summary>The line breaks in the moment of victory: before the server hears of it, or before the player does.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_room_is_paid_once_however_the_line_breaks_and_leads_to_the_next_door(bool isHeard)
    {
        ulong role = Play(souls: 400);
        // Play has won rooms 1 to 3 of the first castle, so it is open, under way, and waits at
        // room 4.
        Assert.Equal(new CastleProgress(true, true, 4), Castles.GetProgress(1));
        var lobby = OpenLobby();
        Game.Hand.Click(Gate(lobby, 0).Widget("enter"));
        var doors = WaitForScreen("ChaosCastleSelectView");

        // Here the line has to break before the report reaches the server, so the listener is in
        // place before the fight begins.
        if (!isHeard)
            HotFixMode.Event.AddListener<BattleEventArg>(BreakLine);
        Game.Hand.Click(doors.Widget("center", "roomlist").Find("2")!);
        // Whoever is quick enters while his new strength is still being told.
        HotFixMode.UI.Open<FightValChangeView>(1f);
        Game.WaitForView("FightValChangeView");
        Game.Hand.Click(doors.Widget("bottom", "enterbtn"));
        var fight = WaitForScreen("ChaosCastleFightView");
        if (isHeard)
            HotFixMode.Event.AddListener<BattleEventArg>(BreakLine);
        // The fight is left to itself; its victory raises the event in which BreakLine stops the
        // server.
        Game.Hand.Seconds(3);
        Game.WaitUntil(() => Game.FindView("ReconnectView") is not null, "the line is broken");
        Game.Meanwhile(server.StartAgainAsync);

        Game.WaitUntil(() => HotFixMode.Network.IsConnected, "the line is there");
        var result = Game.WaitForView("ChaosCastleResultView");
        playing.WaitForMask();
        Game.Hand.Seconds(1);
        // The result lies over the fight, whose option button must be out of reach by now.
        Assert.False(GameEngine.Current.DrawList.IsWithinReach(fight.Widget("top", "optionbtn")));
        double coins = 0;
        // The whole amount in the server's wallet is compared with the number on the screen, so a
        // second payment would show as a difference.
        server.Change(role, role => coins = role.Get<Wallet>().Amounts[(int)CoinEnum.ChaosCoin]);
        Assert.Equal(coins, double.Parse(result.Widget("info", "coinnumber").ReadText()));
        // One key of five is used and room 5 comes next, whether or not the server had heard of
        // the victory before the break.
        Assert.Equal((4ul, 5), (Castles.castleData!.times, Castles.GetProgress(1).Room));

        Game.Hand.Click(result.Widget("ConfirmBtn"));
        doors = WaitForScreen("ChaosCastleSelectView");
        Assert.Equal("BOSS", doors.Widget("center", "roomtitle").ReadText());
        Game.Hand.Seconds(1);
        Game.Hand.Click(doors.Widget("bottom", "exitbtn"));
        lobby = WaitForScreen("ChaosCastleView");
        Assert.Equal("In castle 1, room 5", Gate(lobby, 0).Widget("nowtips").ReadText());
        Assert.NotNull(Game.FindView("MainView"));
        Assert.Equal(BattleType.Normal, HotFixMode.Battle.currentBattleType);

        // Runs inside the game's event, so nothing after it in that call goes on until the server
        // is down.
        void BreakLine(object? sender, IEventArgs? news)
        {
            if (news is not BattleEventArg { notifyEvnet: BattleNotifyEvent.ChaosCastleBattleResult })
                return;
            // In the other case the server must have its answer ready before the line breaks, so
            // this waits for it. The report therefore has to be sent before this listener is
            // called, which is why it is added later then.
            while (isHeard && !IsReported())
                Thread.Sleep(1);
            // Stopping runs on a pool thread, so that waiting for it here can't hold up its own
            // continuations.
            Task.Run(server.StopAsync).Wait();
        }

        bool IsReported()
        {
            bool isReported = false;
            server.Change(role, role => isReported = role.Get<CastleRun>().Last.Answer is not null);
            return isReported;
        }
    }

    [Fact]
    public void Doors_that_are_told_late_lead_nobody_back_into_the_castle()
    {
        Play(souls: 400);
        var lobby = OpenLobby();
        // Asks for the doors without the wish to enter, as when the answer comes after the player
        // has turned back.
        Castles.SendCastleData(new Msg_CastleDataReq { castleid = 1, castleapart = 4 }, entersAtOnce: false);
        Game.WaitUntil(static () => Castles.castleData?.castleapart == 4, "the doors are told");
        // Time for a screen that wrongly opens late; checked at once, its absence would prove
        // little.
        Game.Hand.Seconds(2);

        Assert.Null(Game.FindView("ChaosCastleSelectView"));
        Assert.Equal("In castle 1, room 4", Gate(lobby, 0).Widget("nowtips").ReadText());
    }

    [Fact]
    public void Whoever_has_no_key_left_gets_one_for_a_video_one_for_diamonds_and_all_in_the_morning()
    {
        ulong role = Play(souls: 10);
        server.Change(role, static role =>
        {
            // No key and a few diamonds: entering must fail, while a video and a purchase can each
            // bring one key.
            role.Get<CastleRun>().Keys.Held = 0;
            Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 20);
        });
        var keys = OpenLobby().Widget("top", "key");
        WaitForKeys("0/5");
        Game.Hand.Click(Gate(Game.WaitForView("ChaosCastleView"), 0).Widget("enter"));
        Game.Hand.Seconds(1);
        Assert.Null(Game.FindView("ChaosCastleSelectView"));

        Game.Hand.Click(keys.Widget("adverup"));
        Answer("adbtn");
        WaitForKeys("1/5");
        Assert.False(keys.Widget("adverup").Find("adverdialog")!.ActiveSelf);
        Game.Hand.Click(keys.Widget("addbtn"));
        Answer("confrimbtn");
        // A bought key raises the right number too, from 5 to 6; the key for the video before left
        // it at 5.
        WaitForKeys("2/6");

        // What can't be paid any more today is asked for once more, without a word, and then no longer.
        server.Change(role, static role => role.Get<CastleRun>().Keys.Videos = 5);
        // Leaves a claim in the settings as if a video had gone unpaid, and then has it looked at.
        // The key has to vanish from the settings although nothing is paid, and no tip may appear.
        HotFixMode.Ads.KeepClaim(GlobalVariable.CastleKeyPlugin_AdsCacheKey);
        HotFixMode.Ads.CheckAdsCachePack();
        Game.WaitUntil(() => !Game.Hand.Engine.Settings.Has(GlobalVariable.CastleKeyPlugin_AdsCacheKey), "the claim is given up");
        Assert.Null(Game.FindView("AutoTipView"));

        // The game doesn't notice the server's new day by itself here, so it is made to ask. The
        // bought key and its higher limit are gone: 5/5.
        server.Clock.Now += TimeSpan.FromDays(1);
        Castles.AskForKeys();
        WaitForKeys("5/5");

        void WaitForKeys(string text) => Game.WaitUntil(() => keys.Widget("keynum").ReadText() == text, $"there are {text} keys");

        void Answer(string button)
        {
            var question = Game.WaitForView("DialogOKCancelView");
            Game.Hand.Seconds(0.5);
            Game.Hand.Click(question.Widget(button));
        }
    }

    [Fact]
    public void The_lobby_opens_where_the_player_stands()
    {
        // Castles 1 to 14 have fallen, and cells count from zero, so cell 14 is castle 15. It must
        // be within reach without any scrolling.
        Play(souls: 10, fallen: 14);
        var lobby = OpenLobby();
        Game.Hand.Seconds(0.5);
        Assert.True(Game.Hand.Engine.DrawList.IsWithinReach(Gate(lobby, 14).Widget("enter")));
    }

    /// <summary>The rooms that the role has won, those that it has entered, and what the lobby says of the castle: closed, a new run, or the next room.</summary>
    [Theory]
    [InlineData(1, "", "", true, false, 1)]
    [InlineData(2, "", "", false, false, 1)]
    [InlineData(2, "1-5", "", true, false, 1)]
    [InlineData(1, "1-1", "1-2", true, true, 2)]
    [InlineData(1, "1-1 1-2 1-3", "", true, true, 4)]
    [InlineData(1, "1-1 1-2 1-3 1-4 1-5", "", true, false, 1)]
    [InlineData(1, "1-2 1-3 1-4 1-5", "1-1", true, true, 1)]
    public void The_lobby_knows_the_next_room(int castle, string won, string entered, bool isOpen, bool isUnderWay, int next)
    {
        CastleItem[] rooms = [.. Read(entered, 0), .. Read(won, 1)];
        // Castle 2 is closed until 1-5 is won. With 1-1 to 1-3 won, room 4 is next; with all five
        // won, castle 1 stands at room 1 again and no run is under way. If 1-1 has been entered
        // again and not won, the run is under way at room 1, though the later rooms still count as
        // won.
        Assert.Equal(new CastleProgress(isOpen, isUnderWay, next), CastleProgress.Of(castle, rooms));

        // Turns "1-3" into castle 1, room 3, by its first and third characters, so both numbers
        // must have one digit. An empty text gives no rooms.
        static IEnumerable<CastleItem> Read(string rooms, uint finish) => rooms.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(room => new CastleItem { castleid = (uint)(room[0] - '0'), castleapart = (uint)(room[2] - '0'), finish = finish });
    }

    private static SceneObject Gate(SceneObject lobby, int castle) =>
        lobby.Widget("center", "Scroll View").GetComponent<UICircularScrollView>()!.GetCell(castle)!;

    private ulong Play(int souls, uint fallen = 0)
    {
        ulong id = server.Prepare(role =>
        {
            role.Get<Profile>().BestStage = role.Get<Profile>().Stage = 80;
            var roster = role.Get<Roster>();
            // The left side is evaluated from left to right: Add has run before Units[^1] is
            // looked up, so both values go to the same new hero. Index starts at 0, positions at
            // 1.
            foreach (var (i, hero) in new[] { 101001, 102002, 103008 }.Index())
                (roster.Add(hero).pos, roster.Units[^1].soullv) = (i + 1, souls);
            roster.Positions = [1, 2, 3];
            for (uint room = 1; room <= 3; room++)
                role.Get<CastleRun>().Rooms.Add(new CastleItem { roleid = role.Id, castleid = 1, castleapart = room, finish = 1, castlebattle = 101 });
            // A castle counts as fallen through its last room alone, so nothing else is entered
            // for it.
            for (uint castle = 1; castle <= fallen; castle++)
                role.Get<CastleRun>().Rooms.Add(new CastleItem { roleid = role.Id, castleid = castle, castleapart = ModeRules.LastRoom, finish = 1, castlebattle = 101 });
        });
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        return id;
    }

    private SceneObject OpenLobby()
    {
        Game.Hand.Click(playing.OpenPanel("world").Widget("build", "2", "icon"));
        return WaitForScreen("ChaosCastleView");
    }

    /// <summary>Waits for a screen and until the black cut before it is gone.</summary>
    private SceneObject WaitForScreen(string view)
    {
        var screen = Game.WaitForView(view);
        // Also true when there is no mask at all, not just when it is switched off.
        Game.WaitUntil(static () => EXTool.screenCutMask is not { Owner.ActiveSelf: true }, "it is light");
        playing.WaitForMask();
        Game.Hand.Seconds(0.5);
        return screen;
    }
}
