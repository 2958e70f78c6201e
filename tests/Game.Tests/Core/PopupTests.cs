/*
 * Hands rewards to EXTool and reads from the popups what a player would see, along with the ways
 * to a currency, reused icons and the currency list. Each test owns an OpenGame and disposes of it
 * at its end. Item makes the input, and ReadRewards turns the visible cells into texts such as
 * "Gold 1000". Cells, boxes and cards appear over time, so tests wait for a widget or let seconds
 * pass before they read. Popups of one kind queue up, and the next one comes after ConfirmBtn is
 * clicked.
 */
using System.Numerics;

namespace GameTests.Core;

public sealed class PopupTests
{
    /// <summary>
    /// Devils have one number for both uses: it serves as ItemID in a reward and as heroid in a
    /// HeroItem.
    /// </summary>
    private const int Gold = 1, Diamond = 4, Box = 6001, Plunger = 730001, Stovebelly = 101001, Toastling = 102001, Duke = 101009;

    [Fact]
    public void Rewards_show_what_was_in_the_boxes_and_every_artifact_by_itself()
    {
        using var game = new OpenGame();
        // What the box held has to be in acklist before the popup is asked for; showing it takes
        // the message out again.
        game.Player.acklist = [new Msg_BoxRandTimeNtf { itemid = Box, num = 1, rewards = [Item(Diamond, 20), Item(Plunger, 1)] }];

        EXTool.PopRewardView([Item(Gold, 1000), Item(Box, 1), Item(Plunger, 2)]);
        var view = game.WaitForView<RewardPopView>();
        game.WaitUntil(() => view.Widget("Win").ActiveSelf, "the box has opened");
        game.Hand.Seconds(1);

        // The box itself gets no cell. Its contents follow after the other rewards, and two
        // Plungers in one item become two cells without a number.
        Assert.Equal(["Gold 1000", "Plunger of Power", "Plunger of Power", "Diamonds 20", "Plunger of Power"], ReadRewards(view));
        Assert.Empty(game.Player.acklist);
    }

    [Fact]
    public void A_reward_stays_in_its_place_while_others_come()
    {
        using var game = new OpenGame();
        EXTool.PopRewardView([Item(Gold, 5), Item(Diamond, 1), Item(Plunger, 1)]);
        var cells = game.WaitForView<RewardPopView>().Widget("Scroll View").Widget("Item").Parent!;
        game.WaitUntil(() => cells.ChildCount > 1, "the first one is there");
        // Child 0 is the template "Item", so the first reward is child 1, and three rewards make
        // four children in the end.
        var first = cells.GetChild(1).Transform;
        float place = first.LocalPosition.X;
        // At least one reward must still be missing here, or the check of the place below would
        // prove nothing.
        Assert.InRange(cells.ChildCount, 2, 3);
        game.Hand.Seconds(1);
        Assert.Equal((4, place), (cells.ChildCount, first.LocalPosition.X));
    }

    [Fact]
    public void Two_equal_boxes_in_two_popups_keep_what_is_theirs()
    {
        using var game = new OpenGame();
        foreach (int diamonds in (int[])[20, 30])
        {
            (game.Player.acklist ??= []).Add(new Msg_BoxRandTimeNtf { itemid = Box, num = 1, rewards = [Item(Diamond, diamonds)] });
            // The first popup is asked for before the message with 30 exists, the second after it.
            // Both messages have the same itemid and num, so only the order tells which contents
            // belong to which popup.
            if (diamonds == 20)
                EXTool.PopRewardView([Item(Box, 1)]);
        }
        EXTool.PopRewardView([Item(Box, 1)]);
        foreach (string shown in (string[])["Diamonds 20", "Diamonds 30"])
        {
            var view = game.WaitForView<RewardPopView>();
            game.WaitUntil(() => view.Widget("Win").ActiveSelf, "the box has opened");
            game.Hand.Seconds(1);
            Assert.Equal([shown], ReadRewards(view));
            game.Hand.Click(view.Widget("ConfirmBtn"));
        }
    }

