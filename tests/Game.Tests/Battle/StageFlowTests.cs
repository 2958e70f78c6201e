/*
 * Plays the normal stages through their transitions: victory, rebirth, the first devil, changes of
 * the line-up, a stopped clock, double speed and an end at any moment. The tests stand in for the
 * server, handing over stages with field.Answer or a raised RecvBattleStart, and for the player,
 * raising events for devils who come and go. In between they let the field run for exact times and
 * look at the state of the flow, the darkness of the cut and who stands on the field. Many of the
 * times are tuned to the length of the transitions, so a change of pace there shows up here.
 */
using HotFix.Kestrav.Battle;
using static GameTests.Battle.BattleField;
using BattleNotifyEvent = HotFix.Kestrav.BattleEventArg.BattleNotifyEvent;

namespace GameTests.Battle;

/// <summary>The way from stage to stage, and what happens when something breaks into it.</summary>
public class StageFlowTests
{
    /// <summary>
    /// The objects that hold characters, effects and reward boxes. After a battle none of them may
    /// keep a child.
    /// </summary>
    private static readonly string[] Grounds = ["CharactersRoot", "SkillEffect", "BoxRewardRoot"];

    /// <summary>Logout, another language and the idle screen all end the battle, whatever it is at.</summary>
    [Fact]
    public void A_battle_that_ends_at_any_moment_leaves_nothing_for_the_next()
    {
        using var field = new BattleField();
        // 23 moments from 0 to 15.4. Divided by four, they end the battle after 0 to 3.85 seconds,
        // in steps of 0.175, so the end falls into loading as well as into later phases.
        for (double moment = 0; moment < 16; moment += 0.7)
        {
            Place(Unit(102002, 1, 60, 50), Unit(103008, 2, 60, 50));
            HotFixMode.Battle.StartBattle(BattleType.Normal).Forget();
            BattleEventArg.Raise(this, BattleNotifyEvent.RecvBattleStart, new Msg_BattleStartAck { CurStageid = 40, BoxItemID = 4, BoxItemNum = 5 });
            // The first two rounds go without a rebirth; from 1.4 on, the end of the battle also
            // cuts into one.
            if (moment > 1)
                BattleEventArg.Raise(this, BattleNotifyEvent.OnReborn, null);
            field.Run(moment / 4);
            HotFixMode.Battle.DestroyCurrentBattle();
            AssertEmpty();
            // Looks a second time after three seconds, because something that was still loading
            // could arrive after the battle is gone.
            field.Run(3);
            AssertEmpty();
            Assert.False(EXTool.GetBattleCollectorObj("Mask")!.ActiveSelf);
            // The dark of a transition that was broken off must not stay on the screen.
            Assert.Equal(0, BattleBase.Cut!.Color.A);
        }
        Place(Unit(102002, 1));
        field.Begin(1);
        Assert.Single(Fighters);

        static void AssertEmpty()
        {
            Assert.Empty(Fighters);
            Assert.Empty(Opponents);
            Assert.All(Grounds, static key => Assert.Equal(0, EXTool.GetBattleCollectorObj(key)!.ChildCount));
        }
    }

    [Fact]
    public void Stages_follow_each_other_behind_a_cut_whatever_comes_between()
    {
        using var field = new BattleField();
        Place(Unit(102002, 1, 60, 50));
        var first = field.Begin(3);
        // Fight can also return no result, and that fails here just like a defeat.
        Assert.True(field.Fight());
        Assert.Equal(LevelManager.LevelState.Running, field.Flow.levelState);
        field.Run(1.9);
        // The next stage is requested only after the victory has had its time, and by then the cut
        // is fully dark, so that nobody sees the change.
        Assert.Equal((LevelManager.LevelState.RequesetLevel, 1f), (field.Flow.levelState, BattleBase.Cut!.Color.A));

        // A second answer to the same question changes nothing.
        field.Answer(4);
        var second = field.Flow.currentLevel;
        field.Answer(5);
        Assert.Same(second, field.Flow.currentLevel);
        Assert.Equal((4, 4), (second!.id, HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel));
        field.Run(1.5);
        Assert.Equal(0, BattleBase.Cut!.Color.A);

        // A rebirth in the middle of the victory leads on alone.
        Assert.True(field.Fight());
        // The victory would lead to the next stage and the rebirth to the first one. The state
        // after 1.2 seconds shows that only the rebirth goes on.
        BattleEventArg.Raise(this, BattleNotifyEvent.OnReborn, null);
        field.Run(1.2);
        Assert.Equal(LevelManager.LevelState.Reborning, field.Flow.levelState);
        field.WaitUntil(() => field.Flow.levelState == LevelManager.LevelState.RequesetLevel, "the next life begins");
        field.Answer(1);
        field.Run(4);
        Assert.Equal((LevelManager.LevelState.Running, 1), (field.Flow.levelState, field.Flow.currentLevel!.id));
        Assert.NotSame(first, field.Flow.currentLevel);
    }

