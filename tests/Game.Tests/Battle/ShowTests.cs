/*
 * Checks what the player sees of a fight and what drops and chests pay: flying coins, health bars,
 * damage numbers, drawn places, the camera and animations. Tests get their field from Open, which
 * also notes each drop that is told to the user interface, and many use Meet for a stage whose
 * characters stand still. Time passes by single frames where the exact moment counts and by Run
 * where it doesn't. Objects of the scene are looked up by name or key and compared with the state
 * of the characters.
 */
using System.Globalization;
using System.Numerics;
using GameFramework.Kestrav;
using HotFix.Kestrav.Battle;
using static GameTests.Battle.BattleField;
using EXTool = HotFix.Kestrav.EXTool;

namespace GameTests.Battle;

/// <summary>What is seen of a fight, and what it brings the player.</summary>
public class ShowTests
{
    /// <summary>
    /// Filled by NoteDrop. xUnit creates the class anew for each test, so the list starts empty.
    /// </summary>
    private readonly List<(int Item, Vector3 Place, double Number, int Origin)> drops = [];

    /// <summary>Whatever can't be shown must still reach the player.</summary>
    [Theory]
    [InlineData(DropItemAniType.Gold, 1, 0.74)]
    [InlineData(DropItemAniType.Gold, 2, 0.37)]
    [InlineData(DropItemAniType.LingHun, 1, 0.45)]
    [InlineData(DropItemAniType.ZhuanShi, 1, 0)]
    public void A_drop_is_told_once_when_its_flight_is_over(DropItemAniType kind, int speed, double seconds)
    {
        using var field = Open();
        var manager = HotFixMode.Battle.DropItem;
        // The first one waits for its picture.
        manager.AddDropAnimation(kind, Vector3.Zero, 1, DropOriType.Monster);
        field.WaitUntil(() => drops.Count == 1, "the picture is there");
        drops.Clear();

        // At double speed the flight of gold takes half as long, 0.37 instead of 0.74 seconds.
        GameEngine.Current.Clock.BattleSpeed = speed;
        manager.AddDropAnimation(kind, new Vector3(2, 0, 0), 7, DropOriType.Monster);
        double time = 0;
        // Counts frames until the drop is told, and gives up after 3 seconds so that a lost one
        // fails the test instead of hanging it.
        for (; drops.Count == 0 && time < 3; time += EngineDriver.FrameTime)
            field.Hand.Frames();
        Assert.Equal(seconds, time, 0.07);
        var drop = Assert.Single(drops);
        Assert.Equal(((int)kind, 7.0, (int)DropOriType.Monster), (drop.Item, drop.Number, drop.Origin));
        Assert.Equal(0, manager.Count);
    }

    [Fact]
    public void The_chest_pays_once_whoever_opens_it()
    {
        using var field = Open();
        var box = Meet(field, chest: 1);
        // Kept now, because the chest itself will be destroyed and its parent is needed to see
        // that.
        var root = box.Parent!;
        double gold = field.Player.GetCoinNumber(CoinEnum.Gold);
        field.Hand.Frames();
        Assert.Equal(gold, field.Player.GetCoinNumber(CoinEnum.Gold));

        // The camera has come there, chests open by themselves, and a finger lies on it as well.
        EXTool.GetBattleCollectorObj("CameraRoot")!.Transform.LocalPosition = new Vector3(10, -3.6f, 0);
        HotFixMode.GameModel.GetModel<CompoundModel>().boxTime = 60;
        Touch(field, HotFixMode.Camera.WorldToScreen(box.Transform.Position + new Vector3(0, 0.5f, 0)));
        // A second is time enough for the other ways of opening to take effect as well. If two of
        // them paid, there would be 10 more instead of 5.
        for (int i = 0; i < 60; i++)
            field.Hand.Frames();
        Assert.Equal(gold + 5, field.Player.GetCoinNumber(CoinEnum.Gold));
        // The opened chest stays for a moment and is gone 1.5 seconds later.
        Assert.Equal(1, root.ChildCount);
        field.Run(1.5);
        Assert.Equal(0, root.ChildCount);
        Assert.Equal((int)DropOriType.Box, Assert.Single(drops).Origin);
    }

