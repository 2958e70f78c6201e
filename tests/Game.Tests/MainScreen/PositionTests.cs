/*
 * Plays battle positions, bonuses and rebirth on the real main screen. Play prepares a role,
 * starts the game and waits until the units stand in battle; most tests then use Drag to move
 * them. They compare three things that must agree: the unit in the model, the entry of its
 * position in bpDataDic and the figure in the scene. Some tests change the role on the server and
 * start it again, so that the client learns of the change when it reconnects.
 */
using System.Numerics;
using LocalServer.Devils;
using LocalServer.Player;

namespace GameTests.MainScreen;

/// <summary>Battle positions, the company's bonuses and rebirth, played on the main screen with a real server behind it.</summary>
public sealed class PositionTests : PlayedTest
{
    /// <summary>
    /// The main view as Play found it. It isn't renewed when the screens are rebuilt, which one
    /// test uses to notice the rebuilding.
    /// </summary>
    private SceneObject main = null!;

    private static CompoundModel Model => HotFixMode.GameModel.GetModel<CompoundModel>();

    /// <summary>
    /// Looked up at each use, so it finds the positions of the present main view even after that
    /// has been built anew.
    /// </summary>
    private static UIBattlePlace Places => (UIBattlePlace)HotFixMode.UI.GetUIView<MainView>()!.uiComponentList.Find(part => part is UIBattlePlace)!;

    [Fact]
    public void A_devil_changes_places_and_the_last_one_stays_in_front()
    {
        Play(stage: 30, places: 3, (101001, 1), (102001, 2), (102002, 0));
        // Position 2 is taken, so the two change places: unit 1 goes to 2 and unit 2 to 1.
        Drag(1, Places.GetWidget(2), () => Model.heroes[1].pos == 2);
        Assert.Equal((1, 2ul, 1ul), (Model.heroes[2].pos, Places.bpDataDic[1].guid, Places.bpDataDic[2].guid));

        Drag(1, main.Widget("compoundBG"), () => Model.heroes[1].pos == 0);
        Game.Hand.Seconds(0.5);
        Assert.Equal(0ul, Places.bpDataDic[2].guid);
        Assert.True(main.Widget("allHero").Find("1")!.ActiveSelf);

        // Unit 2 is now the last one in battle. The drag counts as done when a tip appears, not
        // when the unit moves, because it has to stay on position 1.
        Drag(2, main.Widget("compoundBG"), static () => HotFixMode.UI.GetUIView<AutoTipView>() is not null);
        // A merged unit that can't take its position goes back, too, and was never in the hand.
        ViewNews.Back.Raise(Model, false);
        Assert.Equal((1, 2ul), (Model.heroes[2].pos, Places.bpDataDic[1].guid));
        // The figure must be its parent's only child; a second one would be a copy left over from
        // dragging.
        Assert.Equal(1, Places.bpDataDic[1].Figure!.Parent!.ChildCount);
    }

    [Fact]
    public void No_empty_position_stays_lit_when_a_devil_goes_back_to_his_own()
    {
        Play(stage: 30, places: 3, (101001, 1), (102001, 2));
        // With three positions open, 3 is empty and 4 is locked. The drag ends halfway between
        // them, so the devil comes close to the empty one and still goes home.
        var between = (Game.Hand.GetPoint(Places.GetWidget(3)) + Game.Hand.GetPoint(Places.GetWidget(4))) / 2;
        Game.Hand.Drag(Game.Hand.GetPoint(Places.bpDataDic[1].Figure!), between, 12);
        Assert.Equal(1, Places.bpDataDic[1].Figure!.Parent!.ChildCount);
        Assert.Equal("pinzhi_white", Places.bpDataDic[3].sceneObject.Widget("bg").GetComponent<Image>()!.Sprite!.Name);
    }

    [Fact]
    public void Who_went_back_to_his_position_stays_there_when_another_one_leaves()
    {
        Play(stage: 30, places: 2, (101001, 1), (102001, 2));
        // A short drag that ends near his own position, so he returns to it. This return has to
        // leave the figure properly in place for what follows.
        Game.Hand.Drag(Places.bpDataDic[1].Figure!, new Vector2(0, 60));
        // Units[1] is unit 2. The client isn't told of the change; it finds out when it reconnects
        // to the restarted server and gets the role again.
        server.Change(playing.Player.roleId, static role => role.Get<Roster>().Units[1].pos = 0);
        Game.Meanwhile(server.StartAgainAsync);
        Game.WaitUntil(() => Places.bpDataDic[2].guid == 0, "the other one has left");
        Assert.NotNull(Places.bpDataDic[1].Figure);
    }