    /// <summary>The first thing that a new player sees is a meadow in its light. Nobody stands there, and nothing counts down, until somebody comes to fight.</summary>
    [Fact]
    public void The_first_stage_waits_for_the_first_devil()
    {
        using var field = new BattleField();
        Place();
        HotFixMode.Battle.StartBattle(BattleType.Normal).Forget();
        field.Answer(1);
        var land = EXTool.GetBattleCollectorObj("midShot1")!.GetComponent<SpriteRenderer>()!;
        // The land appears with the answer alone, before there is any devil to fight.
        field.WaitUntil(() => land.Sprite is not null, "the meadow lies there");
        field.Run(3);
        var meadow = field.Flow.currentLevel!;
        // After three seconds there is still no opponent, no countdown has begun, and the cut is
        // open.
        Assert.Equal((0, 0, 0f), (Opponents.Count, meadow.supportLeftTime, BattleBase.Cut!.Color.A));

        Place(Unit(100002, 1));
        BattleNews.SetupBattleHero.Raise(this, (1001, 0, 1, 1, 0));
        field.WaitUntil(() => meadow.loadCompleted, "the stage begins");
        Assert.Single(Fighters);
        Assert.NotEmpty(Opponents);
        // The waiting stage itself begins. It isn't asked for or built a second time.
        Assert.Same(meadow, field.Flow.currentLevel);
    }

    [Fact]
    public void Devils_join_replace_each_other_and_leave_while_a_stage_runs()
    {
        using var field = new BattleField();
        HeroItem[] units = [Unit(102002, 1, 60, 50), Unit(101008, 2, 60, 50), Unit(103008, 3, 60, 50)];
        Place(units[0]);
        field.Begin(30);
        // Placing changes the line-up but brings nobody onto the field; that takes the event that
        // follows.
        Place(units);
        field.Run(1);
        // The event carries the guid of the newcomer, the guid of the one he replaces (0 for
        // nobody) and, third, his share of health: 0.5 lets him come with half.
        BattleNews.SetupBattleHero.Raise(this, (units[1].guid, 0, 0.5f, 1, 4));
        field.WaitUntil(static () => Fighters.Count == 2, "the second devil has come");
        var joined = (LocalHero)Fighters[1];
        Assert.Equal(0.5, joined.hpPercent, 0.01);
        // He joins behind the first devil, not on top of him and not at the far edge.
        Assert.InRange(Fighters[0].pos.X - joined.pos.X, 2, 4.5);
        Assert.False(joined.CheckTriggerNormalSkill());

        // Read while he still stands there, to check below that his successor takes over about the
        // same place.
        float place = joined.pos.X;
        BattleNews.SetupBattleHero.Raise(this, (units[2].guid, units[1].guid, 1, 1, 0));
        BattleEventArg.RaiseRemoveHero(this, units[1].guid);
        field.WaitUntil(static () => Fighters.Count == 2, "the third devil has come");
        Assert.Equal([units[0].guid, units[2].guid], Fighters.Select(static devil => ((LocalHero)devil).guid));
        Assert.InRange(Fighters[1].pos.X, place - 0.1, place + 4);

        // Taken off again before it has arrived.
        BattleNews.SetupBattleHero.Raise(this, (units[1].guid, 0, 1, 1, 0));
        // The removal arrives while he is still loading, and it must win: half a second later
        // there are still two.
        BattleEventArg.RaiseRemoveHero(this, units[1].guid);
        field.Run(0.5);
        Assert.Equal(2, Fighters.Count);
    }

