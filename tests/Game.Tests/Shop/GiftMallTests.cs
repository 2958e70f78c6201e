/*
 * Builds the gift pack page by hand from its template, since its tab can't be clicked open yet,
 * and then uses it like a player. Page and pack are picked by number through the local Pack
 * helper, after OnJump has turned to that page. The test covers first-purchase hints, a refused
 * payment, a pack that is really bought, and the window that lists a pack's contents.
 */
using GameFramework.Kestrav;
using LocalServer.Player;

namespace GameTests.Shop;

/// <summary>The gift packs, which work before their tab opens.</summary>
public sealed class GiftMallTests : PlayedTest
{
    [Fact]
    public void Packs_sell_out_decline_money_and_tell_what_is_in_them()
    {
        server.Prepare(static role => Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 50));
        playing = new PlayingGame(server);
        var (game, hand) = (playing.Game, playing.Game.Hand);
        var template = hand.Finish(HotFixMode.Resource.LoadAsset<SceneObject>("Assets/Game/Bundle/Template/UI/View/Mall", "GiftMallView.template"));
        var mall = new GiftMallView { sceneObject = template!.Clone(game.FindView("MainView")) };
        // The page was cloned outside the usual opening of views, so the test has to enter it
        // before any jump.
        mall.OnEnter();

        mall.OnJump(1);
        Assert.Equal("First time: 120", Pack(1, 0).Widget("Tip", "Text").ReadText());
        Assert.False(Pack(1, 5).Widget("FirstPay").ActiveSelf);

        mall.OnJump(0);
        var (starter, mystery) = (Pack(0, 0), Pack(0, 5));
        Assert.Equal(("¥6", "50%", "Limit 1"), (starter.Widget("BuyBtn", "num").ReadText(), starter.Widget("Discount", "Text").ReadText(), starter.Widget("Tip", "Text").ReadText()));
        hand.Seconds(0.5);
        hand.Click(starter.Widget("BuyBtn"));
        game.WaitForView("SpecialTipView");
        // A declined payment mustn't count against the limit of 1, or the pack would look sold
        // out.
        Assert.False(starter.Widget("SellOutBg").ActiveSelf);
        hand.Seconds(2.5);

        hand.Click(mystery.Widget("BuyBtn"));
        var reward = game.WaitForView("RewardPopView");
        hand.Seconds(3);
        hand.Click(reward.Widget("ConfirmBtn"));
        Assert.Equal("4 left", mystery.Widget("RemainingQuantity").ReadText());

        HotFixMode.UI.Open<DetailsView>(starter, HotFixMode.GameModel.GetModel<MallModel>().GetGoods(4)[0]);
        var details = game.WaitForView("DetailsView");
        hand.Seconds(1);
        // The first child is left out of the count, so 6 cells mean 7 children.
        var cells = details.Widget("Scroll View", "Item").Parent!.Children.ToArray()[1..];
        Assert.Equal(("Starter Pack", 6), (details.Widget("Win", "title").ReadText(), cells.Length));
        Assert.Equal(["For 7 days", "For 7 days"], cells.Where(static cell => cell.Widget("privilege").ActiveSelf).Select(static cell => cell.Widget("desc").ReadText()));

        SceneObject Pack(int page, int index) =>
            mall.sceneObject.Widget("subWin", $"{page}", "Scroll View").GetComponent<UICircularScrollView>()!.GetCell(index)!;
    }
}
