/*
 * Drives the merge board with a simulated hand and compares what is drawn with what the model
 * holds. A test gives the role its units through Own, logs in through Enter, arranges figures with
 * Put and then acts on them with Drop or the hand. Ids follow the order of adding, so a merged
 * unit gets the next free number. Own has to come before Enter, since the game then lives on the
 * test's thread; a later change on the server goes through Game.Meanwhile.
 */
using System.Globalization;
using System.Numerics;
using LocalServer.Devils;
using LocalServer.Player;

namespace GameTests.MainScreen;

/// <summary>The merge board under the player's hand, with a real server behind it.</summary>
public sealed class BoardTests : PlayedTest
{
    private SceneObject main = null!;

    private static CompoundModel Model => HotFixMode.GameModel.GetModel<CompoundModel>();

    /// <summary>
    /// The reach ends between 99 and 101 along x: at 499 unit 1 is 101 away from its partner at 600
    /// and stays, at 501 it is 99 away and merges.
    /// </summary>
    [Fact]
    public void A_drop_merges_with_a_partner_in_reach_and_nobody_else()
    {
        Own(100001, 100001, 100001, 101001, 101001);
        Enter();
        Put(1, 300, 400);
        Put(2, 600, 400);
        Put(3, 900, 400);
        Drop(1, 499, 400);
        Assert.Equal(new Vector2(499, 400), Place(1));
        Put(4, 300, 700);
        // Two equal devils only 10 apart remain two, so the count is still 5.
        Drop(5, 310, 700);
        Assert.Equal(5, Model.heroes.Count);

        Put(1, 300, 400);
        Drop(1, 501, 400);
        Game.WaitUntil(static () => Model.heroes.Count == 4, "two have merged");
        // The merged unit 6 stands midway between its parts: (501 + 600) / 2 = 550.5.
        Assert.Equal(new Vector2(550.5f, 400), Place(6));
        Assert.Equal("2", EXTool.GetReferceKey<Text>(EXTool.GetReferceKey(Figure(6), "heroBody"), "gradeText")!.Value);
        var reward = EXTool.GetReferceKey(Figure(6), "compoundReward")!;
        Assert.Equal((true, "+2"), (reward.ActiveSelf, EXTool.GetReferceKey<Text>(reward, "rewardNum")!.Value));
        // Four are left, but the devils 4 and 5 take up no capacity, so 3 and 6 make 2.
        Assert.Equal("2", main.Widget("CapacityCurNum").GetComponent<Text>()!.Value);
        AssertEverybodyIsSeen();

        // The wall above the floor is no place to stay.
        Drop(3, 900, 950);
        Assert.Equal(new Vector2(900, 400), Place(3));
    }

    [Fact]
    public void Whoever_is_put_down_hides_nobody_and_a_touch_takes_the_nearest()
    {
        Own(100001, 100002, 100003, 101001);
        Enter();
        Put(1, 300, 400);
        Put(2, 600, 400);
        Put(3, 660, 370);
        Drop(1, 600, 400);
        // The one put down keeps its spot, and the others have to give way.
        Assert.Equal(new Vector2(600, 400), Place(1));
        Vector2[] places = [Place(1), Place(2), Place(3)];
        // A place finds itself at distance 0, so a single hit means that nobody else is closer
        // than 0.98 elbows.
        Assert.All(places, place => Assert.Single(places, other => (Vector2.Abs(other - place) / BoardRoom.Elbows).Length() < 0.98f));

        // The one in front covers half of the one behind.
        Put(1, 300, 400);
        Put(2, 300, 330);
        Figure(2).SetAsLastSibling();
        // The touch is 25 away from unit 1 and 45 from unit 2. Unit 2 is drawn on top, yet the
        // nearer unit 1 must go with the hand.
        Game.Hand.Drag(new Vector2(300, 375), new Vector2(800, 500));
        Assert.Equal((800, 300), (Place(1).X, Place(2).X));
    }

    [Fact]
    public void A_merge_on_a_battle_position_ends_there()
    {
        Own(100001, 100001, 100001);
        Enter();
        Model.SendAddPos(1, 1, isDragBattleHero: false);
        Game.WaitUntil(static () => Model.battleHero.ContainsKey(1), "one has gone to battle");
        // It steps in.
        Game.Hand.Seconds(1.2);
        Put(2, 500, 500);
        Put(3, 800, 500);
        // Unit 1 fights here. Together with unit 2 it becomes unit 4, which takes over the
        // position without a further request from the test.
        Drop(2, 105, 1110);
        Game.WaitUntil(static () => Model.battleHero.ContainsKey(4), "the merged one has taken the place");
        Game.Hand.Seconds(1);
        Assert.Equal([3ul, 4ul], Model.heroes.Keys.Order());
        // Unit 4 is in the model but not on the floor, so AssertEverybodyIsSeen wouldn't fit here.
        Assert.Equal(["3"], main.Widget("allHero").Children.Where(static figure => figure.ActiveSelf).Select(static figure => figure.Name));
    }