    [Fact]
    public void A_new_devil_comes_first_and_one_whom_the_player_has_tops_the_list()
    {
        using var game = new OpenGame();
        // Makes Toastling a devil whom the player has and has already been shown, so no
        // NewDevilView comes for him.
        HotFixMode.GameModel.GetModel<HandbookModel>().HandleNewHeroGet([new HeroItem { guid = 1, heroid = Toastling }]);
        HotFixMode.GameModel.GetModel<HandbookModel>().Present(Toastling);

        EXTool.PopRewardView([Item(Toastling, 1), Item(Gold, 5), Item(Stovebelly, 2)]);
        var button = game.WaitForView<NewDevilView>().Widget("sureBtn");
        // The rewards must hold back while the new devil is on the screen; they come after the
        // click on his button.
        Assert.Null(HotFixMode.UI.GetUIView<RewardPopView>());
        game.WaitUntil(() => button.ActiveSelf, "he has landed");
        game.Hand.Click(button);
        var view = game.WaitForView<RewardPopView>();
        game.Hand.Seconds(1);
        // Stovebelly has a row here although he was just introduced, but Toastling, given first,
        // stands above him.
        Assert.Equal(["Toastling", "Stovebelly"], view.Widget("known").Children.Where(static row => row.ActiveSelf).Select(static row => Read(row, "name")));
        Assert.Equal(["Gold 5"], ReadRewards(view));
    }

    [Fact]
    public void Ten_devils_are_turned_over_the_rarest_last_and_the_others_follow()
    {
        using var game = new OpenGame();
        // 1 + 9 + 2 = 12 devils, two more than there are cards. Duke is given first but must lie
        // on the last card.
        EXTool.PopRewardView([Item(Duke, 1), Item(Toastling, 9), Item(Stovebelly, 2)]);
        var view = game.WaitForView<TenDevilsView>();
        game.Hand.Seconds(0.5);
        Assert.False(view.Widget("sureBtn").ActiveSelf);
        // A click on the shade hurries the turning: a tenth of a second later all ten names can be
        // read.
        game.Hand.Click(view.Widget("shade"));
        game.Hand.Seconds(0.1);
        string[] cards = [.. Enumerable.Range(0, 10).Select(i => Read(view.Widget($"card{i}"), "name"))];
        Assert.Equal(("Toastling", "Duke Cindertail"), (cards[0], cards[9]));
        // Several cards may show Toastling, but he is new just once.
        Assert.Equal(1, Enumerable.Range(0, 10).Count(i => cards[i] == "Toastling" && view.Widget($"card{i}").Widget("new").ActiveSelf));
        // The server tells of him a moment later. He isn't new a second time.
        var book = HotFixMode.GameModel.GetModel<HandbookModel>();
        book.HandleNewHeroGet([new HeroItem { guid = 1, heroid = Duke }]);
        game.Hand.Click(view.Widget("sureBtn"));
        game.WaitForView<RewardPopView>();
        Assert.False(book.IsNewcomer(Duke));
    }

    [Fact]
    public void A_number_that_nobody_can_win_fills_no_memory()
    {
        using var game = new OpenGame();
        // Two such amounts add up to 4294967294, more than an int holds, and one cell for each
        // piece would never end. The negative amount must do no harm either.
        EXTool.PopRewardView([Item(Plunger, int.MaxValue), Item(Plunger, int.MaxValue), Item(Plunger, -5)]);
        var view = game.WaitForView<RewardPopView>();
        game.Hand.Seconds(8);

        string[] shown = ReadRewards(view);
        // Cells 0 to 99 stand for single Plungers, so index 99 still has no number; from index 100
        // on a number stands for the remainder.
        Assert.Equal(102, shown.Length);
        Assert.Equal("Plunger of Power", shown[99]);
        Assert.StartsWith("Plunger of Power 2", shown[100]);
    }

    [Fact]
    public void A_reward_popup_that_is_opened_again_at_once_shows_only_the_new_rewards()
    {
        using var game = new OpenGame();
        // Six cells take time to appear, so the popup is closed while some are still to come. None
        // of them may turn up among the diamonds.
        EXTool.PopRewardView([.. Enumerable.Repeat(Item(Gold, 5), 6)]);
        var view = game.WaitForView<RewardPopView>();
        HotFixMode.UI.RemoveUI<RewardPopView>(isDestroy: false);
        EXTool.PopRewardView([Item(Diamond, 7), Item(Diamond, 8)]);
        game.Hand.Seconds(2);

        // The view was closed without being destroyed, and the same object has to serve the second
        // popup.
        Assert.True(view.ActiveSelf);
        Assert.Equal(["Diamonds 7", "Diamonds 8"], ReadRewards(view));
    }

