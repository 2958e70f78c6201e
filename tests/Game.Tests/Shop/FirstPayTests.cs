/*
 * Plays the first purchase in a running game against the test server. The role is prepared before
 * the game starts, and its number is kept so that the server can push a delivery to it later. The
 * two halves depend on their order: the click on the buy button must leave the entry on the main
 * view, and only the pushed notice may take it away.
 */
namespace GameTests.Shop;

/// <summary>The first purchase: nobody takes money for it, and whoever has it all the same sees his devil jump out of a present.</summary>
public sealed class FirstPayTests : PlayedTest
{
    private ulong role;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        role = server.Prepare(static _ => { });
    }

    [Fact]
    public void Money_is_declined_and_a_delivery_presents_the_devil()
    {
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        var (game, hand) = (playing.Game, playing.Game.Hand);
        var main = game.FindView("MainView")!;
        hand.Click(main.Widget("skrinkClick"));
        var window = playing.Open(main, "shouchong", "FirstPayView");
        hand.Seconds(1.6);
        hand.Click(window.Widget("buybtn"));
        Assert.StartsWith("Nobody takes money here.", game.WaitForView("SpecialTipView").Widget("Till", "TipText").ReadText(), StringComparison.Ordinal);
        Assert.True(main.Widget("shouchong").ActiveSelf);

        // No order precedes this notice, so the refusal above and this delivery are independent of
        // each other.
        game.Meanwhile(() => server.Change(role, static changed => changed.Push(
            MessageID.MSG_SHOP_BUY_NTF, new Msg_ShopBuyNtf { store_id = 999, id = 999, items = [new ItemData { ItemID = 4, ItemNum = 300 }] })));
        game.WaitUntil(() => window.Widget("devilCompound", "sureBtn").ActiveInHierarchy, "he has introduced himself");
        Assert.Equal("Prince Bling", window.Widget("devilCompound", "DevilInformation", "name").ReadText());
        hand.Click(window.Widget("devilCompound", "sureBtn"));
        game.WaitForView("RewardPopView");
        Assert.Null(game.FindView("FirstPayView"));
        Assert.False(main.Widget("shouchong").ActiveSelf);
    }
}