    [Fact]
    public void A_refused_merge_brings_the_figures_back()
    {
        ulong role = Own(100001, 100001);
        Enter();
        Put(1, 300, 400);
        Put(2, 600, 400);
        // Unit 2 disappears on the server while the game still shows it, so the merge has to be
        // refused.
        Game.Meanwhile(() => server.Change(role, static changed => changed.Get<Roster>().Units.RemoveAt(1)));
        // The silence holds the refusal back, which leaves time to see that the figure is hidden
        // before any answer.
        using (server.FallSilent())
        {
            Drop(1, 590, 400);
            Assert.False(Figure(1).ActiveSelf);
        }
        Game.WaitUntil(static () => Model.heroes.Count == 1, "the list came anew");
        AssertEverybodyIsSeen();
    }

    [Fact]
    public void A_merge_whose_answer_is_lost_does_not_lock_the_screen()
    {
        Own(100001, 100001);
        Enter();
        Put(1, 300, 400);
        Put(2, 600, 400);
        using (server.FallSilent())
        {
            Drop(1, 590, 400);
            // The mask blocks the screen while an answer is awaited. This answer is lost, so the
            // reconnection has to lift the mask.
            Assert.True(EXTool.IsMasked);
            Game.WaitForView("ReconnectView");
        }
        Game.WaitUntil(() => Game.FindView("ReconnectView") is null && !EXTool.IsMasked, "the screen is free again");
        Game.Hand.Seconds(2);
        AssertEverybodyIsSeen();
    }

    [Fact]
    public void A_reconnection_frees_the_screen_only_if_nobody_has_asked_again()
    {
        Enter();
        using (server.FallSilent())
        {
            // This request is still open when the reconnection is reported, and the silence keeps
            // an answer from lifting its mask first.
            HotFixMode.Network.SendCovered(MessageID.MSG_SWITCH_FRONT_REQ, new Msg_SwichFrontReq());
            Model.OnReconnected(new RoleLoginAck());
            Assert.True(EXTool.IsMasked);
        }
    }

    [Fact]
    public void The_game_merges_by_itself_but_leaves_the_hand_its_figure()
    {
        Own(100001, 100001, 100002, 100002, 100009, 100009);
        Enter();
        Put(5, 300, 500);
        var hand = Game.Hand;
        Figure(5).SetAsLastSibling();
        hand.Press(Figure(5));
        hand.MovePointer(new Vector2(500, 700), 5);
        (Model.compoundController.isAuto, Model.compoundController.remainingTime) = (true, 600);
        // Units 5 and 6 are the highest pair, but 5 is in the hand, so 3 and 4 go first.
        Game.WaitUntil(static () => !Model.heroes.ContainsKey(3), "the highest free pair has merged");
        Assert.True(Model.heroes.ContainsKey(5) && Model.heroes.ContainsKey(6));
        // Its outcome comes while the other two are still on their way to each other.
        Model.SendHeroCom(1, 2, 0, 0);
        Game.WaitUntil(static () => !Model.heroes.ContainsKey(1), "a second pair has merged");
        hand.Release();
        hand.Seconds(0.9);
        // Otherwise new merges could keep starting, and figures would still be on their way when
        // they are counted.
        Model.compoundController.isAuto = false;
        hand.Seconds(3);
        AssertEverybodyIsSeen();
    }

    [Fact]
    public void Tidying_lines_up_the_ranks_once()
    {
        // i * 7 % 10 mixes the grades: 100001, 100008, 100005, 100002 and so on. The three devils
        // get the ids 25 to 27, so 26 is the 103010.
        Own([.. Enumerable.Range(0, 24).Select(static i => 100001 + (i * 7 % 10)), 101001, 103010, 102004]);
        Enter();
        Game.Hand.Click(main.Widget("zhengli"));
        var places = Model.heroes.Keys.ToDictionary(static guid => guid, Place);
        Assert.Equal(24 + 3, places.Values.Distinct().Count());
        // The rarest devil stands first; the lowest grade stands in front.
        Assert.Equal(new Vector2(100, 745), places[26]);
        // Multiplying y by 2000 puts the row before x as long as x stays below 2000, so this finds
        // the leftmost of the front row.
        Assert.Equal(100001, Model.heroes[places.MinBy(static entry => (entry.Value.Y * 2000) + entry.Value.X).Key].heroid);
        // Later siblings are drawn over earlier ones, so y must not rise along the children, or
        // somebody at the back would cover the front.
        float[] heights = [.. main.Widget("allHero").Children.Where(static figure => figure.ActiveSelf).Select(static figure => figure.Transform.LocalPosition.Y)];
        Assert.Equal(heights.OrderDescending(), heights);
        Game.Hand.Seconds(1.1);
        Game.Hand.Click(main.Widget("zhengli"));
        Assert.Equal(places, Model.heroes.Keys.ToDictionary(static guid => guid, Place));
    }

