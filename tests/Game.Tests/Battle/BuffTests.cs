/*
 * Puts buffs on a devil and a monster and checks what they change, how long they last and what is
 * left when they end. A test opens a BattleField, gets the pair from Meet, adds buffs through
 * Buffs and lets time pass with Run before it looks again. Strengths are ten-thousandths, so 2500
 * is a quarter, and durations are seconds. Measured damage has a spread of about a tenth, which is
 * why ranges are compared there instead of exact numbers.
 */
using HotFix.Kestrav.Battle;
using static HotFix.Kestrav.CharacterAttributeEnum;
using BattleNotifyEvent = HotFix.Kestrav.BattleEventArg.BattleNotifyEvent;

namespace GameTests.Battle;

/// <summary>What buffs do to who carries them, and that nothing of them stays.</summary>
public class BuffTests
{
    private const int Cheer = 1;
    private const int Slow = 8;
    private const int Burn = 21;
    private const int Shell = 31;
    private const int Thorns = 41;
    private const int Halo = 51;
    private const int Guard = 52;
    private const int Rage = 53;

    private static BuffManager Buffs => HotFixMode.Battle.buffManager;

    [Fact]
    public void A_buff_adds_up_is_renewed_and_takes_away_all_that_it_gave()
    {
        using var field = new BattleField();
        var (devil, monster) = field.Meet();
        long attack = devil.GetFinialAttribute(Attack);
        // Three times 2500 makes 7500, so the attack becomes 1.75 times what it was.
        for (int i = 0; i < 3; i++)
            Buffs.AddBuff(devil, Cheer, 5, 2500, 0, devil);
        Assert.Equal(attack * 1.75, devil.GetFinialAttribute(Attack), 1.0);
        field.WaitUntil(() => devil.body!.Find("buff_cheer(Clone)") is not null, "the buff is seen");
        field.Run(3);
        // The longest time so far counts, from now on.
        Buffs.AddBuff(devil, Cheer, 1, 9999, 0, devil);
        // The fourth one adds another 2500 and not its own 9999: 4 * 0.25 doubles the attack. Its
        // single second doesn't shorten the five of the others, which start again here, so the
        // buff still works after 4.8 seconds and is gone after 5.2.
        Assert.Equal(attack * 2, devil.GetFinialAttribute(Attack), 1.0);
        field.Run(4.8);
        Assert.Equal(attack * 2, devil.GetFinialAttribute(Attack), 1.0);
        field.Run(0.4);
        Assert.Equal(attack, devil.GetFinialAttribute(Attack));
        Assert.Null(devil.body!.Find("buff_cheer(Clone)"));

        // However many slow somebody down, they never walk backwards.
        float speed = monster.moveSpeed;
        // Four times -4000 would be -160 percent, so the speed has to stop at 0 and still come
        // back exactly when the buffs end.
        for (int i = 0; i < 4; i++)
            Buffs.AddBuff(monster, Slow, 2, -4000, 0, devil);
        Assert.Equal(0, monster.moveSpeed);
        field.Run(2.1);
        Assert.Equal(speed, monster.moveSpeed);
    }

    [Fact]
    public void A_fire_bites_at_once_and_every_second_whatever_the_speed_of_the_battle()
    {
        using var field = new BattleField();
        var (devil, monster) = field.Meet();
        SetHealth(monster);
        (GlobalVariable.timeScale, GlobalVariable.isOpenTimeScale) = (2, true);
        field.News.Clear();
        Buffs.AddBuff(monster, Burn, 7, 10_000, 0, devil);
        field.Run(5);
        GlobalVariable.isOpenTimeScale = false;
        Assert.Equal(4, field.Count(BattleNotifyEvent.HpChangeNotify));
        // The loss is shared among the four bites counted above; at 10,000 each one is worth the
        // whole attack.
        double bite = (1_000_000 - monster.hp) / 4.0;
        Assert.InRange(bite, devil.GetFinialAttribute(Attack) * 0.89, devil.GetFinialAttribute(Attack) * 1.11);

        // The first bite may be the last.
        monster.m_Hp = 1;
        Buffs.AddBuff(monster, Burn, 7, 10_000, 0, devil);
        // Checked before a single frame has run, so the bite comes from AddBuff itself. The fire
        // would last seven seconds, but a dead monster must not die again in the next two.
        Assert.True(monster.isDie);
        field.Run(2);
        Assert.Equal(1, field.Count(BattleNotifyEvent.RoleDie));
    }

