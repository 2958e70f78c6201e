/*
 * Drives the mall's model directly, without its pages, against a real test server. Each test
 * starts the game through Play, sends purchases through Buy, and compares three things that must
 * agree: the diamonds, the goods received and the count in the mall's list. Since answers arrive
 * later, the tests poll for a state and often wait a little longer, so that a second, unwanted
 * payment would still be noticed.
 */
using LocalServer.Player;

namespace GameTests.Shop;

/// <summary>Whatever happens on the way, the player pays once and gets what he paid for.</summary>
public sealed class MallModelTests : PlayedTest
{
    private const uint SummonBook = 101;
    private const uint Card = 601;
    private const uint MysteryBox = 406;

    private ulong role;

    private static MallModel Mall => HotFixMode.GameModel.GetModel<MallModel>();

    private static PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        // These 1000 diamonds come on top of 50 that the role has anyway, which gives the 1050
        // checked in the test of the declined payment.
        role = server.Prepare(static role => Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 1000));
    }

    [Fact]
    public void Two_quick_clicks_pay_once()
    {
        Play();
        double before = Player.diamond;
        Buy(1, SummonBook);
        // Sent before the first answer can have been handled; it has to be dropped. The different
        // goods after it must still go through.
        Buy(1, SummonBook);
        Buy(2, 201);
        // One book for 25 and one piece of 201 for 20 make 45. Had the repeated click been paid as
        // well, it would be 70.
        Game.WaitUntil(() => Player.diamond == before - 45, "both goods are paid");
        Game.Hand.Seconds(1);
        Assert.Equal((before - 45, 1, 1u), (Player.diamond, Player.GetCoinNumber(CoinEnum.SummonBook), Havebuy(1, SummonBook)));
    }

    /// <summary>The server may have sold before the line broke, or not: it says so afterwards, and what was asked for isn't asked again.</summary>
    [Fact]
    public void A_purchase_on_a_breaking_line_is_paid_and_delivered_or_neither()
    {
        Play();
        double before = Player.diamond;
        Buy(1, SummonBook);
        Game.Meanwhile(server.StopAsync);
        Game.WaitForView("ReconnectView");
        Game.Meanwhile(server.StartAgainAsync);
        Game.WaitUntil(() => Game.FindView("ReconnectView") is null, "the line is back");
        Game.Hand.Seconds(1);
        // Either outcome is allowed as long as list and bag agree: both 0 if the line broke before
        // the sale, both 1 if after it.
        Game.WaitUntil(() => Havebuy(1, SummonBook) == Player.GetCoinNumber(CoinEnum.SummonBook), "the list is new");
        double books = Player.GetCoinNumber(CoinEnum.SummonBook);
        // With 0 books nothing may be missing, with 1 book exactly 25 diamonds.
        Assert.Equal(before - (25 * books), Player.diamond);

        // A purchase whose answer got lost must not leave the model waiting for it, or this one
        // would be swallowed as a repeated click.
        Buy(1, SummonBook);
        Game.WaitUntil(() => Player.diamond == before - (25 * (books + 1)), "the next purchase isn't held up");
    }

    [Fact]
    public void Midnight_brings_new_lists_and_loses_no_purchase()
    {
        Play();
        Buy(1, SummonBook);
        Game.WaitUntil(() => Havebuy(1, SummonBook) == 1, "it is bought");
        // Kept to tell the new day's list from this one, and to check at the end that the old list
        // still holds its 14 goods.
        var old = Mall.GetGoods(1);
        server.Clock.Now += TimeSpan.FromDays(1);
        Mall.InitServerData();
        // Follows the request for new lists at once, so that the purchase overlaps their arrival.
        Buy(1, SummonBook);
        Game.WaitUntil(() => Mall.GetGoods(1) != old && Player.GetCoinNumber(CoinEnum.SummonBook) == 2, "it is bought on the new day");
        Game.Hand.Seconds(0.5);
        // Two books are in the bag, but the new day's count has started over and knows only the
        // second.
        Assert.Equal((1u, 14), (Havebuy(1, SummonBook), old.Count));
    }

    /// <summary>What was in a box has to be known before the popup that opens it, which is quicker the second time.</summary>
    [Fact]
    public void Every_box_shows_what_was_in_it()
    {
        Play();
        for (int i = 0; i < 2; i++)
        {
            Buy(4, MysteryBox);
            var reward = Game.WaitForView("RewardPopView");
            Game.WaitUntil(() => reward.Widget("Win").ActiveSelf, "the box has opened");
            Game.Hand.Seconds(0.5);
            Assert.Equal(2, reward.Widget("Scroll View", "Item").Parent!.ChildCount);
            playing.CloseReward();
        }
    }

    /// <summary>The road of money: the buy is accepted, the page makes an order, and the server declines with thanks.</summary>
    [Fact]
    public void Nobody_takes_money()
    {
        Play();
        var goods = Mall.GetGoods(6).Single(static goods => goods.id == Card);
        Assert.Equal(30, Mall.paymentDic[(int)goods.product_id].rmb);
        (uint Store, uint Goods)? accepted = null;
        HotFixMode.Event.AddListener<UINotifyEventArg>((_, news) =>
        {
            // The listener hears other news too, so only a notice that can be read as this one
            // sets the value.
            if (ViewNews.MallItemBuyBySDK.TryRead(news, out var told))
                accepted = told;
        });
        Mall.SendMallItemBuy(new Msg_ShopBuyReq { store_id = 6, id = Card, num = 1 }, isSDK: true);
        Game.WaitUntil(() => accepted == (6u, Card), "the page may create its order");
        Mall.SendCreatePayment((int)Card, (int)goods.product_id, MallModel.GetName(goods), goods.description);
        Assert.Contains("ice cream", Game.WaitForView("SpecialTipView").Widget("Till", "TipText").ReadText(), StringComparison.Ordinal);
        // An accepted order isn't a sale: neither the count of the card nor the diamonds may move.
        Assert.Equal((0u, 1050), (Havebuy(6, Card), Player.diamond));
    }

    /// <summary>The window that shows the gifts may be closed by then.</summary>
    [Fact]
    public void A_first_purchase_arrives_whatever_is_open()
    {
        Play();
        Assert.True(Mall.FirstPay);
        bool isFinished = false;
        // Once set, the flag stays set, whatever news follows.
        HotFixMode.Event.AddListener<UINotifyEventArg>((_, news) => isFinished |= news is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.FirstPayFinish });
        Game.Meanwhile(() => server.Change(role, static role => role.Push(
            MessageID.MSG_SHOP_BUY_NTF, new Msg_ShopBuyNtf { store_id = 999, id = 999, items = [new ItemData { ItemID = 4, ItemNum = 300 }] })));
        Game.WaitForView("RewardPopView");
        Assert.Equal((true, false), (isFinished, Mall.FirstPay));
    }

    /// <summary>Only more than the price counts, a visit to the mall is enough for a day, and a marker that nobody can read is none.</summary>
    [Fact]
    public void Badges_call_once_a_day_for_what_the_player_can_pay()
    {
        Play();
        Save(100);
        // The price is 100, and having exactly that much doesn't raise the badge; 101 does.
        Assert.Equal(0, Mall.mallRed.honour);
        Save(101);
        Assert.Equal(1, Mall.mallRed.honour);
        // Closing stands for the visit, so even 500 on the same day stays without a badge.
        Mall.mallRed.Close();
        Save(500);
        Assert.Equal(0, Mall.mallRed.honour);

        // One day in seconds. The model goes by this time, so the day's marker from the visit no
        // longer holds.
        Player.ServerNowTime += 24 * 3600;
        Save(501);
        Assert.Equal(1, Mall.mallRed.honour);
        GameEngine.Current.Settings.SetString(HotFix.Kestrav.GlobalVariable.roleId + "ExchangeRed", "3.5.30 halb eins");
        // The unreadable marker must not throw here. The badge then depends on the amount alone,
        // and 99 is too little.
        Save(99);
        Assert.Equal(0, Mall.mallRed.honour);

        static void Save(double honour) => Player.SetCoinNumber(CoinEnum.HonorScore, honour, DropOriType.None);
    }

    private static void Buy(uint store, uint goods) => Mall.SendMallItemBuy(new Msg_ShopBuyReq { store_id = store, id = goods, num = 1 }, isSDK: false);

    /// <summary>
    /// Gives 0 for goods that aren't in the list, so a 0 alone doesn't prove that the list has
    /// arrived.
    /// </summary>
    private static uint Havebuy(uint store, uint goods) => Mall.GetGoods(store).FirstOrDefault(item => item.id == goods)?.havebuy ?? 0;

    private void Play()
    {
        playing = new PlayingGame(server, change: static settings => (settings.UnlockAllFunctions, settings.CloseGuide) = (true, true));
        // Purchases need the lists and orders need the prices. Both arrive after the start, so no
        // test may go on before them.
        Game.WaitUntil(static () => Mall.GetGoods(MallModel.FirstPurchase).Count > 0 && Mall.paymentDic.Count > 0, "the mall is known");
    }
}
