using HotFix.Kestrav;

namespace GameTests.Account;

using static UINotifyEventArg;

/// <summary>The role's numbers, as the server tells them and the views hear of them.</summary>
public sealed class PlayerModelTests
{
    [Fact]
    public async Task The_views_hear_of_a_box_when_its_contents_have_flown_out()
    {
        await using var playing = await PlayingGame.StartAsync();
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
    public async Task The_next_role_sees_nothing_of_the_last()
    {
        await using var playing = await PlayingGame.StartAsync("Nan");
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

    [Theory]
    [InlineData("1,3,6", new[] { 1, 3, 6 }, true, false)]
    [InlineData("2,x,7", new[] { 2 }, false, false)]
    [InlineData("6,7", new[] { 6, 7 }, true, true)]
    [InlineData("1,,6", new[] { 1 }, false, false)]
    [InlineData("", new int[0], false, false)]
    public void Links_are_taken_up_to_what_is_no_number(string answer, int[] links, bool follow, bool invite)
    {
        var player = new PlayerModel();
        player.DisposeString(answer);
        Assert.Equal(links, player.followViewJumpBtns);
        Assert.Equal((follow, invite), (player.followShow, player.inviteShow));
    }

    [Theory]
    [InlineData(5, 0.00049f, 2)]
    [InlineData(5, 0.0005f, 0)]
    [InlineData(11, 0.0001f, 0)]
    public void A_rank_is_paid_by_its_place_and_its_share(int rank, float share, int rewards)
    {
        var row = new RankingConfig
        {
            type = 11, number_min = 1, number_max = 10, percent_max = 4,
            settlement_object_id1 = 4, settlement_object_amount1 = 50, settlement_object_id3 = 8, settlement_object_amount3 = 7,
        };
        Assert.Equal(rewards, RankingFormulas.GetReward([row], 11, rank, share).Count);
    }

    [Theory]
    [InlineData(2, 1000)]
    [InlineData(12, 1100)]
    [InlineData(50, 1500)]
    public void Levels_beyond_the_table_take_ever_more_experience(int level, double experience)
    {
        Dictionary<int, int> parameters = new()
        {
            [930] = 1000, [931] = 500, [932] = 1000, [933] = 100_000, [934] = 100, [935] = 10_000, [936] = 100_000,
        };
        Assert.Equal(experience, PlayerLevelFormulas.ExperienceBeyondTable(level, parameters));
    }
}