    [Fact]
    public void Whoever_is_dragged_from_his_position_onto_his_like_merges()
    {
        Play(stage: 30, places: 2, (101001, 1), (100010, 2), (100010, 0));
        Drag(2, main.Widget("allHero").Find("3")!, () => !Model.heroes.ContainsKey(3));
        // Units 2 and 3 are alike and become unit 4. It stands on the board, where they met, so
        // position 2 ends up empty.
        Assert.Equal([1ul, 4ul], Model.heroes.Keys.Order());
        Assert.Equal(0ul, Places.bpDataDic[2].guid);
    }

    [Fact]
    public void Who_took_his_position_isnt_celebrated_again_when_the_player_comes_back()
    {
        Play(stage: 30, places: 2, (101001, 1), (102001, 0));
        var burst = Places.bpDataDic[2].sceneObject.Widget("UI_shangzhenxiaoguo");
        Model.SendAddPos(2, 2, isDragBattleHero: false);
        Game.WaitUntil(() => burst.ActiveInHierarchy, "he is celebrated");
        // The view is taken away but not destroyed, so burst still belongs to the view that opens
        // again. An effect that was left active would be seen once more.
        HotFixMode.UI.RemoveUI<MainView>(isDestroy: false);
        HotFixMode.UI.Open<MainView>();
        Game.WaitForView("MainView");
        Assert.False(burst.ActiveInHierarchy);
    }

    [Fact]
    public void A_locked_position_says_when_it_opens()
    {
        Play(stage: 11, places: 2, (101001, 1));
        Game.Hand.Click(Places.bpDataDic[6].sceneObject.Widget("lock"));
        // The stage is taken from the configuration, so the test still holds when the table of
        // positions changes.
        Assert.Equal($"Opens at stage {Model.GetBattlePlacesConfig(6)!.best_stage}", Game.WaitForView("AutoTipView").ReadText());
    }

    [Fact]
    public void A_position_shows_the_level_that_was_bought_when_the_line_broke()
    {
        Play(stage: 30, places: 1, (102002, 1));
        server.Change(playing.Player.roleId, static role => role.Get<Roster>().Units[0].goldlv = 3);
        Game.Meanwhile(server.StartAgainAsync);
        Game.WaitUntil(() => Places.bpDataDic[1].sceneObject.Widget("goldlv").ReadText() == "Lv.3", "it is shown");
    }

    [Fact]
    public void Who_fights_is_still_seen_when_the_line_breaks_during_a_change_of_language()
    {
        Play(stage: 30, places: 1, (102002, 1));
        HotFixMode.GameModel.GetModel<AccountModel>().ChangeLanguageInMainView().Forget();
        // Half a second puts the break in the middle of the change of language, which nobody
        // awaits. The old main view must vanish first; otherwise the wait for the main screen
        // could be satisfied by it.
        Game.Hand.Seconds(0.5);
        Game.Meanwhile(server.StartAgainAsync);
        Game.WaitUntil(() => !main.Exists(), "the screens are built anew");
        Game.WaitForMainScreen();
        Assert.Equal(1ul, Places.bpDataDic[1].guid);
    }

    [Fact]
    public void Company_makes_stronger_as_long_as_it_lasts()
    {
        Play(stage: 60, places: 4, (101001, 1), (101002, 2), (102001, 3));
        Game.Hand.Frames();
        var bonuses = HotFixMode.GameModel.GetModel<YokeModel>();
        var devil = HotFixMode.GameModel.GetModel<DevilModel>().GetDevil(1)!;
        // Bonus 11 holds while units 1 and 2 fight together and gives 1500 on attribute 7. Once
        // unit 2 leaves, both the bonus and its value must be gone, though 1 and 3 fight on.
        Assert.Equal([11], bonuses.curEffectYokeList.Select(static yoke => yoke.ID));
        Assert.Equal(1500, devil.yokeBuffAttributes[7]);

        // Three notices about the same company must not add up.
        for (int i = 0; i < 3; i++)
            Model.SendViewEvent(UINotifyEventArg.UINotifyEvent.BattleHeroDataInit);
        Assert.Equal(1500, devil.yokeBuffAttributes[7]);
        Drag(2, main.Widget("compoundBG"), () => Model.heroes[2].pos == 0);
        Assert.Empty(bonuses.curEffectYokeList);
        Assert.Equal(0, devil.yokeBuffAttributes[7]);
    }