    [Fact]
    public void Blows_meet_shells_thorns_and_what_works_only_once()
    {
        using var field = new BattleField();
        var (devil, monster) = field.Meet();
        SetHealth(devil);
        SetHealth(monster);

        Buffs.AddBuff(monster, Shell, 1, 0, 0, devil);
        Buffs.AddBuff(monster, Shell, 1, 0, 0, devil);
        HurtCalculation.HurtCaculate(devil, monster, 10_000);
        Buffs.AddBuff(monster, Burn, 1, 10_000, 0, devil);
        Assert.Equal(1_000_000, monster.hp);
        // Both shells and the fire last one second. Health is filled up again so that the next
        // losses count from a known number, and neither shell may leave its state behind.
        field.Run(1.1);
        SetHealth(monster);
        Assert.False(monster.CheckHasState(CharacterStateEnum.Unmatched));

        Buffs.AddBuff(monster, Thorns, 9, 5000, 0, monster);
        monster.BeAttack(1000, devil);
        // Thorns of 5000 give back half of the 1000, so about 500.
        Assert.InRange(1_000_000 - devil.hp, 449, 551);
        Buffs.RemoveBuff(monster, Thorns);

        Buffs.AddBuff(monster, Guard, 9, 3000, 0, monster);
        Buffs.AddBuff(devil, Rage, 9, 4000, 0, devil);
        Assert.Equal((3000, 4000), (monster.specialAttribute.firstBehitReduceDamage, devil.specialAttribute.firstAttackImproveDamage));
        HurtCalculation.HurtCaculate(devil, monster, 10_000);
        // One blow uses up both values, though their buffs have nine seconds to go.
        Assert.Equal((0, 0), (monster.specialAttribute.firstBehitReduceDamage, devil.specialAttribute.firstAttackImproveDamage));

        // What comes too late for somebody is lost.
        Buffs.AddBuff(monster, Shell, 9, 0, 50, devil);
        // The delay of 50 means half a second: nothing after 0.4 seconds, the shell after 0.6.
        field.Run(0.4);
        Assert.False(monster.CheckHasState(CharacterStateEnum.Unmatched));
        field.Run(0.2);
        Assert.True(monster.CheckHasState(CharacterStateEnum.Unmatched));
        Buffs.AddBuff(monster, Halo, 9, 5000, 50, devil);
        HotFixMode.Character.RemoveCharacter(monster, isDestroy: true);
        // The halo falls due while its monster is gone already; the run has to get through that
        // without an exception.
        field.Run(1);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void A_halo_brings_back_whoever_was_struck_harder_than_needed(int surplus, bool isBack)
    {
        using var field = new BattleField();
        var (devil, monster) = field.Meet();
        Buffs.AddBuff(monster, Halo, 9, 2500, 0, devil);
        int others = BattleField.Opponents.Count - 1;
        // With a surplus of 0 health ends at exactly 0 and the monster stays away; with 1 it ends
        // at -1 and the halo of 2500 brings it back with about a quarter of its health.
        monster.BeAttack(monster.hp + surplus, devil);
        Assert.Equal(others, BattleField.Opponents.Count);
        field.Run(0.3);
        if (!isBack)
        {
            Assert.Equal(others, BattleField.Opponents.Count);
            return;
        }
        field.WaitUntil(() => BattleField.Opponents.Count > others, "it comes back");
        Assert.InRange(BattleField.Opponents[^1].hpPercent, 0.2, 0.26);
    }

    /// <summary>
    /// A million outlasts the blows of these tests, and the damage is simply what is missing from
    /// it.
    /// </summary>
    private static void SetHealth(Character character)
    {
        character.m_MaxHp = 1_000_000;
        character.m_Hp = 1_000_000;
    }
}
