/*
 * Runs ToTarget from JumpFunction for many targets and checks both its answer and the screens that
 * stand afterwards. Each test sets up the models first, since level, stored function numbers and
 * owned devils decide whether a jump is allowed and what it shows. Hand.Finish drives the game
 * until the jump's task is done, so views can be looked at straight after it.
 */
using HotFix.Kestrav.Battle;

namespace GameTests.Core;

using static JumpFunction;
using GameMode = GameFramework.Kestrav.GameMode;

/// <summary>Where "go" buttons lead.</summary>
public sealed class NavigationTests : PlayedTest
{
    [Fact]
    public void A_place_opens_over_the_bare_main_screen_and_a_closed_one_changes_nothing()
    {
        playing = new PlayingGame(server);
        var game = playing.Game;
        var main = game.WaitForView("MainView");
        // This view is the witness: refused jumps must leave it standing, and the one that
        // succeeds must clear it away.
        playing.Open(main.Widget("middle").Find("GoodsCom(Clone)")!, "GoldBar", "CurrencyShowView");

        // Places without a number, and one that is locked.
        foreach (var target in (JumpTarget[])[JumpTarget.None, JumpTarget.Count, (JumpTarget)(-7), JumpTarget.RebornView, JumpTarget.None5 + 1000])
            Assert.False(game.Hand.Finish(ToTarget(target, 0)));
        Assert.NotNull(game.FindView("CurrencyShowView"));
        Assert.NotNull(game.WaitForView("AutoTipView"));

        GameMode.Instance.UnlockAllFunctions = true;
        Assert.True(game.Hand.Finish(ToTarget(JumpTarget.SetName, 0)));
        Assert.Null(game.FindView("CurrencyShowView"));
        Assert.NotNull(game.FindView("ChangeNameView"));
    }

    [Fact]
    public void From_another_battle_the_main_screen_stands_before_the_place_opens()
    {
        playing = new PlayingGame(server);
        var game = playing.Game;
        var before = game.WaitForView("MainView");
        game.Hand.Finish(Return(HotFixMode.Battle.StartBattle(BattleType.Arena)));
        Assert.True(game.Hand.Finish(ToTarget(JumpTarget.SetName, 0)));
        Assert.Equal(BattleType.Normal, HotFixMode.Battle.currentBattleType);
        var main = game.FindView("MainView");
        // Coming back from the arena builds a new main screen, so the old object must not be found
        // again; the place then has to lie above the new one.
        Assert.True(main is not null && main != before);
        Assert.True(HotFixMode.UI.GetUIView<ChangeNameView>()!.depth > HotFixMode.UI.GetUIView<MainView>()!.depth);
    }

    [Fact]
    public void The_first_devil_that_fits_is_shown_those_in_battle_before_the_others()
    {
        playing = new PlayingGame(server);
        GameMode.Instance.UnlockAllFunctions = true;
        // Each devil fits a different target. For DevilAwakeView, 2 and 1 already have awakelv 10,
        // so 3 with 9 is taken, ahead of 4 with 3, who stands earlier in the list but has no pos.
        // For DevilFinalAwakeView none of those in battle fits, so 4 is shown after all.
        HeroItem[] heroes =
        [
            new() { guid = 5, heroid = 100001, pos = 1 },
            new() { guid = 4, heroid = 102002, awakelv = 3, evolv = 1 },
            new() { guid = 1, heroid = 102002, awakelv = 10, evolv = 2, pos = 5 },
            new() { guid = 3, heroid = 102002, awakelv = 9, evolv = 2, pos = 6 },
            new() { guid = 2, heroid = 102002, awakelv = 10, evolv = 3, pos = 2 },
        ];
        HotFixMode.GameModel.GetModel<DevilModel>().devilList = [.. heroes.Select(static hero => new DevilData { item = hero })];
        // Those with a pos above 0 are in battle, keyed by guid; 4 is left out.
        HotFixMode.GameModel.GetModel<CompoundModel>().battleHero = heroes.Where(static hero => hero.pos > 0).ToDictionary(static hero => hero.guid);

        foreach (var (target, guid) in ((JumpTarget, ulong)[])[
            (JumpTarget.DevilDetailBaseView, 2), (JumpTarget.DevilAwakeView, 3), (JumpTarget.DevilHetiView, 1), (JumpTarget.DevilFinalAwakeView, 4)])
        {
            // Sends the target to DevilScreen, which keeps the devil it was given, so the choice
            // can be read without the real views.
            Destinations.Register<DevilScreen>(target);
            Assert.True(playing.Game.Hand.Finish(ToTarget(target, 0)));
            Assert.Equal(guid, HotFixMode.UI.GetUIView<DevilScreen>()!.Devil.guid);
        }

        // Just the list of owned devils is emptied; battleHero stays filled and must not be enough
        // for a jump.
        HotFixMode.GameModel.GetModel<DevilModel>().devilList.Clear();
        Assert.False(playing.Game.Hand.Finish(ToTarget(JumpTarget.DevilAwakeView, 0)));
        Assert.Null(HotFixMode.UI.GetUIView<DevilScreen>());
    }

    [Fact]
    public void Who_has_not_opened_a_new_function_hears_where_its_button_is()
    {
        playing = new PlayingGame(server);
        HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel = 60;
        foreach (var (target, function, place) in ((JumpTarget, int, string)[])[
            (JumpTarget.DiamondMallView, GameFunction.Mall, "Press its new button first"), (JumpTarget.MagicVallyView, GameFunction.Valley, "Open it on the world map first")])
        {
            // The level is high enough, but a stored 0 means that the player has not opened the
            // function yet, so the jump is refused with a hint.
            playing.Player.clientDataDic[function] = 0;
            Assert.False(playing.Game.Hand.Finish(ToTarget(target, 0)));
            Assert.EndsWith(place, playing.Game.WaitForView("AutoTipView").Widget("TipText").ReadText());
        }
    }

    /// <summary>
    /// Gives a task without a result a true one, so that it can be passed to Hand.Finish as the
    /// jumps are. An exception in the work still comes through the await.
    /// </summary>
    private static async Task<bool> Return(Task work)
    {
        await work;
        return true;
    }

    /// <summary>
    /// Borrows the looks of CurrencyShowView, so it needs none of its own.
    /// </summary>
    [UIView("CurrencyShow", "CurrencyShowView")]
    private sealed class DevilScreen(SceneObject sceneObject) : UIView(sceneObject)
    {
        public DevilData Devil { get; private set; } = null!;

        public override void OnEnter(params object?[] parameters) => Devil = (DevilData)parameters[0]!;
    }
}
