using GameTests.Server;
using HotFix.Kestrav;

namespace GameTests.Account;

using static UINotifyEventArg;

/// <summary>The role's numbers, as the server tells them and the views hear of them.</summary>
public sealed class PlayerModelTests : IAsyncLifetime
{
    private TestServer server = null!;

    public async Task InitializeAsync() => server = await TestServer.StartAsync();

    public async Task DisposeAsync() => await server.DisposeAsync();

    [Fact]
    public void The_views_hear_of_a_box_when_its_contents_have_flown_out()
    {
        using var playing = new PlayingGame(server);
        var player = playing.Player;
        List<(CoinEnum, double)> news = [];
        HotFixMode.Event.AddListener<UINotifyEventArg>((_, arg) =>
        {
            if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.CoinChangeNotify, param: [CoinEnum kind, double change] }) news.Add((kind, change));
        });

        player.SetCoinNumber(CoinEnum.Gold, 1000, DropOriType.None);
        player.SetCoinNumber(CoinEnum.Gold, 1500, DropOriType.Box);
        Assert.Equal(1500, player.GetCoinNumber(CoinEnum.Gold));
        playing.Game.Hand.Seconds(0.4);
        player.SetCoinNumber(CoinEnum.Gold, 1520, DropOriType.Monster);
        player.SetCoinNumber(CoinEnum.Diamond, -5, DropOriType.None);
        player.SetCoinNumber(CoinEnum.Soul, 3, DropOriType.Monster);
        playing.Game.Hand.Seconds(1);
        Assert.Equal([(CoinEnum.Gold, 1000), (CoinEnum.Soul, 3)], news);
        playing.Game.Hand.Seconds(0.2);
        Assert.Equal((CoinEnum.Gold, 520), news[^1]);
        Assert.Equal(3, news.Count);
    }

    [Fact]
    public void The_next_role_sees_nothing_of_the_last()
    {
        using var playing = new PlayingGame(server);
        var player = playing.Player;
        player.SetCoinNumber(CoinEnum.ChaosCoin, 700, DropOriType.None);
        player.acklist = [new()];
        playing.Game.WaitUntil(() => player.stageRankAck != null, "the ranking is told");
        Assert.Equal("Nan", player.roleName);

        HotFixMode.GameModel.GetModel<AccountModel>().SendRoleLogout();
        playing.LogIn("Carl");
        Assert.Equal("Carl", player.roleName);
        Assert.Equal(0, player.GetCoinNumber(CoinEnum.ChaosCoin));
        Assert.Null(player.acklist);
    }
}
