/*
 * Checks the rules between single characters: how a death is told, how damage is worked out, when
 * a skill strikes and whom a search for targets finds. The tests set attributes, health and places
 * by hand, so that the expected numbers can be worked out on paper. Damage goes through
 * HurtCalculation or BeAttack, and the results are read from the characters or from the news that
 * the field collects. Rates are ten-thousandths, and damage may stray by about a tenth.
 */
using HotFix.Kestrav.Battle;
using static GameTests.Battle.BattleField;
using BattleNotifyEvent = HotFix.Kestrav.BattleEventArg.BattleNotifyEvent;

namespace GameTests.Battle;

/// <summary>What single fighters do to each other.</summary>
public class FightTests
{
    /// <summary>
    /// The full strength of a blow in ten-thousandths: the whole attack counts before defence is
    /// taken off.
    /// </summary>
    private const int Hit = 10_000;

    /// <summary>A fall in the middle of a skill, or two blows in one frame, must not pay twice.</summary>
    [Fact]
    public void Whoever_falls_falls_once_and_does_nothing_more()
    {
        using var field = new BattleField();
        var (devil, monster) = field.Meet();
        monster.TriggerNormalSkill();
        monster.BeAttack(monster.hp, devil);
        // The monster is dead by now, so neither this blow nor the loss of health after it may
        // tell of a second death.
        monster.BeAttack(1000, devil);
        monster.ChangeDynamicAttribute(CharacterAttributeEnum.Hp, -1);
        Assert.True(monster.isDie);
        Assert.Equal(1, field.Count(BattleNotifyEvent.RoleDie));
        // The order matters to whoever listens: the character is removed before its death is told,
        // and the blow that caused it is told last. News from the skill that was begun comes
        // earlier and is skipped.
        Assert.Equal(
            [BattleNotifyEvent.HpChangeNotify, BattleNotifyEvent.RoleDieReady, BattleNotifyEvent.RemoveCharacter, BattleNotifyEvent.RoleDie, BattleNotifyEvent.BeAttack],
            field.News.SkipWhile(static news => news.Kind != BattleNotifyEvent.HpChangeNotify).Take(5).Select(static news => news.Kind));

        // Healing doesn't bring back the dead. The object itself may stay for a while, but has to
        // be destroyed within two seconds.
        monster.BeHeal(100, monster);
        Assert.True(monster.hp <= 0);
        field.Run(2);
        Assert.True(monster.gameObject is { IsDestroyed: true });
    }

    /// <summary>
    /// 1000 against 500 leaves 500, give or take a tenth. Ignoring the whole defence leaves 1000,
    /// while a sure critical hit or 5000 more makes 750 of the 500. Where nothing would be left, as
    /// with 100 against 500 or a blow weakened by 10,000, the damage is still 1.
    /// </summary>
    [Fact]
    public void A_blow_takes_what_attack_leaves_of_defence()
    {
        using var field = new BattleField();
        var (devil, monster) = field.Meet();
        // Attack, defence; the attacker's ignored defence and chance of a critical hit; what makes this one hit stronger or weaker; the damage.
        Try(500, 500, 0, 0, 0, 0, 1, 6);
        Try(100, 500, 0, 0, 0, 0, 1, 1);
        Try(1000, 500, 0, 0, 0, 0, 440, 560);
        Try(1000, 500, 10_000, 0, 0, 0, 890, 1110);
        Try(1000, 500, 0, 10_000, 0, 0, 660, 840);
        Try(1000, 500, 0, 0, 5000, 0, 660, 840);
        Try(1000, 500, 0, 0, 0, 10_000, 1, 1);

        void Try(int attack, int defence, int ignored, int critical, int stronger, int weaker, long least, long most) =>
            Strike(devil, monster, attack, defence, ignored, critical, stronger, weaker, least, most);
    }

    /// <summary>
    /// The attributes, health and one-time values a case depends on are set anew here, because the
    /// cases share one devil and one monster and would otherwise inherit from each other.
    /// </summary>
    private static void Strike(
        Character devil, Character monster, int attack, int defence, int ignored, int critical, int stronger, int weaker, long least, long most)
    {
        SetAttribute(devil, CharacterAttributeEnum.Attack, attack);
        SetAttribute(devil, CharacterAttributeEnum.IgnoreDef, ignored);
        SetAttribute(devil, CharacterAttributeEnum.Crit, critical);
        SetAttribute(monster, CharacterAttributeEnum.Defend, defence);
        monster.m_MaxHp = 1_000_000;
        monster.m_Hp = 1_000_000;
        devil.specialAttribute.firstAttackImproveDamage = stronger;
        monster.specialAttribute.firstBehitReduceDamage = weaker;

        HurtCalculation.HurtCaculate(devil, monster, Hit);
        Assert.InRange(1_000_000 - monster.hp, least, most);
        // The one-time values are spent by the blow, whatever they were.
        Assert.Equal((0, 0), (devil.specialAttribute.firstAttackImproveDamage, monster.specialAttribute.firstBehitReduceDamage));

        long health = monster.hp;
        // A blow that an unmatched character shrugs off costs no health and doesn't spend the
        // attacker's one-time value either, so the 1 must still be there. The state is taken away
        // again for the next case.
        monster.AddCharacterState(CharacterStateEnum.Unmatched);
        devil.specialAttribute.firstAttackImproveDamage = 1;
        HurtCalculation.HurtCaculate(devil, monster, Hit);
        Assert.Equal((health, 1), (monster.hp, devil.specialAttribute.firstAttackImproveDamage));
        monster.RemoveCharacterState(CharacterStateEnum.Unmatched);
    }

