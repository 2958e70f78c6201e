/*
 * Plays the research panel with simulated clicks and checks that signed contracts and bought goods
 * show both in the panel and in the running game. Play prepares a role on the server and starts a
 * game with it, OpenPanel keeps the window in the field panel, and Open does both. ListOf, Read
 * and Sign work on that window, so it has to be open before they are used. What the server answers
 * comes later, which is why the tests wait for a visible change before they compare values.
 */
using GameFramework.Kestrav;
using LocalServer.Equipment;
using LocalServer.Player;
using LocalServer.Shop;

namespace GameTests.Equipment;

/// <summary>The research panel: whatever is signed there is felt at once, on a server that has the last word.</summary>
public sealed class ContractWindowTests : PlayedTest
{
    private SceneObject panel = null!;

    private static CompoundModel Merging => HotFixMode.GameModel.GetModel<CompoundModel>();

    [Fact]
    public void What_is_signed_is_felt_at_once()
    {
        Open(bestStage: 35, (3003, 3), (3002, 2));
        var list = ListOf("Magic");
        Assert.Equal(["Battle speed (%)  Lv.0/20", "150 → 160"], Read(list.GetCell(0)!, "name", "level"));
        // The space before the unit is taken out, so "3 s" and "3s" both pass.
        Assert.Equal("3s → 2.9s", Read(list.GetCell(3)!, "level")[0].Replace(" s", "s", StringComparison.Ordinal));
        // What builds on others comes with the last of their levels that it wants.
        Assert.Null(list.GetCell(4));

        Sign(list, 0);
        Assert.Equal(["Battle speed (%)  Lv.1/20", "160 → 165"], Read(list.GetCell(0)!, "name", "level"));
        // The signature made 160 % the current value, and the time scale is that percentage
        // divided by 100.
        Assert.Equal(1.6f, GameFramework.Kestrav.GlobalVariable.m_timeScale);

        int places = Merging.heroMaxSize;
        // This signature supplies the level that row 4 was waiting for: GetCell(4) was null above
        // and gives a contract at level 0 afterwards.
        Sign(list, 1);
        Game.WaitUntil(() => Merging.heroMaxSize == places + 1, "the board has grown");
        Assert.Equal("Merge anima bonus  Lv.0/20", list.GetCell(4)!.Widget("name").ReadText());

        Sign(list, 3);
        Assert.Equal(2.9f, Merging.compoundController.compoundTime);

        // A device that never heard of the contracts knows them from the login.
        GameEngine.Current.Settings.Delete(HotFix.Kestrav.GlobalVariable.roleId + "compoundTime");
        HotFixMode.GameModel.GetModel<AccountModel>().SendRoleLogout();
        playing.LogIn("Nan");
        Assert.Equal((2.9f, 1.6f), (Merging.compoundController.compoundTime, GameFramework.Kestrav.GlobalVariable.m_timeScale));
    }

    [Fact]
    public void The_shop_sells_and_is_filled_anew()
    {
        Open(bestStage: 90);
        Game.Hand.Click(panel.Widget("DiamondButton"));
        Game.Hand.Click(panel.Widget("CompoundButton"));
        var list = ListOf("Compound");
        Game.WaitUntil(() => list.GetCell(0) is not null, "the goods are there");
        Game.Hand.Seconds(0.5);
        var refresh = panel.Widget("Compound").Widget("FreshButton");
        Game.Hand.Click(refresh.Widget("btn"));
        Game.WaitUntil(() => refresh.Widget("refreshtime").ActiveSelf, "the next refresh costs diamonds");
        // A quick second click isn't meant to pay.
        double diamonds = playing.Player.GetCoinNumber((int)CoinEnum.Diamond);
        Game.Hand.Click(refresh.Widget("btn"));
        // The new goods drop in.
        Game.Hand.Seconds(0.6);
        // The amount was noted after the first refresh had been answered, so an equal number here
        // means that the second click cost nothing.
        Assert.Equal(diamonds, playing.Player.GetCoinNumber((int)CoinEnum.Diamond));

        var goods = list.GetCell(0)!;
        // Clicks until the goods are sold out. The limit of five ends the loop if a purchase
        // fails, and the assertion behind it then reports that.
        for (int i = 0; i < 5 && !goods.Widget("SoldoutTip").ActiveSelf; i++)
        {
            Game.Hand.Click(goods.Widget("btn"));
            playing.WaitForMask();
        }
        Assert.True(goods.Widget("SoldoutTip").ActiveSelf);

        var price = list.GetCell(1)!.Widget("btn").GetComponent<Image>()!;
        Assert.Equal("btn0", price.Sprite!.Name);
        const int Anima = (int)CoinEnum.CompoundAnima;
        double left = playing.Player.GetCoinNumber(Anima);
        // Spends exactly the anima that is left, directly on the server. No click follows in the
        // panel, so the button can turn grey only if the panel follows the purse.
        Game.Meanwhile(() => server.Change(playing.Player.serverRoleLoginAck!.RoleID, role => Money.Spend(role, (EItemType)Anima, left)));
        Game.WaitUntil(() => price.Sprite!.Name == "btn_grey", "the other goods are too dear now");
    }

