/*
 * Runs arena, valley and castle battles in a BattleField and checks their set-up, their turning
 * points and their results. A test places its devils, prepares the model of the mode, opens the
 * battle through Open or OpenRoom and then lets time run until a state or a notification appears.
 * Battles are started without being awaited, so they get on only while the field runs. Results are
 * read from the news the field has collected, and a list with exactly one entry proves that a
 * battle was decided once.
 */
using HotFix.Kestrav.Battle;
using static GameTests.Battle.BattleField;
using BattleNotifyEvent = HotFix.Kestrav.BattleEventArg.BattleNotifyEvent;

namespace GameTests.Battle;

/// <summary>The battles of the modes: how they are set up, what decides them, and that they are decided once.</summary>
public class SpecialBattleTests
{
    [Fact]
    public void The_arena_seats_both_teams_and_forgets_an_opponent_who_was_changed()
    {
        using var field = new BattleField();
        // The places have gaps and are out of order on purpose: the team is expected to close up
        // by place, 2, 3, 5, with 0.8 between neighbours.
        Place(Unit(102002, 5, 60, 50), Unit(103008, 2, 60, 50), Unit(101008, 3, 60, 50));
        var lobby = Open<ArenaBattle>(BattleType.Arena);
        lobby.LoadOwner().Forget();
        lobby.LoadEnemy(Rivals(102001, 102002, 102004, 102005)).Forget();
        // Comes while the first four rivals are still on their way. Only these two may stand in
        // the end.
        lobby.LoadEnemy(Rivals(103001, 103002)).Forget();
        field.WaitUntil(() => field.Has(BattleNotifyEvent.LocaHeroLoadComplete) && Opponents.Count == 2, "both teams stand");
        field.Run(2);
        // Loading both teams must not start the fight: after two seconds nobody has been hurt.
        Assert.False(field.Has(BattleNotifyEvent.BattleHurtNotify));
        Assert.Equal([(103008, -6.97f), (101008, -7.77f), (102002, -8.57f)], Fighters.Select(static who => (who.m_id, who.pos.X)));
        Assert.Equal([(103001, 0.65f), (103002, 1.45f)], Opponents.Select(static who => (who.m_id, who.pos.X)));
    }

    [Fact]
    public void An_arena_fight_grows_fiercer_until_the_referee_ends_it()
    {
        using var field = new BattleField();
        Place(Unit(102002, 1, 60, 50));
        var arena = HotFixMode.GameModel.GetModel<ArenaModel>();
        // Two attack effects share the first second, yet attack is expected to double, not to
        // triple. The first effect of the third second ends the fight, so the health effect listed
        // after it must no longer strike.
        arena.arenaBuffList = [Effect(1, 1, 10_000), Effect(1, 1, 9_999), Effect(2, 2, 2000), Effect(3, 0, 0), Effect(3, 2, 5000)];
        var battle = Open<ArenaBattle>(BattleType.Arena);
        battle.StartBattle(Rivals(102002)).Forget();
        field.WaitUntil(() => Opponents.Count == 1 && arena.arenaBattleTime > 0, "the fight begins");
        // Nobody may strike a blow, so that the effects alone change attack and health.
        HotFixMode.Character.PauseAllCharactersAi(true);
        Character[] both = [Fighters[0], Opponents[0]];
        var before = both.Select(static who => (Attack: who.GetFinialAttribute(CharacterAttributeEnum.Attack), Health: who.hp)).ToArray();
        // Long enough for the effects of seconds 1 and 2, too short for those of second 3.
        field.Run(2.1);
        foreach (var (who, was) in both.Zip(before))
        {
            Assert.Equal(was.Attack * 2, who.GetFinialAttribute(CharacterAttributeEnum.Attack), 1.0);
            // Crosswise comparison that checks two things at once: health is down to 0.8 of what
            // it was, and the maximum has come down with it. From 1000, both must be 800.
            Assert.Equal(((long)(0.8f * was.Health), who.hp), (who.hp, who.m_MaxHp));
        }
        Assert.Equal(1, field.Count(BattleNotifyEvent.ArenaHpLess));
        field.Run(2);
        // A victory reported after the end changes nothing: the one result stays 0, a defeat.
        battle.HandleBattleResult(true);
        Assert.Equal([0u], field.Results(BattleNotifyEvent.ArenaBattleResult));
        Assert.Equal(1, field.Count(BattleNotifyEvent.ArenaHpLess));
    }

    /// <summary>
    /// Both teams have the same devils and differ in soul levels alone, so the outcome hangs on
    /// strength. Result 1 is a victory of the own team, 0 a defeat.
    /// </summary>
    [Theory]
    [InlineData(60, 0, 1u)]
    [InlineData(0, 60, 0u)]
    public void The_stronger_team_wins_in_the_arena(int own, int other, uint result)
    {
        using var field = new BattleField();
        Place(Unit(102002, 1, soul: own), Unit(103008, 2, soul: own));
        Open<ArenaBattle>(BattleType.Arena).StartBattle([Rival(102002, other), Rival(103008, other)]).Forget();
        field.WaitUntil(() => field.Has(BattleNotifyEvent.ArenaBattleResult), "somebody wins");
        // Time for a second result to turn up, if there were one.
        field.Run(2);
        Assert.Equal([result], field.Results(BattleNotifyEvent.ArenaBattleResult));
    }