    [Fact]
    public void A_skill_hits_as_often_and_as_hard_as_its_row_says()
    {
        using var field = new BattleField();
        var (devil, monster) = field.Meet();
        SetAttribute(devil, CharacterAttributeEnum.Attack, 100_000);
        // A critical hit would make one of the three blows half as strong again and spoil the
        // comparison.
        SetAttribute(devil, CharacterAttributeEnum.Crit, 0);
        monster.m_MaxHp = 10_000_000;
        monster.m_Hp = 10_000_000;
        // Times are hundredths of a second. The first blow lands after 50 + 10, so at 0.6 seconds,
        // and the next ones 20 and 30 later, at 0.8 and 1.1. The damage is shared as 2, 3 and 5
        // parts of 10, which makes 20,000, 30,000 and 50,000 of an attack of 100,000.
        var row = new SkillConfig
        {
            targetType = 1, targetRule = 1, targetNum = 1, judgeNum = 3, attack_time = [20, 30], attack_damage = [2, 3, 5], animation_time = 50, beHitTime = 10,
        };
        var skill = new Skill(row, new SkillGrowAttributeConfig { coefficient = Hit, formula = 1, cdTime = 1000 }, devil) { distance = 10_000 };
        skill.Init().Forget();
        skill.Trigger();
        // Once triggered, the skill can't be cast again at once.
        Assert.False(skill.IsFillCondition());

        List<(double Time, long Damage)> hits = [];
        const double Frame = 1 / 64.0;
        long health = monster.hp;
        // The test updates the skill itself after each frame and notes when health has dropped. It
        // goes on to 3 seconds, well past the last blow, so that a fourth one would be noticed.
        for (double time = Frame; time < 3; time += Frame)
        {
            field.Hand.Frames();
            skill.OnUpdate();
            if (monster.hp < health)
                hits.Add((time, health - monster.hp));
            health = monster.hp;
        }
        Assert.Equal([0.6, 0.8, 1.1], hits.Select(static hit => hit.Time), (wanted, real) => Math.Abs(wanted - real) < 0.07);
        Assert.Equal([20_000, 30_000, 50_000], hits.Select(static hit => (double)hit.Damage), (wanted, real) => Math.Abs(real / wanted - 1) < 0.11);
    }

    [Fact]
    public void Targets_are_found_by_every_rule()
    {
        using var field = new BattleField();
        Place(Unit(102002, 1, 60, 50));
        field.Begin(60);
        var manager = HotFixMode.Character;
        manager.PauseAllCharactersAi(true);
        var devil = Fighters[0];
        var others = Opponents;
        for (int i = 0; i < others.Count; i++)
        {
            others[i].pos = new System.Numerics.Vector2(devil.pos.X + i + 1, 0);
            // The first five get 10, 12, 14, 11 and 13, so the order by health differs from the
            // order by place. From the sixth on values repeat, and equals are expected in the
            // order of their places, as OrderBy keeps them.
            others[i].m_Hp = 10 + (i * 7 % 5);
        }
        var byPlace = others.ToArray();
        Assert.Same(byPlace[0], manager.GetClosestCharacter(devil, 100, 1));
        // The nearest opponent stands 1 away, so a reach of 0.5 finds nobody.
        Assert.Null(manager.GetClosestCharacter(devil, 0.5f, 1));
        Assert.Equal(byPlace.Take(3), manager.GetCharacterList(devil, 3, 1, CharacterManager.GetCharacterType.Near, 100));
        Assert.Equal(byPlace.Reverse().Take(2), manager.GetCharacterList(devil, 2, 1, CharacterManager.GetCharacterType.Far, 100));
        Assert.Equal(byPlace.OrderBy(static who => who.hp), manager.GetCharacterList(devil, 99, 1, CharacterManager.GetCharacterType.LowBlood, 100));
        Assert.Equal(byPlace.OrderByDescending(static who => who.hp), manager.GetCharacterList(devil, 99, 1, CharacterManager.GetCharacterType.HighBlood, 100));
        // Chance decides the order, so just the members are compared.
        Assert.Equal(byPlace.ToHashSet(), manager.GetCharacterList(devil, 99, 1, CharacterManager.GetCharacterType.Random, 100).ToHashSet());
        // Of those at 1, 2, 3 and so on, two are within 2.5.
        Assert.Equal(2, manager.GetCharacterList(devil, 99, 1, CharacterManager.GetCharacterType.Near, 2.5f).Count);
        Assert.Same(byPlace[^1], manager.GetLeader(1));
    }
}