    [Fact]
    public void What_a_broken_line_swallowed_is_felt_with_the_next_one()
    {
        Open(bestStage: 90);
        // Visiting the shop page first loads its goods. The Magic page is chosen again afterwards,
        // yet goods is read once more at the end, so the shop has to catch up behind it.
        Game.Hand.Click(panel.Widget("CompoundButton"));
        var goods = ListOf("Compound");
        Game.WaitUntil(() => goods.GetCell(0) is not null, "the goods are there");
        Game.Hand.Click(panel.Widget("MagicButton"));

        // The server has done what was asked for, and the game never hears of it.
        Game.Meanwhile(() => server.Change(playing.Player.serverRoleLoginAck!.RoleID, static role =>
        {
            role.Get<ContractLevels>().Levels[3001] = 1;
            var shelf = role.Get<Shelves>().Shops[(int)ShopType.Contract].Goods;
            foreach (int id in shelf.Keys)
                shelf[id] = 99;
        }));
        // The restart cuts the line. Level and goods have to reach the game once it is connected
        // anew, without a click in the panel.
        Game.Meanwhile(server.StartAgainAsync);
        Game.WaitUntil(() => Read(ListOf("Magic").GetCell(0)!, "name")[0] == "Battle speed (%)  Lv.1/20", "the contract is signed");
        Assert.Equal(1.6f, GameFramework.Kestrav.GlobalVariable.m_timeScale);
        Game.WaitUntil(() => goods.GetCell(0)!.Widget("SoldoutTip").ActiveSelf, "the goods are sold");
    }

    [Fact]
    public void The_guide_to_research_ends_with_a_signature()
    {
        Play(bestStage: 22, isGuided: true);
        // The frames that a thread runs make it the game's, on which the guide goes on.
        Game.Hand.Frames();
        // The event is raised by hand, and of the guides 1 to 99 Play has left just number 7
        // unfinished.
        GuideManager.SendTirggerEvent(GuideTriggerConst.CLOSE_REWARD_POP2);
        Game.WaitForView("GuideView");
        Game.Hand.Seconds(1);
        OpenPanel();
        playing.WaitForMask();
        Game.Hand.Click(ListOf("Magic").GetCell(0)!.Widget("UpgradButton"));
        Game.WaitUntil(static () => HotFixMode.GameModel.GetModel<ContractModel>().GetLevel(3001) == 1, "the first contract is signed");
        Assert.Null(Game.FindView("GuideView"));
    }

    private static string[] Read(SceneObject row, params string[] keys) => [.. keys.Select(key => row.Widget(key).ReadText())];

    private UICircularScrollView ListOf(string page) => panel.Widget(page).Widget("Scroll View").GetComponent<UICircularScrollView>()!;

    /// <summary>
    /// Signs the contract in a row and returns once its name has changed. The name carries the
    /// level, "Lv.0/20" becoming "Lv.1/20", so a new text means that the signature has arrived. The
    /// cell is fetched anew for each check.
    /// </summary>
    private void Sign(UICircularScrollView list, int row)
    {
        string before = list.GetCell(row)!.Widget("name").ReadText();
        Game.Hand.Click(list.GetCell(row)!.Widget("UpgradButton"));
        Game.WaitUntil(() => list.GetCell(row)!.Widget("name").ReadText() != before, "it is signed");
        Game.Hand.Seconds(0.2);
    }

    /// <summary>Opens the panel for a rich role that has signed these contracts.</summary>
    private void Open(int bestStage, params (int Contract, int Level)[] contracts)
    {
        Play(bestStage, isGuided: false, contracts);
        OpenPanel();
    }

    /// <summary>
    /// Writes progress, guides, contract levels and money straight into the role before the game
    /// starts, so that the login already brings them. With isGuided, CloseGuide stays false and
    /// guide 7 can still run; otherwise guides are closed.
    /// </summary>
    private void Play(int bestStage, bool isGuided, params (int Contract, int Level)[] contracts)
    {
        server.Prepare(role =>
        {
            role.Get<Profile>().BestStage = bestStage;
            role.Get<Guides>().Finished.UnionWith(Enumerable.Range(1, 99).Select(static id => (uint)id).Where(static id => id != 7));
            foreach (var (contract, level) in contracts)
                role.Get<ContractLevels>().Levels[contract] = level;
            foreach (int money in new[] { 3, 4, 5 })
                Money.Earn(role, (EItemType)money, 20_000);
        });
        playing = new PlayingGame(server, change: settings => (settings.UnlockAllFunctions, settings.CloseGuide) = (true, !isGuided));
    }

    private void OpenPanel() => panel = playing.OpenPanel("research");
}
