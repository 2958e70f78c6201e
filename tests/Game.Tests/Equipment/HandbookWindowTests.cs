/*
 * Leafs through the album of devils and artifacts and checks its cards, their "new" marks, the
 * detail windows and the claiming of a milestone. Most tests run in an OpenGame without a server
 * and feed the handbook model by hand before the window opens; the milestone test starts a real
 * server, because a claim needs an answer. Open, Choose, Tab, PageOf and CardsOn find their way
 * through the window, and a tab and its page share one index. The pauses after clicks matter,
 * since a tab clicked too early is ignored.
 */
using System.Numerics;
using GameFramework.Kestrav;
using LocalServer.Devils;

namespace GameTests.Equipment;

/// <summary>The album of devils and artifacts, as a player leafs through it.</summary>
public sealed class HandbookWindowTests
{
    /// <summary>
    /// Index of a tab and of its page; 0 is the page that shows the devils of all kinds together.
    /// </summary>
    private const int Guardians = 1;
    private const int Priests = 4;

    private static HandbookModel Book => HotFixMode.GameModel.GetModel<HandbookModel>();

    [Fact]
    public void Cards_are_made_when_they_come_into_sight()
    {
        using var game = new OpenGame();
        var window = Open(game);
        Assert.Equal("Devils 0/80", window.Widget("count").ReadText());
        Assert.False(window.Widget("top").Find("1")!.ActiveSelf);
        var page = PageOf(window, 0);
        int atFirst = CardsOn(page).Length;
        // Only part of the 80 devils has a card so far. The range leaves room for how many are
        // made in the first frames.
        Assert.InRange(atFirst, 20, 40);

        // A card takes clicks, but not the drag that turns the pages.
        var scroll = page.Widget("Scroll View").GetComponent<ScrollView>()!;
        // The drag starts on a card on purpose: the list has to move by more than 100 while no
        // detail window opens, so the card let the drag through.
        game.Hand.Drag(CardsOn(page)[6], new Vector2(0, 300));
        game.Hand.Seconds(0.5);
        Assert.True(scroll.ContentPosition.Y > 100);
        Assert.Null(game.Find<HandbookDevilDetailView>());

        scroll.NormalizedPosition = default;
        // The cards still missing are made over several frames after the jump, so some frames have
        // to pass before all 80 can be counted.
        game.Hand.Frames(20);
        Assert.Equal(80, CardsOn(page).Length);
        // Four kinds with two forms of ten devils each: 78 for a kind's head, then 80 + 2 x 238 + 18 + 12 for a form.
        Assert.Equal(4 * (78 + (2 * 586) + 18) + (3 * 20) + 18, scroll.Content.Transform.Height);

        // Who leaves while cards are still made leaves nothing behind.
        game.Hand.Click(Tab(window, Priests));
        game.Hand.Click(window.Widget("ExitButton"));
        // No assertion follows. These frames run on after the window was closed, while cards of
        // the page chosen last may still have been due.
        game.Hand.Frames(10);
    }

    [Fact]
    public void A_devil_is_new_until_he_was_looked_at_and_nobody_knows_whom_he_never_had()
    {
        using var game = new OpenGame();
        // The devil goes straight into the model, before the window opens, so his card is built as
        // owned and new.
        Book.HandleNewHeroGet([new HeroItem { heroid = 101010 }]);
        var window = Open(game);
        var old = CardsOn(PageOf(window, 0))[0];
        Assert.Equal((true, false), (old.Widget("new").ActiveSelf, old.Widget("unlockMask").ActiveSelf));

        Choose(game, window, Guardians);
        // The same devil has a card on page 0 and one on the page of his kind. He is looked at
        // here, and the mark on the other page's card, kept in old, has to go out too.
        var cards = CardsOn(PageOf(window, Guardians));
        Look(cards[0], isMissing: false);
        Look(cards[1], isMissing: true);
        // The second click comes too early.
        Choose(game, window, 0, seconds: 0.1);
        Choose(game, window, Priests);
        // The click on Priests came 0.1 seconds after the one before and was dropped, so page 0 is
        // still the one in sight.
        Assert.True(PageOf(window, 0).ActiveInHierarchy);
        Assert.False(old.Widget("new").ActiveSelf);

        void Look(SceneObject card, bool isMissing)
        {
            game.Hand.Click(card);
            var detail = game.WaitForView<HandbookDevilDetailView>();
            game.Hand.Seconds(0.5);
            Assert.Equal(isMissing, detail.Widget("devilinfo", "ItemFrameRoot", "mask").ActiveSelf);
            game.Hand.Click(detail.Widget("soulpassivebtn"));
            // Checked for the missing devil as well: his soul levels can be read although the mask
            // lies over him.
            Assert.StartsWith("Soul level", detail.Widget("2", "Scroll View").GetComponent<UICircularScrollView>()!.GetCell(0)!.Widget("title").ReadText(), StringComparison.Ordinal);
            game.Hand.Click(detail.Widget("ExitButton"));
            game.Hand.Seconds(0.5);
        }
    }

