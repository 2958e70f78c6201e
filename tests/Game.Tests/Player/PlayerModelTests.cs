/*
 * Checks that PlayerModel agrees with the server and tells the views what they need. The tests
 * read the model directly, listen to UINotifyEventArg for what the views hear, and read or alter
 * the server's side of the role through server.Change. Since client and server run side by side, a
 * value that has to travel is waited for with WaitUntil, while one set in the model itself can be
 * read at once.
 */
using LocalServer.Battle;
using LocalServer.Player;

namespace GameTests.Player;

using static UINotifyEventArg;

/// <summary>The role's numbers, as the server tells them and the views hear of them.</summary>
public sealed class PlayerModelTests : PlayedTest
{
    [Fact]
    public void The_views_hear_of_a_box_when_its_contents_have_flown_out()
    {
        playing = new PlayingGame(server);
        var player = playing.Player;
        List<(CoinEnum, double)> news = [];
        HotFixMode.Event.AddListener<UINotifyEventArg>((_, arg) =>
        {
            if (ViewNews.CoinChangeNotify.TryRead(arg, out var money))
                news.Add(money);
        });

        // Views hear differences, not totals: from 0 to 1000 is told as 1000. The box's 500 are in
        // the model immediately but are held back from the views.
        player.SetCoinNumber(CoinEnum.Gold, 1000, DropOriType.None);
        player.SetCoinNumber(CoinEnum.Gold, 1500, DropOriType.Box);
        Assert.Equal(1500, player.GetCoinNumber(CoinEnum.Gold));
        playing.Game.Hand.Seconds(0.4);
        // These 20 come while the box's 500 are still held back, so they join them, and 520 is
        // told once. The soul coins don't wait for the gold, and the diamonds set to -5 are not
        // told at all.
        player.SetCoinNumber(CoinEnum.Gold, 1520, DropOriType.Monster);
        player.SetCoinNumber(CoinEnum.Diamond, -5, DropOriType.None);
        player.SetCoinNumber(CoinEnum.Soul, 3, DropOriType.Monster);
        playing.Game.Hand.Seconds(1);
        Assert.Equal([(CoinEnum.Gold, 1000), (CoinEnum.Soul, 3)], news);
        // 1.4 seconds after the box the gold was still untold; at 1.6 it must be out.
        playing.Game.Hand.Seconds(0.2);
        Assert.Equal((CoinEnum.Gold, 520), news[^1]);
        Assert.Equal(3, news.Count);
    }

    /// <summary>A full disk swallowed what was found, and then the role was played elsewhere while the line was broken.</summary>
    [Fact]
    public void All_gold_that_was_found_is_counted_in_the_end()
    {
        playing = new PlayingGame(server);
        var player = playing.Player;
        Find();
        // The server forgets both the drops it counted and the gold it paid, while the client
        // keeps its own total. The two must agree again after the battle start is sent.
        server.Change(player.roleId, static role => (role.Get<StageFight>().Drops, role.Get<Wallet>().Amounts[(int)CoinEnum.Gold]) = (0, 0));
        HotFixMode.GameModel.GetModel<BattleModel>().SendBattleStartReq();
        WaitUntilCounted();

        // Now the server's count runs 40 ahead of this client. The 7 found after the reconnect
        // must still end up in the wallet and not vanish behind those 40.
        server.Change(player.roleId, static role => role.Get<StageFight>().Drops += 40);
        Game.Meanwhile(server.StartAgainAsync);
        Game.WaitForView("ReconnectView");
        Game.WaitUntil(() => Game.FindView("ReconnectView") is null, "the line is back");
        Find();
        WaitUntilCounted();

        void Find()
        {
            player.ChangeCoinNmber(CoinEnum.Gold, 7, DropOriType.Monster);
            Game.HearServer();
        }

        // The comparison uses what the callback stored, so server.Change has to run it before
        // returning.
        void WaitUntilCounted() => Game.WaitUntil(() =>
        {
            double counted = 0;
            server.Change(player.roleId, role => counted = role.Get<Wallet>().Has(EItemType.EIT_MONEY_GOLD));
            return counted == player.gold;
        }, "the server has counted it");
    }

    [Fact]
    public void The_next_role_sees_nothing_of_the_last()
    {
        playing = new PlayingGame(server);
        var player = playing.Player;
        player.SetCoinNumber(CoinEnum.ChaosCoin, 700, DropOriType.None);
        player.acklist = [new()];
        playing.Game.WaitUntil(() => player.stageRankAck is not null, "the ranking is told");
        Assert.Equal("Nan", player.roleName);

        HotFixMode.GameModel.GetModel<AccountModel>().SendRoleLogout();
        // The same model object serves the next role, as player shows Carl's name without being
        // fetched again. Whatever a logout doesn't clear in it would therefore be seen by Carl.
        playing.LogIn("Carl");
        Assert.Equal("Carl", player.roleName);
        Assert.Equal(0, player.GetCoinNumber(CoinEnum.ChaosCoin));
        Assert.Null(player.acklist);
    }

    [Fact]
    public void Letters_reach_the_makers_and_their_links_reach_the_player()
    {
        playing = new PlayingGame(server);
        playing.Game.WaitUntil(() => playing.Player.followShow && playing.Player.inviteShow, "the links are told");

        bool hasArrived = false;
        HotFixMode.Event.AddListener<UINotifyEventArg>((_, arg) => hasArrived |= arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.FeedbackSucceed });
        // The letter has 19 + 400 = 419 characters, more than LongestLetter allows, so its end is
        // cut off.
        playing.Player.SendClientFeedbackToServer("More socks, please." + new string('!', 400));
        playing.Game.WaitUntil(() => hasArrived, "the letter has arrived");
        string letter = File.ReadAllText(Path.Combine(server.Folder, "letters.txt"));
        Assert.Contains("Nan: More socks, please.", letter, StringComparison.Ordinal);
        // Counting starts at the text itself, behind the sender's name, and TrimEnd drops the
        // line's end. What remains must be exactly the longest length allowed.
        Assert.Equal(playing.Player.defaultParam[GameParameter.LongestLetter], letter.TrimEnd().Length - letter.IndexOf("More", StringComparison.Ordinal));
    }
}