    [Fact]
    public void Bosses_of_the_valley_follow_each_other_until_the_time_is_over()
    {
        using var field = new BattleField();
        Place(Unit(102002, 1, 60, 50));
        var valley = HotFixMode.GameModel.GetModel<MagicVallyModel>();
        (valley.currentLevel, valley.boosLeftHp) = (1, 500);
        var battle = Open<MagicVallyBattle>(BattleType.MagicVally);
        field.WaitUntil(() => battle.battleState == MagicVallyBattle.MagicVallyBattleState.Running, "the fight begins");
        // The first boss comes with what the model says he had left, not with his full health.
        Assert.Equal(500, Opponents[0].hp);

        // What the blow had to spare wounds the next one; a blow without surplus meets somebody fresh.
        Beat(100, 2, valley.HealthOf(2) - 100);
        // Without surplus the level is expected to stay at 2, and the next boss has the full
        // health of that level.
        Beat(0, 2, valley.HealthOf(2));
        double time = battle.battleLeftTime;
        Assert.InRange(time, 1, 60);
        // Looks like a surplus that would call the next boss. As the time is over by the time this
        // one is removed, nobody may follow him.
        valley.boosLeftHp = -1;
        field.Run(time + 1);
        Assert.Equal(MagicVallyBattle.MagicVallyBattleState.End, battle.battleState);
        HotFixMode.Character.RemoveCharacter(Opponents[0], isDestroy: false);
        field.Run(3);
        Assert.Empty(Opponents);

        // Fells the current boss with a blow that exceeds his health by surplus, and checks level
        // and maximum health of his successor. The model is given the surplus by hand, as a
        // negative rest, before the blow lands.
        void Beat(int surplus, int level, double health)
        {
            var boss = Opponents[0];
            valley.boosLeftHp = -surplus;
            boss.BeAttack(boss.hp + surplus, Fighters[0]);
            field.WaitUntil(static () => Opponents.Count == 1, "the next boss comes");
            Assert.Equal((level, (long)health), (valley.currentLevel, Opponents[0].m_MaxHp));
        }
    }

    [Fact]
    public void Whoever_fell_and_was_put_up_again_fights_in_the_valley()
    {
        using var field = new BattleField();
        Place(Unit(102002, 1, 60, 50), Unit(103008, 2, 60, 50));
        field.Begin(30);
        // Read before he falls, since the fallen leave the list and the index would no longer be
        // his.
        ulong guid = ((LocalHero)Fighters[1]).guid;
        Fighters[1].Die();
        // Taken off. The stage doesn't hear that he is put up again: he can't fight in it any more.
        BattleEventArg.RaiseRemoveHero(this, guid);
        Open<MagicVallyBattle>(BattleType.MagicVally);
        field.WaitUntil(() => field.Has(BattleNotifyEvent.LocaHeroLoadComplete), "the fight begins");
        // The line-up placed at the start still names both, and the valley builds its team from
        // there, not from who survived the stage.
        Assert.Equal(2, Fighters.Count);
    }

    /// <summary>Four devils with the souls of a first rebirth, as a player has them when the valley opens.</summary>
    [Fact]
    public void The_first_fight_in_the_valley_pays_and_nobody_watches_an_empty_field()
    {
        using var field = new BattleField();
        Place([.. ((int[])[102002, 103008, 101004, 104003]).Select(static (id, index) => Unit(id, index + 1, gold: 90, soul: 15))]);
        var valley = HotFixMode.GameModel.GetModel<MagicVallyModel>();
        (valley.currentLevel, valley.boosLeftHp) = (1, valley.HealthOf(1));
        var battle = Open<MagicVallyBattle>(BattleType.MagicVally);
        field.WaitUntil(() => battle.battleState == MagicVallyBattle.MagicVallyBattleState.Running, "the fight begins");
        field.Run(45);
        Assert.NotEmpty(Fighters);
        // Within 45 seconds the damage dealt must exceed the first entry of the damage table, or
        // the fight would bring nothing.
        Assert.True(field.Results(BattleNotifyEvent.BattleHurtNotify).Sum(static hurt => (long)hurt!) > (double)valley.magicDamageConfigList[0].damgeAmount);
    }