    [Fact]
    public void No_hand_points_at_a_devil_whose_skill_goes_off_by_itself()
    {
        Play(stage: 11, places: 2, (101001, 1));
        var hand = Places.sceneObject.Widget("releaseSkillGuide");
        Model.SendViewEvent(UINotifyEventArg.UINotifyEvent.ChapterOneFinish);
        Assert.True(hand.ActiveSelf);

        // Going from 11 to 12 is what takes the hand away. The number is set directly in the
        // model, so the event below has to carry the news to the view.
        HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel = 12;
        Model.SendViewEvent(UINotifyEventArg.UINotifyEvent.UpdateLevel);
        Assert.False(hand.ActiveSelf);
    }

    [Fact]
    public void No_hand_points_at_a_fallen_devil_until_he_is_up_again()
    {
        Play(stage: 11, places: 2, (101001, 1));
        var hand = Places.sceneObject.Widget("releaseSkillGuide");
        Model.SendViewEvent(UINotifyEventArg.UINotifyEvent.ChapterOneFinish);
        // The fall is caused directly and no time passes before the check, so the hand must vanish
        // at once. It may return when the next fight has put him on his feet.
        Places.battleHeroes[1].Die();
        Assert.False(hand.ActiveSelf);
        Game.WaitUntil(() => hand.ActiveSelf, "the next fight begins");
        Assert.False(Places.bpDataDic[1].IsDie);
    }

    [Fact]
    public void A_rebirth_pays_what_its_window_promises()
    {
        Play(stage: 45, places: 2, (102002, 1));
        var window = playing.Open(main, "chongsheng", "RebornView");
        string promised = window.Widget("FinalSoulNum").GetComponent<Text>()!.Value;
        Assert.Equal("22", window.Widget("DoubleDiamondCost").GetComponent<Text>()!.Value);

        Game.Hand.Click(window.Widget("rebirthBtn"));
        Game.WaitUntil(() => playing.Player.GetCoinNumber(CoinEnum.Soul) > 0, "the souls have come");
        Game.WaitUntil(() => Game.FindView("RebornView") is null, "the window is closed");
        // The window shows a shortened number, so the amount received goes through the same
        // formatting before the two are compared.
        Assert.Equal(promised, EXTool.GetBigLongNumber(playing.Player.GetCoinNumber(CoinEnum.Soul)));
        Game.WaitUntil(() => playing.Player.currentLevel == 1, "the first stage begins");
    }

    /// <summary>Plays with a role that owns these units, numbered from 1, on these positions.</summary>
    private void Play(int stage, int places, params (int Hero, int Position)[] units)
    {
        // All of this must be on the server before the game logs in. Units get their numbers in
        // the order given, position 0 means the board, and the open positions are 1 up to places.
        server.Prepare(role =>
        {
            var profile = role.Get<Profile>();
            (profile.Stage, profile.BestStage) = (stage, stage);
            var roster = role.Get<Roster>();
            foreach (var (hero, position) in units)
                roster.Add(hero).pos = position;
            roster.Positions = [.. Enumerable.Range(1, places)];
        });
        playing = new PlayingGame(server);
        main = Game.WaitForView("MainView");
        // Units given with position 0 don't count here. The wait ends when as many positions are
        // filled as units were placed.
        Game.WaitUntil(() => Places.bpDataDic.Values.Count(static place => place.guid != 0) == units.Count(static unit => unit.Position > 0), "all stand on their positions");
        // The stage begins; only then may somebody come or go.
        Game.Hand.Seconds(4);
    }

    /// <summary>Drags a unit from its position until it is so: between two stages everybody is sent back.</summary>
    private void Drag(ulong unit, SceneObject target, Func<bool> isDone)
    {
        // At most 20 tries, each followed by a second for the server's answer. The condition is
        // asked before each try, so a finished move isn't repeated. The unit must stand on a
        // position as long as the condition is false, since First throws when none holds it.
        for (int tries = 0; tries < 20 && !isDone(); tries++)
        {
            // It hangs in the air until the server has answered.
            if (Places.bpDataDic.Values.First(place => place.guid == unit).Figure is { } figure)
                Game.Hand.Drag(Game.Hand.GetPoint(figure), Game.Hand.GetPoint(target), 12);
            Game.Hand.Seconds(1);
        }
        // Tells a move that came about from one that ran out of tries.
        Assert.True(isDone());
    }
}