    [Fact]
    public void A_finger_beside_the_chest_opens_nothing_and_one_on_it_does()
    {
        using var field = Open();
        var box = Meet(field, chest: 2);
        EXTool.GetBattleCollectorObj("CameraRoot")!.Transform.LocalPosition = new Vector3(9, -3.6f, 0);
        double souls = field.Player.GetCoinNumber(CoinEnum.Soul);
        // Two units to the side is a miss; the same touch in the middle of the chest pays its 5
        // souls. The points are worked out after the camera has been moved, since they depend on
        // where it stands.
        Touch(field, HotFixMode.Camera.WorldToScreen(box.Transform.Position + new Vector3(2, 0.5f, 0)));
        Assert.Equal(souls, field.Player.GetCoinNumber(CoinEnum.Soul));
        Touch(field, HotFixMode.Camera.WorldToScreen(box.Transform.Position + new Vector3(0, 0.5f, 0)));
        Assert.Equal(souls + 5, field.Player.GetCoinNumber(CoinEnum.Soul));
    }

    /// <summary>The rules let a crowd of brawlers stand in one place.</summary>
    [Fact]
    public void Fighters_are_drawn_beside_each_other_wherever_the_rules_see_them()
    {
        using var field = Open();
        Place([.. Enumerable.Range(1, 4).Select(static place => Unit(102000 + place, place, 200))]);
        field.Begin(44);
        field.Run(6);
        var places = Fighters.Select(static who => who.pos).ToArray();
        var neighbours = Fighters.OrderBy(static who => who.worldPos.X).ToArray();

        // For the rules the four stand within 2 units. Drawn, neighbours are at least 0.6 apart,
        // so at least 1.8 from first to last, and they are spread over two rows.
        Assert.InRange(places.Max(static place => place.X) - places.Min(static place => place.X), 0, 2f);
        Assert.All(neighbours.Zip(neighbours.Skip(1)), static pair => Assert.InRange(pair.Second.worldPos.X - pair.First.worldPos.X, 0.6f, 3));
        Assert.Equal(2, neighbours.Select(static who => MathF.Round(who.worldPos.Y, 1)).Distinct().Count());
    }

    [Fact]
    public void The_camera_goes_along_in_every_frame()
    {
        using var field = Open();
        Place(Unit(102002, 1, 10));
        field.Begin(3);
        var camera = EXTool.GetBattleCollectorObj("CameraRoot")!.Transform;
        float before = camera.LocalPosition.X;
        field.WaitUntil(() => camera.LocalPosition.X > before, "the devil leads it on");
        // Twenty frames in a row have to bring the camera forward, so one that moves only now and
        // then fails.
        for (int i = 0; i < 20; i++)
        {
            before = camera.LocalPosition.X;
            field.Hand.Frames();
            Assert.True(camera.LocalPosition.X > before);
        }
    }

    /// <summary>His skill is ready and reaches far, but everybody is well.</summary>
    [Fact]
    public void A_healer_whom_nobody_needs_moves_his_legs()
    {
        using var field = Open();
        Place(Unit(104003, 1, 10));
        field.Begin(3);
        var healer = Fighters[0];
        // Waits until the skill could be cast and the target is within 80 percent of its reach,
        // which is given in hundredths of a unit. From there on he could just as well stand still.
        field.WaitUntil(() => healer.CheckTriggerNormalSkill() && healer.target!.pos.X - healer.pos.X < healer.config.skillDis * 0.8f / 100, "he could cast it");
        var step = healer.animation!.Player!.Current(0);
        field.Run(0.2);
        Assert.Equal(CharacterMotionType.Walk, healer.GetCurrentMotionType());
        // The same animation object means that walking goes on and isn't begun again all the time,
        // which would look like standing.
        Assert.Same(step, healer.animation.Player.Current(0));
    }

    [Fact]
    public void Whoever_falls_in_the_middle_of_a_hop_lands()
    {
        using var field = Open();
        Place([.. Enumerable.Range(1, 4).Select(static place => Unit(102000 + place, place, 200))]);
        field.Begin(44);
        Character? hopping = null;
        // The lambda keeps whom it found, because the test still needs this fighter after his
        // death.
        field.WaitUntil(() => (hopping = Fighters.Find(static who => who.body!.Transform.LocalPosition.Y > 0.05f)) is not null, "somebody hops");
        hopping!.Die();
        field.Run(0.2);
        Assert.Equal(0, hopping.body!.Transform.LocalPosition.Y);
    }