    [Fact]
    public void On_a_tidied_floor_newcomers_take_their_row()
    {
        Own([.. Enumerable.Repeat(100001, 5)]);
        Enter();
        Game.Hand.Click(main.Widget("zhengli"));
        float row = Place(Model.heroes.Keys.First()).Y;
        // The first ones of a new role land where the guide speaks of them.
        for (int summons = 1; summons <= 5; summons++)
        {
            Game.Hand.Click(main.Widget("compound"));
            Game.WaitUntil(() => Model.heroes.Count == 5 + summons, "somebody comes");
        }
        // Ids grow, so the highest one is the fifth newcomer, and only he is compared.
        Assert.Equal(row, Place(Model.heroes.Keys.Max()).Y);
    }

    [Fact]
    public void News_that_come_while_the_board_is_being_filled_double_nobody()
    {
        Own(100001, 100002);
        Enter();
        HotFixMode.UI.RemoveUI<MainView>(isDestroy: true);
        HotFixMode.UI.Open<MainView>();
        main = Game.WaitForView("MainView");
        // The news arrives as soon as the rebuilt view is there. If it added figures that the
        // filling adds too, a name would occur twice and the comparison below would fail.
        JumpFunction.SendViewEvent(UINotifyEventArg.UINotifyEvent.UpdateHeroList);
        Game.Hand.Seconds(2);
        AssertEverybodyIsSeen();
    }

    [Fact]
    public void A_crowd_of_devils_leaves_the_floor_to_the_merge_units()
    {
        int[] units = [.. Enumerable.Range(0, 24).Select(static i => 100001 + (i % 10))];
        // The merge units get the ids 1 to 24, the 90 devils 25 to 114.
        ulong role = Own([.. units, .. Enumerable.Repeat(101001, 89), 101002]);
        // This is id 114, the 101002, whose sign is checked below.
        server.Change(role, static changed => changed.Get<Roster>().Units[^1].goldlv = 50);
        Enter();
        // ToLookup works at once, so a crowd keeps its members even after one of them has been
        // carried off.
        var devils = Model.heroes.Values.Where(unit => !units.Contains(unit.heroid)).ToLookup(unit => Place(unit.guid));
        Assert.Equal(30, devils.Count);
        float highest = Model.heroes.Values.Where(unit => units.Contains(unit.heroid)).Max(unit => Place(unit.guid).Y);
        Assert.All(devils, place => Assert.True(place.Key.Y > highest));

        // Of those who stand behind each other the first is drawn, and the next one as soon as he is in the hand.
        Assert.All(devils, place => Assert.Single(place, IsDrawn));
        Assert.True(EXTool.GetReferceKey(Figure(Model.heroes.Keys.Max()), "high")!.ActiveInHierarchy);
        var crowd = devils.First();
        var first = crowd.Single(IsDrawn);
        Game.Hand.Press(Figure(first.guid));
        Game.Hand.MovePointer(new Vector2(500, 700), 5);
        // One is in the hand, and the next one now shows where he stood.
        Assert.Equal(2, crowd.Count(IsDrawn));
        Game.Hand.Release();

        bool IsDrawn(HeroItem unit) => EXTool.GetReferceKey(Figure(unit.guid), "heroBody")!.ActiveSelf;
    }

    [Fact]
    public void A_new_devil_is_welcomed_and_only_the_first_one_takes_his_time()
    {
        Own(100010, 100010, 100010, 100010);
        Enter();
        Hatch(1, 2);
        var panel = main.Widget("devilCompound");
        Game.Hand.Seconds(1);
        // The first devil's show can't be cut short: one second in, the click opens no
        // information.
        Game.Hand.Click(panel);
        Assert.False(main.Widget("DevilInformation").ActiveSelf);
        Welcome();

        // Even a devil that has no skill can be welcomed.
        HotFixMode.GameModel.GetModel<SkillModel>().skillConfigDic.Clear();
        string grade = GlobalVariable.roleId + "Grade";
        Assert.Equal(1, GameEngine.Current.Settings.GetInt(grade));
        // This leaves one check until the rating, so the next welcome brings up AppGradeView.
        GameEngine.Current.Settings.SetInt(grade, playing.Player.defaultParam[GameParameter.ChecksUntilRating] - 1);
        Hatch(3, 4);
        Game.Hand.Seconds(1.7);
        Game.Hand.Click(panel);
        Assert.True(main.Widget("DevilInformation").ActiveSelf);
        // Whoever doesn't wait for the light isn't blinded by it.
        Game.Hand.Seconds(0.15);
        Assert.Equal(0, panel.GetComponentsInChildren<Image>().Single(static image => image.Owner.Name == "flash").Color.A);
        Welcome();
        Game.WaitForView("AppGradeView");

        void Welcome()
        {
            Game.WaitUntil(() => main.Widget("sureBtn").ActiveInHierarchy, "his stars shine");
            Game.Hand.Engine.PressBack();
            Game.Hand.Frames(2);
            Assert.False(panel.ActiveSelf);
            AssertEverybodyIsSeen();
        }
    }

