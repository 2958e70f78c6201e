using GameFramework.Kestrav;
using HotFix.Kestrav.Battle;
using LocalServer.Devils;
using LocalServer.Modes;
using LocalServer.Player;
using static HotFix.Kestrav.BattleEventArg;

namespace GameTests.Modes;

/// <summary>The castles played through their screens, from the world map to the next doors and back.</summary>
public sealed class CastleTests : PlayedTest
{
    private static ChaosCastleModel Castles => HotFixMode.GameModel.GetModel<ChaosCastleModel>();

    /// <summary>The line breaks in the moment of victory: before the server hears of it, or before the player does.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_room_is_paid_once_however_the_line_breaks_and_leads_to_the_next_doors(bool isHeard)
    {
        ulong role = await Play(souls: 400);
        var lobby = OpenLobby();
        Game.Hand.Click(Gate(lobby, 0).Widget("enter"));
        var doors = WaitForScreen("ChaosCastleSelectView");
        Game.Hand.Seconds(1);
        Assert.Single(playing.Player.serverRoleLoginAck!.castlelists);

        if (!isHeard)
            HotFixMode.Event.AddListener<BattleEventArg>(BreakLine);
        Game.Hand.Click(doors.Widget("center", "roomlist").Find("2")!);
        Game.Hand.Click(doors.Widget("bottom", "enterbtn"));
        WaitForScreen("ChaosCastleFightView");
        if (isHeard)
            HotFixMode.Event.AddListener<BattleEventArg>(BreakLine);
        Game.Hand.Seconds(3);
        Game.WaitUntil(() => Game.FindView("ReconnectView") is not null, "the line is broken");
        Game.Meanwhile(server.StartAgainAsync);

        Game.WaitUntil(() => HotFixMode.Network.IsConnected, "the line is there");
        var result = Game.WaitForView("ChaosCastleResultView");
        playing.WaitForMask();
        Game.Hand.Seconds(1);
        double coins = 0;
        await server.ChangeAsync(role, role => coins = role.Get<Wallet>().Amounts[(int)CoinEnum.ChaosCoin]);
        Assert.Equal(coins, double.Parse(result.Widget("info", "coinnumber").ReadText()));
        Assert.Equal((4ul, 2), (Castles.castleData!.times, Castles.GetProgress(1).Room));

        Game.Hand.Click(result.Widget("ConfirmBtn"));
        doors = WaitForScreen("ChaosCastleSelectView");
        Assert.Equal("1-2", doors.Widget("center", "roomtitle").ReadText());
        Game.Hand.Seconds(1);
        Game.Hand.Click(doors.Widget("bottom", "exitbtn"));
        lobby = WaitForScreen("ChaosCastleView");
        Assert.Equal("In castle 1, room 2", Gate(lobby, 0).Widget("nowtips").ReadText());
        Assert.NotNull(Game.FindView("MainView"));
        Assert.Equal(BattleType.Normal, HotFixMode.Battle.currentBattleType);

        void BreakLine(object? sender, IEventArgs? news)
        {
            if (news is not BattleEventArg { notifyEvnet: BattleNotifyEvent.ChaosCastleBattleResult })
                return;
            while (isHeard && !IsReported())
                Thread.Sleep(1);
            Task.Run(server.StopAsync).Wait();
        }

        bool IsReported()
        {
            bool isReported = false;
            server.ChangeAsync(role, role => isReported = role.Get<CastleRun>().Last.Answer is not null);
            return isReported;
        }
    }

    private static SceneObject Gate(SceneObject lobby, int castle) =>
        lobby.Widget("center", "Scroll View").GetComponent<UICircularScrollView>()!.GetCell(castle)!;

    private async Task<ulong> Play(int souls)
    {
        ulong id = await server.PrepareAsync(role =>
        {
            role.Get<Profile>().BestStage = role.Get<Profile>().Stage = 80;
            var roster = role.Get<Roster>();
            foreach (var (i, hero) in new[] { 101001, 102002, 103008 }.Index())
                (roster.Add(hero).pos, roster.Units[^1].soullv) = (i + 1, souls);
            roster.Positions = [1, 2, 3];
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
        Game.WaitUntil(static () => HotFix.Kestrav.EXTool.screenCutMask is not { Owner.ActiveSelf: true }, "it is light");
        playing.WaitForMask();
        Game.Hand.Seconds(0.5);
        return screen;
    }
}