    [Fact]
    public void Rewards_that_come_while_others_are_looked_at_are_shown_after_them()
    {
        using var game = new OpenGame();
        Play<RewardPopView>(static items => EXTool.PopRewardView(items));
        // Passing a taskId, even 0, leads to TaskRewardView instead of RewardPopView.
        Play<TaskRewardView>(static items => EXTool.PopRewardView(items, taskId: 0));

        // Asks for three popups at once, then confirms them one by one. Each must show its own
        // amount, in the order of asking, and none may be left after the third.
        void Play<T>(Action<ItemData[]> pop) where T : UIView
        {
            foreach (int amount in (int[])[7, 8, 9])
                pop([Item(Diamond, amount)]);
            foreach (string shown in (string[])["Diamonds 7", "Diamonds 8", "Diamonds 9"])
            {
                var view = game.WaitForView<T>();
                game.Hand.Seconds(1);
                Assert.Equal([shown], ReadRewards(view));
                game.Hand.Click(view.Widget("ConfirmBtn"));
            }
            game.Hand.Seconds(1);
            Assert.Null(HotFixMode.UI.GetUIView<T>());
        }
    }

    [Fact]
    public void A_cell_that_is_used_again_shows_the_icon_that_was_asked_for_last()
    {
        using var game = new OpenGame();
        var cell = new SceneObject("cell", game.Hand.Root);
        var image = cell.AddComponent<Image>();

        // The first one's bundle is read from the disk, the second one's is in memory.
        EXTool.SetLogo(image, "logo_en");
        // The later request can be done before the earlier one, whose result must then be dropped.
        // The texture's name "4" is Diamond's number.
        EXTool.SetObjectIconTexture(image, Diamond);
        Assert.True(image.Enabled);
        game.Hand.Seconds(1);

        Assert.Equal("4", image.Texture!.Name);
    }

    [Fact]
    public void Who_lacks_a_currency_is_shown_the_ways_to_it()
    {
        using var game = new OpenGame();
        // With 99 in hand a need of 99 is met and opens nothing, while 100 is one too many.
        game.Player.coins[6] = 99;
        Assert.False(EXTool.OpenGetWayView(6, 99));
        Assert.False(EXTool.OpenGetWayView(Plunger, 5));

        Assert.True(EXTool.OpenGetWayView(6, 100));
        var view = game.WaitForView<GetWayView>();

        Assert.Equal("Awakening Stone: 100 needed", view.Widget("title").ReadText());
        // This currency has two ways, so the third row has to be hidden.
        Assert.Equal([true, true, false], new[] { "0", "1", "2" }.Select(key => view.Widget(key).ActiveSelf));
        Assert.Equal("Break into castles", view.Widget("0").Widget("name").ReadText());
    }

    [Fact]
    public void An_amount_that_was_scrolled_away_lights_up_in_no_other_row()
    {
        using var game = new OpenGame();
        HotFixMode.UI.Open<CurrencyShowView>();
        var list = game.WaitForView<CurrencyShowView>().Widget("Scroll View").GetComponent<ScrollView>()!;
        game.Hand.Seconds(0.5);
        ViewNews.CoinChangeNotify.Raise(game.Player, (CoinEnum.Gold, 5));
        game.Hand.Seconds(0.2);
        // Scrolls while the gold's amount is still lit, so that its row can be used again for
        // another currency; the light must not go along with it.
        list.ContentPosition += new Vector2(0, 1300);
        game.Hand.Seconds(1.5);
        Assert.All(list.Content.Children, static row => Assert.Equal(0, row.Widget("change").GetComponent<CanvasGroup>()!.Alpha));
    }

    private static ItemData Item(int id, int count) => new() { ItemID = id, ItemNum = count };

    /// <summary>
    /// Reads the cells that are switched on, in their order. A cell without a number gives its name
    /// alone, because Trim takes off the space between.
    /// </summary>
    private static string[] ReadRewards(SceneObject view) =>
    [
        .. view.Widget("Scroll View").Widget("Item").Parent!.Children.Where(static cell => cell.ActiveSelf).Select(static cell =>
            (Read(cell, "name") + " " + Read(cell, "Number")).Trim()),
    ];

    /// <summary>
    /// A widget that is null or switched off reads as empty text, so a number that is hidden
    /// doesn't count as shown.
    /// </summary>
    private static string Read(SceneObject cell, string key) =>
        cell.Widget(key) is { ActiveSelf: true } widget ? widget.ReadText() : "";
}