    [Fact]
    public void A_skill_is_cast_in_front_of_all_others_and_to_its_end()
    {
        using var field = Open();
        Place(Unit(102002, 1, 10), Unit(102003, 2, 10));
        field.Begin(3);
        HotFixMode.Character.PauseAllCharactersAi(true);
        var (first, second) = (Fighters[0], Fighters[1]);
        second.TriggerNormalSkill();
        field.Run(0.6);
        // Somebody else has arrived.
        HotFixMode.Character.SortCharacterLayer();
        // Sorting the layers again must not put the caster back behind the first one.
        Assert.True(second.m_layer > first.m_layer);
        second.Die();
        // Death doesn't break off the skill's motion; the fall is shown when it has ended.
        Assert.Equal(CharacterMotionType.Skill, second.GetCurrentMotionType());
        field.Run(0.6);
        Assert.Equal(CharacterMotionType.Die, second.GetCurrentMotionType());
    }

    /// <summary>He would be drawn too small for the rest of the stage, with his bar in the air.</summary>
    [Fact]
    public void Whoever_casts_as_he_comes_is_as_tall_as_before()
    {
        using var field = Open();
        Place(Unit(101004, 1, 10));
        field.Begin(3);
        HotFixMode.Character.PauseAllCharactersAi(true);
        var devil = Fighters[0];
        // Divided by the size, so that just the measured bounds are compared and not the scale of
        // the devil.
        float height = devil.bound.Y / devil.Size;
        devil.TriggerNormalSkill();
        field.Run(0.5);
        Assert.Equal(height, devil.bound.Y / devil.Size, 0.001);
    }

    [Fact]
    public void Numbers_rise_from_the_living_and_go_with_the_stage()
    {
        using var field = Open();
        Meet(field);
        var devil = Fighters[0];
        var numbers = EXTool.GetBattleCollectorObj("HealDamageText")!.Parent!;
        // The templates of the numbers are children here as well, so new ones are counted from
        // this.
        int before = numbers.ChildCount;
        HotFixMode.Battle.CreateDamageShow(devil, 1234567, DamageShowType.Heal);
        HotFixMode.Battle.CreateDamageShow(devil, 9, DamageShowType.EnemyCirt);
        // The great one stands in front.
        Assert.Equal(["9", "1234567"], numbers.Children.Where(static number => number.Name == "damage").Select(static number => number.GetComponent<Text>()!.Value));
        field.Run(0.45);
        Assert.Equal(before + 2, numbers.ChildCount);
        field.Run(1.4);
        Assert.Equal(before, numbers.ChildCount);

        HotFixMode.Battle.CreateDamageShow(devil, 1, DamageShowType.MyNormal);
        BattleEventArg.Raise(this, BattleEventArg.BattleNotifyEvent.LevelEnd, null);
        // No frame has passed since the end of the stage, so the number has to go at once.
        Assert.Equal(before, numbers.ChildCount);
        devil.Die();
        HotFixMode.Battle.CreateDamageShow(devil, 1, DamageShowType.MyNormal);
        // Nothing is shown over a character that is dead.
        Assert.Equal(before, numbers.ChildCount);
    }

    [Fact]
    public void A_bar_follows_the_health_of_its_character()
    {
        using var field = Open();
        Meet(field);
        var devil = Fighters[0];
        var monster = Opponents.First(static who => who.type == CharacterType.Boss);
        var monsterBar = FindBar(monster);
        // A devil's bar is there from the start, the boss's appears with the first damage.
        Assert.Equal((true, false), (FindBar(devil).ActiveSelf, monsterBar.ActiveSelf));
        Assert.Equal("1", EXTool.GetReferceKey<Text>(FindBar(devil).GetChild(0), "BattlePos")!.Value);

        monster.m_Hp = monster.m_MaxHp / 2;
        Assert.True(monsterBar.ActiveSelf);
        field.Hand.Frames();
        // Two fills lie in one bar: hpfill jumps to the new health at once, and hpfloor follows
        // from 1 down to 0.5 within 0.6 seconds.
        Assert.Equal((0.5f, 1), (Fill(monsterBar, "hpfill"), Fill(monsterBar, "hpfloor")), Near);
        field.Run(0.6);
        Assert.Equal((0.5f, 0.5f), (Fill(monsterBar, "hpfill"), Fill(monsterBar, "hpfloor")), Near);
        // A second blow goes on from where the first one's bar is.
        monster.m_Hp = monster.m_MaxHp * 4 / 10;
        field.Run(0.02);
        monster.m_Hp = monster.m_MaxHp * 3 / 10;
        field.Run(0.02);
        // The trailing fill was at 0.5 and is on its way to 0.3, so it has to be in between.
        Assert.InRange(Fill(monsterBar, "hpfloor"), 0.3f, 0.5f);
        field.Run(0.6);
        Assert.Equal((0.3f, 0.3f), (Fill(monsterBar, "hpfill"), Fill(monsterBar, "hpfloor")), Near);
        // While the game stands still a bar is where it belongs at once.
        GameEngine.Current.Clock.SetTimeScale(this, 0);
        field.Hand.Frames();
        monster.m_Hp = monster.m_MaxHp;
        // With the time scale at 0 the trailing fill could never catch up by itself, so both are
        // full without another frame.
        Assert.Equal((1, 1), (Fill(monsterBar, "hpfill"), Fill(monsterBar, "hpfloor")), Near);
        GameEngine.Current.Clock.SetTimeScale(this, 1);

        monster.m_Hp = 0;
        // At 0 the bar is destroyed immediately, not when the body disappears.
        Assert.True(monsterBar.IsDestroyed);

        static bool Near((float, float) a, (float, float) b) => MathF.Abs(a.Item1 - b.Item1) < 0.01f && MathF.Abs(a.Item2 - b.Item2) < 0.01f;
        static float Fill(SceneObject bar, string key) => EXTool.GetReferceKey<UISlicedFilledImage>(bar.GetChild(0), key)!.fillAmount;
    }