    [Fact]
    public void The_pieces_of_a_suit_are_seen_from_any_of_them()
    {
        using var game = new OpenGame();
        // Has to be set before the window opens. Without it the button for artifacts is hidden, as
        // the first test sees.
        game.Player.clientDataDic[GameFunction.Artifacts] = 2;
        Book.HandleNewArtifactGet([new EquipItem { EquipID = 701001 }]);
        var window = Open(game);
        game.Hand.Click(window.Widget("top").Find("1")!);
        game.Hand.Seconds(0.6);
        Assert.Equal("Artifacts 1/70", window.Widget("count").ReadText());
        var cards = CardsOn(window.Widget("HandbookArtifactView"));
        Assert.True(cards[6].Widget("new").ActiveSelf);
        game.Hand.Click(cards[6]);
        var detail = game.WaitForView<HandbookArtifactDetailView>();
        game.Hand.Seconds(0.5);
        Assert.False(detail.Widget("mask").ActiveSelf);
        // The window opens on the owned piece without a mask. The second visible piece of the suit
        // was never handed out, so choosing it brings the mask.
        game.Hand.Click(detail.Widget("suitselect", "equip").Children.Where(static piece => piece.ActiveSelf).ElementAt(1));
        Assert.True(detail.Widget("mask").ActiveSelf);
        Assert.Equal("Silver Spoon", detail.Widget("Cell", "title").Find("2")!.ReadText());
        Assert.False(cards[6].Widget("new").ActiveSelf);
    }

    [Fact]
    public async Task A_milestone_is_claimed_in_the_album_and_the_next_one_follows()
    {
        await using var server = await TestServer.StartAsync();
        server.Prepare(static role => role.Get<Roster>().Add(104001));
        // The game part has no await inside, so it stays on one thread from start to end. The game
        // is also disposed in here, before the server goes down.
        await Task.Run(() =>
        {
            using var playing = new PlayingGame(server);
            var (game, hand) = (playing.Game, playing.Game.Hand);
            hand.Frames();
            var main = game.WaitForView("MainView");
            HotFixMode.Event.Trigger(this, new UINotifyEventArg { notifyEvnet = UINotifyEventArg.UINotifyEvent.FirstCompoundDevil });
            hand.Click(main.Widget("skrinkClick"));
            hand.Seconds(0.2);
            var window = playing.Open(main, "handbookBtn", "HandbookView");
            hand.Click(Tab(window, Priests));
            var panel = PageOf(window, Priests).Widget("add");
            // One priest is owned and one is wanted, so the reward can be claimed. Afterwards the
            // same panel reads "1/2", as the next milestone wants two.
            Assert.Equal(["Priests level 0", "1/1"], [panel.Widget("levelText").ReadText(), panel.Widget("getNum").ReadText()]);
            hand.Click(panel.Widget("reward"));
            var reward = game.WaitForView("RewardPopView");
            Assert.Equal(["Priests level 1", "Health +1%", "1/2"], [panel.Widget("levelText").ReadText(), panel.Widget("numText").ReadText(), panel.Widget("getNum").ReadText()]);
            Assert.False(panel.Widget("red").ActiveSelf);
            HotFixMode.UI.RemoveUI<RewardPopView>(isDestroy: true);
            hand.Click(window.Widget("HandbookDevilView", "previewBtn"));
            var bonuses = game.WaitForView("PreviewView");
            Assert.EndsWith("health +1%", bonuses.Widget("jisi", "text").ReadText(), StringComparison.Ordinal);
        });
    }

    [Fact]
    public void The_forms_of_a_fusion_lead_into_the_album()
    {
        using var game = new OpenGame();
        var devil = new DevilData { item = new HeroItem { heroid = 101001 } };
        devil.Init();
        HotFixMode.UI.Open<HetiInfoPopupView>(devil);
        var popup = game.WaitForView<HetiInfoPopupView>();
        game.Hand.Seconds(0.5);
        game.Hand.Click(popup.Widget("item3"));
        game.WaitForView<HandbookDevilDetailView>();
        Assert.Null(game.Find<HetiInfoPopupView>());
    }

    private static SceneObject Open(OpenGame game)
    {
        HotFixMode.UI.Open<HandbookView>();
        var window = game.WaitForView<HandbookView>();
        game.Hand.Seconds(0.6);
        return window;
    }

    /// <summary>
    /// The default pause is long enough for the next tab to be accepted; a test passes a shorter
    /// one to have its next click ignored.
    /// </summary>
    private static void Choose(OpenGame game, SceneObject window, int tab, double seconds = 0.6)
    {
        game.Hand.Click(Tab(window, tab));
        game.Hand.Seconds(seconds);
    }

    private static SceneObject Tab(SceneObject window, int tab) => window.Widget("HandbookDevilView", "btns").GetChild(tab);

    private static SceneObject PageOf(SceneObject window, int tab) => window.Widget("HandbookDevilView", "pages").GetChild(tab);

    /// <summary>
    /// Takes the active children that have an "unlockMask", which leaves out whatever else lies in
    /// the list, such as the heads of the kinds. The array is a snapshot, so cards made later need
    /// a new call.
    /// </summary>
    private static SceneObject[] CardsOn(SceneObject page) =>
        [.. page.Widget("Scroll View").GetComponent<ScrollView>()!.Content.Children.Where(static child => child.ActiveSelf && HotFix.Kestrav.EXTool.GetReferceKey(child, "unlockMask") is not null)];
}