    /// <summary>A figure stands at once where it counts. What is seen of it, and hangs above it, takes its time.</summary>
    [Fact]
    public void Nobody_is_seen_to_jump()
    {
        Own(101001);
        Enter();
        Put(1, 300, 400);
        var sign = EXTool.GetReferceKey(Figure(1), "high")!;
        var motion = Figure(1).GetComponent<FigureMotion>()!;
        motion.LeapFrom(new Vector2(400, 400), 1, 0);
        Game.Hand.Seconds(0.5);
        AssertStays(() => motion.StepTo(new Vector2(350, 450)));
        Game.Hand.Seconds(1);
        AssertStays(() => motion.IsCalling = true);
        Game.Hand.Seconds(0.2);
        AssertStays(() => motion.IsCalling = false);
        Game.Hand.Seconds(1);

        var pointer = Game.Hand.Engine.Pointer;
        var hat = Game.Hand.GetPoint(Figure(1)) + new Vector2(40, 40);
        pointer.Move(hat);
        pointer.Press(hat);
        Game.Hand.Seconds(0.3);
        // The pointer itself goes 15, so the sign may move further than the usual 5.
        AssertStays(() => pointer.Move(hat + new Vector2(15, 0)), 25);
        // The figure's place follows the pointer at once and doesn't keep the 40 by which the grip
        // was off.
        Assert.Equal(hat.X + 15, Place(1).X);

        // Measures the sign and not the figure, because the figure's own position is allowed to
        // jump.
        void AssertStays(Action change, float most = 5)
        {
            var seen = sign.Transform.Position;
            change();
            Game.Hand.Frames();
            Assert.InRange(Vector3.Distance(seen, sign.Transform.Position), 0, most);
        }
    }

    /// <summary>Gives the role these; their ids count from 1.</summary>
    private ulong Own(params int[] units) => server.Prepare(role =>
    {
        foreach (int unit in units)
            role.Get<Roster>().Add(unit);
        role.Get<Profile>().BestStage = 40;
    });

    /// <summary>Logs the role in. From here on a test mustn't wait for tasks, since the game lives on its thread.</summary>
    private void Enter()
    {
        playing = new PlayingGame(server);
        main = Game.WaitForView("MainView");
    }

    /// <summary>
    /// Needs two units that make a devil, such as two 100010; with others the show wouldn't begin.
    /// </summary>
    private void Hatch(ulong first, ulong second)
    {
        Put(first, 300, 500);
        Put(second, 700, 500);
        Drop(first, 690, 500);
        Game.WaitUntil(() => main.Widget("devilCompound").ActiveSelf, "the show begins");
    }

    /// <summary>
    /// Finds hidden figures too, which the checks of ActiveSelf need. The exclamation mark only
    /// quiets the compiler: the caller fails on a figure that isn't there.
    /// </summary>
    private SceneObject Figure(ulong guid) => main.Widget("allHero").Find(guid.ToString(CultureInfo.InvariantCulture))!;

    private Vector2 Place(ulong guid) => new(Figure(guid).Transform.LocalPosition.X, Figure(guid).Transform.LocalPosition.Y);

    /// <summary>
    /// Moves the figure without the hand, so nothing merges and nobody gives way. Drop goes through
    /// the pointer and can cause both.
    /// </summary>
    private void Put(ulong guid, float x, float y) => Figure(guid).Transform.LocalPosition = new Vector3(x, y, 0);

    private void Drop(ulong guid, float x, float y)
    {
        // No other figure may lie over the one that is about to be pressed.
        Figure(guid).SetAsLastSibling();
        Game.Hand.Press(Figure(guid));
        Game.Hand.MovePointer(new Vector2(x, y), 10);
        Game.Hand.Release();
    }

    /// <summary>
    /// A hidden, missing or doubled figure breaks the equality. Sorting names by length and then by
    /// text gives the order of numbers, with 9 before 10. Units in battle stand elsewhere, so this
    /// fits only while nobody fights.
    /// </summary>
    private void AssertEverybodyIsSeen() => Assert.Equal(
        Model.heroes.Keys.Order().Select(static guid => guid.ToString(CultureInfo.InvariantCulture)),
        main.Widget("allHero").Children.Where(static figure => figure.ActiveSelf).Select(static figure => figure.Name).OrderBy(static name => name.Length).ThenBy(static name => name));
}