    /// <summary>One that flies past its target without ever being near it hits all the same.</summary>
    [Theory]
    [InlineData(0, 4, 3)]
    [InlineData(0, 40, 3)]
    [InlineData(-180, 4, -3)]
    public void A_flying_effect_hits_once_and_is_gone(float turn, float speed, float way)
    {
        using var field = Open();
        Meet(field);
        var target = Opponents[0];
        var flying = new SceneObject("flying", EXTool.GetBattleCollectorObj("SkillEffect"));
        flying.Transform.LocalEulerAngles = new Vector3(0, turn, 0);
        flying.Transform.Position = target.worldPos - new Vector3(way, 0, 0);
        float start = flying.Transform.Position.X;
        int hits = 0;
        var flyer = new SkillShowPlug.FlyerShowPlug([target], flying, _ => hits++, speed, new Vector3(0.5f, 0.2f, 0));
        // The offset of 0.5 is turned along with the effect, so it always points towards the
        // target.
        Assert.Equal(start + (way > 0 ? 0.5f : -0.5f), flying.Transform.Position.X, 0.001);
        // At speed 4 the remaining 2.5 units take some 40 frames. At 40 a frame covers about 0.6
        // units, so the effect can jump over the target and has to notice that it has passed.
        for (int i = 0; i < 64 && !flyer.IsGone; i++)
        {
            field.Hand.Frames();
            flyer.OnUpdate();
        }
        Assert.Equal((1, true), (hits, flyer.IsGone));
    }

    /// <summary>
    /// Bars are named after the id of their character; First throws when there is none.
    /// </summary>
    private static SceneObject FindBar(Character character) =>
        EXTool.GetBattleCollectorObj("Canvas")!.Children.First(bar => bar.Name == character.m_id.ToString(CultureInfo.InvariantCulture));

    /// <summary>A stage in which nobody moves; the chest, when there is one.</summary>
    private static SceneObject Meet(BattleField field, uint chest = 0)
    {
        Place(Unit(102002, 1, 10));
        field.Begin(3, chest);
        HotFixMode.Character.PauseAllCharactersAi(true);
        var boxes = EXTool.GetBattleCollectorObj("BoxRewardRoot")!;
        // Chest and bars appear some time after the stage has begun, and looking for them earlier
        // would fail.
        field.WaitUntil(() => boxes.ChildCount == (chest > 0 ? 1 : 0) && EXTool.GetBattleCollectorObj("Canvas")!.ChildCount > Opponents.Count + 1, "chest and bars are there");
        return boxes.Children.FirstOrDefault()!;
    }

    /// <summary>
    /// The game reads the pointer frame by frame, so the finger stays down for two frames and the
    /// release gets one of its own.
    /// </summary>
    private static void Touch(BattleField field, Vector2 point)
    {
        GameEngine.Current.Pointer.Press(point);
        field.Hand.Frames(2);
        GameEngine.Current.Pointer.Release(point);
        field.Hand.Frames();
    }

    /// <summary>
    /// The listener is added once the field stands. The caller owns the field and has to dispose of
    /// it.
    /// </summary>
    private BattleField Open()
    {
        var field = new BattleField();
        HotFixMode.Event.AddListener<UINotifyEventArg>(NoteDrop);
        return field;
    }

    private void NoteDrop(object? sender, IEventArgs? arg)
    {
        // Other news of the user interface arrives here too; TryRead lets just the drops through.
        if (ViewNews.ShowDropItem.TryRead(arg, out var drop))
            drops.Add(drop);
    }
}
