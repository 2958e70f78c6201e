/*
 * Opens the mall from the main view and clicks through it as a player would, with the test server
 * behind it. Open or Play starts the game, WaitForPanel finds the mall and stores it in the shared
 * panel field, and Page, Turn and ListOf all reach into that panel, so they work only afterwards.
 * Turn switches pages, ListOf gives a page's scrolling list, and Answer deals with the question
 * asked before diamonds are spent. Short waits after clicks let the windows settle before the next
 * click.
 */
using GameFramework.Kestrav;
using LocalServer.Equipment;
using LocalServer.Player;

namespace GameTests.Shop;

using static JumpFunction;

/// <summary>The mall of the bottom bar, as a player uses it.</summary>
public sealed class MallViewTests : PlayedTest
{
    /// <summary>
    /// Null until WaitForPanel has run; Page, Turn and ListOf would fail before that.
    /// </summary>
    private SceneObject panel = null!;
    private ulong role;

    private static PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    /// <summary>
    /// Looked up anew at each use, and meant for the first tab only. Other tabs are reached through
    /// the panel itself.
    /// </summary>
    private SceneObject Page => panel.Widget("subWin").Widget("0").GetChild(0);

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        role = server.Prepare(static role =>
        {
            // With the 50 that the role has anyway, the tests begin with 1000 diamonds.
            Money.Earn(role, EItemType.EIT_MONEY_DIAMOND, 950);
            // Below 40, so that one upgrade is still locked.
            role.Get<Profile>().BestStage = 35;
        });
    }

    /// <summary>"Not again today" holds for the day; without it the next question says what the goods are.</summary>
    [Fact]
    public void Diamonds_are_asked_for_until_the_player_has_had_enough()
    {
        Open();
        Turn("magicBtn");
        var bottle = ListOf(2).GetCell(0)!;
        Game.Hand.Click(bottle.Widget("buyBtn"));
        // Leaving the question buys nothing, which is why the next one still has the same wording.
        Assert.Equal("Buy Bottle of Mojo?", Answer("exitbtn"));
        Game.Hand.Click(bottle.Widget("buyBtn"));
        Assert.Equal("Buy Bottle of Mojo?", Answer("confrimbtn"));
        playing.CloseReward();
        Game.Hand.Click(bottle.Widget("buyBtn"));
        Assert.Contains("1000 mojo", Answer("confrimbtn", tick: true), StringComparison.Ordinal);
        playing.CloseReward();
        // The ticked box spares this purchase the question, so the reward comes straight after the
        // click.
        Game.Hand.Click(bottle.Widget("buyBtn"));
        playing.CloseReward();
        // Three bottles were bought, at 20 diamonds and 1000 mojo each: 1000 - 60 = 940. The
        // cancelled question cost nothing.
        Assert.Equal((940, 3000), (Player.diamond, Player.magina));
    }

    [Fact]
    public void Goods_sell_out_until_midnight_while_the_page_stays_open()
    {
        Open();
        // Switches the question off, so that each click below leads directly to the reward.
        GameEngine.Current.Settings.SetInt(HotFix.Kestrav.GlobalVariable.mallDiamondBuy, 1);
        Turn("propsBtn");
        var card = ListOf(1).GetCell(7)!;
        Assert.Equal("Castle Key", card.Widget("name").ReadText());
        // Runs with 2 and then 1 left; the second purchase empties the shelf.
        for (int left = 2; left > 0; left--)
        {
            Assert.Equal($"{left} left", card.Widget("leftNum").ReadText());
            Game.Hand.Click(card.Widget("buyBtn"));
            playing.CloseReward();
        }
        Assert.True(card.Widget("sellout").ActiveSelf);

        server.Clock.Now += TimeSpan.FromDays(1);
        HotFixMode.GameModel.GetModel<MallModel>().InitServerData();
        Game.WaitForView("OfflineView");
        // This window appears with the new day and is taken away before the test clicks in the
        // mall again.
        HotFixMode.UI.RemoveUI<OfflineView>(isDestroy: true);
        // The cell is fetched on each try instead of using the card from before, as the renewed
        // list may show the goods in another cell.
        Game.WaitUntil(() => !ListOf(1).GetCell(7)!.Widget("sellout").ActiveSelf, "the shelf is full again");
        Game.Hand.Click(ListOf(1).GetCell(7)!.Widget("buyBtn"));
        playing.CloseReward();
        Assert.Equal("1 left", ListOf(1).GetCell(7)!.Widget("leftNum").ReadText());
    }

    /// <summary>What the card promises for the next level is what the player has afterwards, and nobody buys a level more by an impatient click.</summary>
    [Fact]
    public async Task Upgrades_keep_their_promise()
    {
        // One level below the highest, so a single purchase must reach the end and a second would
        // have nothing to buy.
        server.Change(role, static role => role.Get<ContractLevels>().Levels[3021] = 49);
        await Task.Run(() =>
        {
            Open();
            GameEngine.Current.Settings.SetInt(HotFix.Kestrav.GlobalVariable.mallDiamondBuy, 1);
            var (gold, reborn) = (ListOf(0).GetCell(0)!, ListOf(0).GetCell(2)!);
            Assert.Equal("Opens at stage 40", reborn.Widget("levelNeed").Widget("text").ReadText());
            Assert.Equal("101% → 103%", gold.Widget("desc").ReadText());
            // While the server is silent the answer stays out, and the mask has to be up so that
            // impatient clicks don't get through.
            using (server.FallSilent())
            {
                Game.Hand.Click(gold.Widget("buyBtn"));
                Assert.True(HotFix.Kestrav.EXTool.IsMasked);
            }
            Game.WaitUntil(() => gold.Widget("maxBtn").ActiveSelf, "the highest level is reached");
            // One upgrade takes 765 of the 1000 diamonds and leaves 235.
            Assert.Equal(("103% (highest)", 235), (gold.Widget("desc").ReadText(), Player.diamond));
            // The same 103% as on the card, counted in hundredths of a percent.
            Assert.Equal(10_300, HotFix.Kestrav.GlobalVariable.goldDropStoreReward);
        });
    }

    [Fact]
    public void Closed_tabs_change_nothing()
    {
        Open();
        Game.Hand.Click(panel.Widget("tabs").Widget("1"));
        Game.WaitUntil(() => Game.FindView("AutoTipView")?.Widget("TipText").ReadText() == "Not open yet", "the player is told");
        Game.Hand.Seconds(0.6);
        Game.Hand.Click(panel.Widget("tabs").Widget("3"));
        Game.Hand.Seconds(0.6);
        // A changed amount shows whether the currency bar still belongs to the diamond page after
        // both clicks on closed tabs.
        Player.SetCoinNumber(CoinEnum.Diamond, 77, DropOriType.None);
        Assert.Equal(("Diamonds", "77"), (panel.Widget("mallTitle").ReadText(), panel.Widget("currency").Widget("0").Widget("num").ReadText()));
        Assert.True(Page.ActiveInHierarchy);
    }

    /// <summary>Whatever numbers a server sends, the pages stand, and money still arrives.</summary>
    [Fact]
    public void No_number_from_outside_closes_the_mall()
    {
        Open();
        Turn("propsBtn");
        // The first goods carry the largest numbers, a broken format string as a name and a
        // discount beyond the range of an int. The 3000 others all share the id 0, so duplicates
        // and a long list are tried as well.
        Tell(MessageID.MSG_SHOP_LIST_ACK, new Msg_ShopListAck
        {
            lists =
            [
                new ShopItem
                {
                    store_id = 1, id = uint.MaxValue, name = "{9} {0", name_call = "1+x", cyclicality = uint.MaxValue, buy_number = 3, havebuy = uint.MaxValue,
                    currency = uint.MaxValue, price = uint.MaxValue, discount = "-99999999999", @object = 3, object_number = uint.MaxValue, icon = "../x",
                },
                .. Enumerable.Repeat(new ShopItem { store_id = 1, name = "Crumbs" }, 3000),
            ],
        });
        // Cell 1 is the first ordinary one, behind the odd goods in cell 0. Its name shows that
        // the list got past them.
        Game.WaitUntil(() => ListOf(1).GetCell(1)!.Widget("name").ReadText() == "Crumbs", "the goods are shown");
        Tell(MessageID.MSG_BOX_DATA_ACK, new Msg_BoxDataAck { boxdatas = [new LuckBoxData { boxid = uint.MaxValue, lasttime = ulong.MaxValue }] });
        Tell(MessageID.MSG_PRIVILEGE_LIST_ACK, new Msg_PrivilegeListAck { current = long.MaxValue });
        // Sent last, so its arrival shows that none of the messages before it stopped the game
        // from reading on.
        Tell(MessageID.MSG_COIN_NTY, new CoinChangeNty { cointype = (int)CoinEnum.HonorScore, coinvalue = 77 });
        Game.WaitUntil(static () => Player.GetCoinNumber(CoinEnum.HonorScore) == 77, "the money arrives");

        void Tell(MessageID id, object message) => Game.Meanwhile(() => server.Change(role, role => role.Push(id, message)));
    }

    /// <summary>
    /// Each row gives the target, the tab, the page within the tab, and the currencies expected in
    /// the bar from left to right.
    /// </summary>
    [Theory]
    [InlineData(JumpTarget.DiamondMallView, "0", "0", 4)]
    [InlineData(JumpTarget.DiamondMallPropsView, "0", "1", 4)]
    [InlineData(JumpTarget.DiamondMallMagicView, "0", "2", 4)]
    [InlineData(JumpTarget.ExchangeMallView, "2", "0", 8)]
    [InlineData(JumpTarget.ExchangeMallArtifactView, "2", "1", 4)]
    [InlineData(JumpTarget.ExchangeMallCallView, "2", "2", 13, 14)]
    [InlineData(JumpTarget.ExchangeMallDevilView, "2", "3", 15, 16)]
    public void Jumps_lead_to_the_page_of_their_name_and_its_currencies(JumpTarget target, string tab, string page, params int[] currencies)
    {
        Play();
        // The jump isn't awaited; the waits below follow its progress on the screen.
        ToTarget(target, 0).Forget();
        WaitForPanel();
        var area = panel.Widget("subWin").Widget(tab);
        Game.WaitUntil(() => area.ChildCount > 0 && area.GetChild(0).Widget("subWin").Widget(page).ActiveInHierarchy, "the page is open");
        Game.Hand.Seconds(0.2);
        // The page left behind must be switched off, not merely covered by the new one.
        Assert.Single(area.GetChild(0).Widget("subWin").Children, static page => page.ActiveSelf);
        // Only visible slots count, and each is recognised by its picture, whose name is the
        // number of the currency.
        Assert.Equal(
            currencies.Select(static coin => $"{coin}"),
            Enumerable.Range(0, 4).Select(i => panel.Widget("currency").Widget($"{i}")).Where(static slot => slot.ActiveSelf).Select(static slot => slot.Widget("coin").GetComponent<Image>()!.Texture!.Name));
    }

    /// <summary>The tab has fewer pages than the one that the jump led to.</summary>
    [Fact]
    public void A_tab_that_is_first_opened_after_a_jump_shows_a_page()
    {
        Play();
        // Leads to page 3, while the first tab is only known to have pages 0 to 2. A page number
        // carried over from here would leave that tab empty.
        ToTarget(JumpTarget.ExchangeMallDevilView, 0).Forget();
        var place = Game.WaitForView("MainView").Widget("SubWin").GetChild(3);
        Game.WaitUntil(() => place.ChildCount > 0 && place.GetChild(0).Widget("subWin").Widget("2").ChildCount > 0, "the exchange is open");
        Game.Hand.Seconds(0.6);
        Game.Hand.Click(place.GetChild(0).Widget("tabs").Widget("0"));
        WaitForPanel();
        Assert.True(Page.Widget("subWin").Widget("0").ActiveInHierarchy);
    }

    private void Play() =>
        playing = new PlayingGame(server, change: static settings => (settings.UnlockAllFunctions, settings.CloseGuide) = (true, true));

    private void Open()
    {
        Play();
        // They are asked for after the goods.
        Game.WaitUntil(static () => HotFixMode.GameModel.GetModel<MallModel>().privilegeDataList.Count > 0, "all goods are here");
        Game.Hand.Click(Game.WaitForView("MainView").Widget("store"));
        WaitForPanel();
        Game.Hand.Seconds(0.6);
    }

    /// <summary>
    /// Sets the panel once the first tab has content. The mall is the fourth child of the main
    /// view's window area.
    /// </summary>
    private void WaitForPanel()
    {
        var place = Game.WaitForView("MainView").Widget("SubWin").GetChild(3);
        Game.WaitUntil(() => place.ChildCount > 0 && place.GetChild(0).Widget("subWin").Widget("0").ChildCount > 0, "the mall is open");
        panel = place.GetChild(0);
    }

    private void Turn(string button)
    {
        Game.Hand.Click(Page.Widget(button));
        Game.Hand.Seconds(0.6);
    }

    private UICircularScrollView ListOf(int page) =>
        Page.Widget("subWin").Widget($"{page}").Widget("Scroll View").GetComponent<UICircularScrollView>()!;

    /// <summary>Reads the question and presses one of its buttons.</summary>
    private string Answer(string button, bool tick = false)
    {
        var question = Game.WaitForView("MallDiamondBuyView");
        Game.Hand.Seconds(0.5);
        if (tick)
            Game.Hand.Click(question.Widget("selectbg"));
        // Read before the button is pressed, since the press ends the question.
        string text = question.Widget("desc").ReadText();
        Game.Hand.Click(question.Widget(button));
        Game.Hand.Seconds(0.6);
        return text;
    }
}