    /// <summary>After a defeat many change their line-up in the dark. The newcomer must not inherit the health of the fallen.</summary>
    [Fact]
    public void Whoever_is_placed_while_a_stage_is_built_comes_fresh_with_the_others()
    {
        using var field = new BattleField();
        HeroItem[] units = [Unit(102002, 1, 60, 50), Unit(101008, 2, 60, 50), Unit(103008, 2, 60, 50)];
        // Both units for place 2 would otherwise have the same guid, and the exchange couldn't be
        // told from no change at all.
        units[2].guid++;
        Place(units[0], units[1]);
        HotFixMode.Battle.StartBattle(BattleType.Normal).Forget();
        field.Answer(30);
        Place(units[0], units[2]);
        // The share of health is 0, as it is for somebody who takes over from the fallen. Since
        // the stage is still being built, he must come with full health all the same.
        BattleNews.SetupBattleHero.Raise(this, (units[2].guid, units[1].guid, 0, 0, 9));
        BattleEventArg.RaiseRemoveHero(this, units[1].guid);
        field.WaitUntil(() => field.Flow.currentLevel!.loadCompleted, "the stage stands");
        // Sorted, because the order in which the two arrive doesn't matter.
        Assert.Equal([(units[0].guid, 1f), (units[2].guid, 1f)], Fighters.Select(static devil => (((LocalHero)devil).guid, devil.hpPercent)).Order());
        field.Run(2);
        Assert.All(Fighters, static devil => Assert.InRange(devil.pos.X, -9, 5));
    }

    /// <summary>The game reconnects: it stands still, and goes on where it was.</summary>
    [Fact]
    public void A_standing_clock_holds_the_fight_and_loses_nobody()
    {
        using var field = new BattleField();
        Place(Unit(102002, 1, 40, 20), Unit(103008, 2, 40, 20));
        var level = field.Begin(30);
        field.Run(5);
        field.Hand.Engine.Clock.SetTimeScale(this, 0);
        field.Run(0.5);
        // Taken half a second after the clock has stopped, so the comparison covers the 30 seconds
        // in which nothing may change.
        var before = Everybody();
        field.Run(30);
        Assert.Equal(before, Everybody());
        // Without this the fight would stand still and never be won.
        field.Hand.Engine.Clock.SetTimeScale(this, 1);
        Assert.True(field.Fight(60));
        Assert.InRange(level.battleTime, 5, 60);

        // Health and position of both sides in list order. A changed value or a missing character
        // makes the arrays differ.
        static (long, float)[] Everybody() => [.. Fighters.Concat(Opponents).Select(static who => (who.hp, who.pos.X))];
    }

    [Fact]
    public void At_double_speed_the_same_fight_takes_half_as_long()
    {
        using var field = new BattleField();
        Place(Unit(102002, 1, 60, 50), Unit(103008, 2, 60, 50), Unit(101008, 3, 60, 50));
        // The collection is filled at once and in order, so times[0] is the fight at single speed
        // and times[1] the one at double speed.
        double[] times = [.. new[] { 1f, 2f }.Select(speed =>
        {
            (GlobalVariable.timeScale, GlobalVariable.isOpenTimeScale) = (speed, true);
            var level = field.Begin(40);
            Assert.True(field.Fight());
            return (double)level.battleTime;
        })];
        // Two fights never run quite alike, so the ratio has room around 2: 24 seconds against 12
        // is exact, 24 against 15 just passes.
        Assert.InRange(times[0] / times[1], 1.6, 2.5);
    }

    /// <summary>The game runs the whole day.</summary>
    [Fact]
    public void A_second_without_a_hit_allocates_nothing()
    {
        using var field = new BattleField();
        EXTool.TrySetActive(EXTool.GetBattleCollectorObj("LoginBackground"), false);
        Place([.. Enumerable.Range(1, 6).Select(static place => Unit(102002, place, 40, 20))]);
        // The first time everything is done that is done but once.
        field.Begin(156);
        field.Run(1.5);
        field.Begin(156);
        // Lets the opening of the stage pass, so that the measured second holds nothing but the
        // running game.
        field.Run(0.5);
        // Counts the allocations of this thread alone, which is enough because field.Run advances
        // the game on it. One allocated object in the next second is enough to fail.
        long before = GC.GetAllocatedBytesForCurrentThread();
        field.Run(1);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
