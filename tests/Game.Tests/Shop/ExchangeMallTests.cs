/*
 * Plays the exchange pages of the mall with a role whose money is set before the game starts. Open
 * starts the game, jumps to a page and returns one box, whose price text the tests read before and
 * after buying. The model is touched directly only where clicks can't lead: to let a day pass and
 * to open a question that the button would withhold.
 */
using System.Globalization;
using LocalServer.Player;

namespace GameTests.Shop;

using static JumpFunction;

/// <summary>The mall's exchange: free draws come back, prices change with what the player has, and nobody asks for nothing.</summary>
public sealed class ExchangeMallTests : PlayedTest
{
    /// <summary>
    /// These are the numbers of boxes; Open looks a box up by the object that bears its number as a
    /// name.
    /// </summary>
    private const int OnePage = 5011;
    private const int BlueCrate = 5100;

    private static MallModel Mall => HotFixMode.GameModel.GetModel<MallModel>();

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        // Done before Open starts the game, so the role logs in with these amounts: one book for
        // one paid draw, and chips that are enough for two crates but not three.
        server.Prepare(static role =>
        {
            Money.Earn(role, (EItemType)CoinEnum.SummonBook, 1);
            Money.Earn(role, (EItemType)CoinEnum.BlueShenqiChip, 90);
        });
    }

    [Fact]
    public void A_free_draw_comes_back_and_a_ticket_pays_for_whoever_has_no_books()
    {
        var box = Open(JumpTarget.ExchangeMallCallView, page: 2, OnePage);
        // The price goes through three stages: free, then the one book, then another currency once
        // the book is spent. The time shows while the free draw is on its way back.
        Assert.Equal("Free", Price(box));
        Draw(box);
        Assert.Equal(("1/1", true), (Price(box), box.Widget("time").ActiveSelf));
        Draw(box);
        Assert.Equal("50/25", Price(box));

        // More than a day passes.
        Mall.exchangeOfficeBoxTimeDic[OnePage] -= 2 * 86400;
        // Nothing is clicked here, so the open page has to notice the changed time by itself.
        Game.Hand.Seconds(2.5);
        Assert.Equal(("Free", false), (Price(box), box.Widget("time").ActiveSelf));
    }

    [Fact]
    public void Crates_are_bought_for_a_position_and_never_none()
    {
        var crate = Open(JumpTarget.ExchangeMallArtifactView, page: 1, BlueCrate);
        Game.Hand.Click(crate.Widget("exchangeBtn"));
        var question = Game.WaitForView("ExchangeArtifactBoxView");
        Game.Hand.Seconds(0.5);
        // One crate is the least, so the count reads 1 after this. The first click on AddBtn makes
        // it 2, and the second can't go beyond what the chips pay for.
        Game.Hand.Click(question.Widget("SubtractBtn"));
        Assert.Equal("1/2", question.Widget("ConversionNum").ReadText());
        Game.Hand.Click(question.Widget("AddBtn"));
        Game.Hand.Click(question.Widget("AddBtn"));
        Assert.Equal(("2/2", "80/40"), (question.Widget("ConversionNum").ReadText(), question.Widget("Item", "num").ReadText()));
        Game.Hand.Click(question.Widget("Layout", "3"));
        Game.Hand.Click(question.Widget("AffirmBtn"));
        playing.CloseReward();
        var artifacts = HotFixMode.GameModel.GetModel<ArtifactModel>().saveList;
        // Both crates must give an artifact for position 3, the one chosen above.
        Assert.Equal([3, 3], artifacts.Select(static artifact => artifact.config.position));

        // What was left buys none, however it is asked for.
        Game.Hand.Click(crate.Widget("exchangeBtn"));
        Game.WaitForView("GetWayView");
        // Removed so that the wait further down can only be met by a new view.
        HotFixMode.UI.RemoveUI<GetWayView>(isDestroy: true);
        // Opened past the button, which has just led elsewhere, to see that the question itself
        // also refuses to sell.
        HotFixMode.UI.Open<ExchangeArtifactBoxView>(Mall.exchangeOfficeConfigDic[5].Find(static box => box.ID == BlueCrate));
        question = Game.WaitForView("ExchangeArtifactBoxView");
        Game.Hand.Seconds(0.5);
        Game.Hand.Click(question.Widget("MinBtn"));
        Game.Hand.Click(question.Widget("AffirmBtn"));
        Game.WaitForView("GetWayView");
        Assert.Equal(2, artifacts.Count);
    }

    private static string Price(SceneObject box) => box.Widget("exchangeBtn", "num").ReadText();

    /// <summary>Opens a page of the exchange and gives one of its boxes.</summary>
    private SceneObject Open(JumpTarget target, int page, int id)
    {
        playing = new PlayingGame(server, change: static settings => settings.UnlockAllFunctions = true);
        // Not awaited, because the jump goes on only while the waits below keep the game running.
        ToTarget(target, 0).Forget();
        var place = Game.WaitForView("MainView").Widget("SubWin").GetChild(3);
        SceneObject? box = null;
        // The box is looked for again on each try, since the page is built while the game runs; it
        // must also be visible.
        Game.WaitUntil(() => (box = FindBox()) is { ActiveInHierarchy: true }, "the page is open");
        Game.Hand.Seconds(0.6);
        return box!;

        SceneObject? FindBox()
        {
            // A missing child means that this part of the page isn't there yet, so null tells the
            // wait to go on.
            var exchange = place.ChildCount == 0 || place.GetChild(0).Widget("subWin", "2") is not { ChildCount: > 0 } tab ? null : tab.GetChild(0);
            return exchange?.Widget("subWin", page.ToString(CultureInfo.InvariantCulture), "Content").Find(id.ToString(CultureInfo.InvariantCulture));
        }
    }

    private void Draw(SceneObject box)
    {
        Game.Hand.Click(box.Widget("exchangeBtn"));
        playing.TakeReward();
    }
}