    [Fact]
    public void A_castles_master_is_safe_behind_his_staff_and_his_fall_wins_the_room()
    {
        using var field = new BattleField();
        var (battle, castle) = OpenRoom(field, isLords: false);
        var master = Assert.IsType<Boss>(Opponents[^1]);
        Assert.True(master.CheckHasState(CharacterStateEnum.Unmatched));
        // Ends because whoever falls leaves Opponents at once. The master is last in the list, so
        // the blows at index 0 hit his staff until he is alone.
        while (Opponents.Count > 1)
            Opponents[0].BeAttack(Opponents[0].hp, Fighters[0]);
        Assert.False(master.CheckHasState(CharacterStateEnum.Unmatched));
        // Kept before he falls, because the reward box must drop where he stood.
        float place = master.worldPos.X;
        master.BeAttack(master.hp, Fighters[0]);
        Assert.Equal(place, castle.dropBoxPoint.X);
        // Whatever happens now, the room is won.
        Fighters[0].BeAttack(Fighters[0].hp, master);
        battle.HandleBattleResult(false);
        Assert.Equal([1u], field.Results(BattleNotifyEvent.ChaosCastleBattleResult));
    }

    [Fact]
    public void A_master_waits_behind_his_staff_so_that_no_blow_is_wasted_on_him()
    {
        using var field = new BattleField();
        OpenRoom(field, isLords: false, isStill: false);
        var master = Opponents[^1];
        // The check sits in the condition that is polled, so it holds throughout the fight and not
        // just at its end: while anyone of the staff stands, the master stays at 10.
        field.WaitUntil(() =>
        {
            Assert.True(Opponents.Count < 2 || master.pos.X == 10);
            return field.Has(BattleNotifyEvent.ChaosCastleBattleResult);
        }, "the room is won");
        Assert.Equal([1u], field.Results(BattleNotifyEvent.ChaosCastleBattleResult));
    }

    [Fact]
    public void A_room_is_lost_with_the_time_or_with_the_last_devil()
    {
        using var field = new BattleField();
        var (_, castle) = OpenRoom(field, isLords: true);
        // In a room of lords nobody is protected, unlike the master in the other kind of room.
        Assert.DoesNotContain(Opponents, static who => who.CheckHasState(CharacterStateEnum.Unmatched));
        castle.curCastleBattleLeftTime = 1;
        field.Run(1.2);
        Assert.Equal([0u], field.Results(BattleNotifyEvent.ChaosCastleBattleResult));

        // A second room in the same field. OpenRoom clears the news, so the defeat by time doesn't
        // count here again.
        OpenRoom(field, isLords: true);
        Fighters[0].BeAttack(Fighters[0].hp, Opponents[0]);
        Assert.Equal([0u], field.Results(BattleNotifyEvent.ChaosCastleBattleResult));
    }

    /// <summary>
    /// Sets up a castle room with a single devil and returns once the battle is running. With
    /// isStill the characters are paused, and a test strikes the blows itself; without it the devil
    /// gets 400 soul levels instead of 50 and fights on his own.
    /// </summary>
    private static (ChaosCastleBattle Battle, ChaosCastleModel Castle) OpenRoom(BattleField field, bool isLords, bool isStill = true)
    {
        Place(Unit(102002, 1, soul: isStill ? 50 : 400));
        var castle = HotFixMode.GameModel.GetModel<ChaosCastleModel>();
        castle.castleData = new Msg_CastleDataAck { castleid = 1, castleapart = 1 };
        (castle.currentCombat, castle.curIsBossApartment, castle.curCastleBattleLeftTime) = (10_111, isLords, 60);
        var battle = Open<ChaosCastleBattle>(BattleType.ChaosCastle);
        // Must come before StartBattle, so that the results read later belong to this room alone.
        field.News.Clear();
        battle.StartBattle().Forget();
        field.WaitUntil(() => battle.battleState == ChaosCastleBattle.CastleBattleState.Running, "the room stands");
        if (isStill)
            HotFixMode.Character.PauseAllCharactersAi(true);
        Assert.Single(Fighters);
        return (battle, castle);
    }

    /// <summary>
    /// Starts a battle without awaiting it and returns it at once. This relies on StartBattle
    /// making the battle current before it first waits; otherwise the type check fails here.
    /// </summary>
    private static T Open<T>(BattleType type) where T : BattleBase
    {
        HotFixMode.Battle.StartBattle(type).Forget();
        return Assert.IsType<T>(HotFixMode.Battle.GetCurrentBattle());
    }

    /// <summary>
    /// The time is in seconds, the value in ten-thousandths: 10,000 adds the whole attack again,
    /// 2000 takes a fifth of the health.
    /// </summary>
    private static ArenaBuffConfig Effect(int time, int type, float value) => new() { time = time, buff_type = type, buff_value = value };

    private static List<DevilData> Rivals(params int[] ids) => [.. ids.Select(static id => Rival(id, 50))];

    private static DevilData Rival(int id, int souls)
    {
        // The item has to be set before Init is called. Place 0 is enough, as the arena seats
        // rivals in the order of the list.
        var devil = new DevilData { item = Unit(id, 0, soul: souls) };
        devil.Init();
        return devil;
    }
}
