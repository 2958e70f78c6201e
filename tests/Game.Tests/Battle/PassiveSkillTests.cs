/*
 * Checks that passive bonuses are worked out afresh whenever the line-up or the levels change, so
 * that nothing is added twice or left over. The test replaces three skills and the lists that open
 * them, then changes the line-up or a level, raises the matching news and compares the sums.
 * Bonuses on attack are read from each devil, the one on gold from a value shared by the whole
 * game.
 */
using static GameTests.Battle.BattleField;
using static HotFix.Kestrav.CharacterAttributeEnum;
using static HotFix.Kestrav.UINotifyEventArg;
using Rewards = HotFix.Kestrav.GlobalVariable;

namespace GameTests.Battle;

/// <summary>What devils bring to those beside them.</summary>
public class PassiveSkillTests
{
    private const int Gold = 1;
    private const int Souls = 2;

    /// <summary>Hardly anything is easier to book twice than a devil that comes and goes.</summary>
    [Fact]
    public void Bonuses_follow_the_line_up_and_its_levels()
    {
        using var field = new BattleField();
        var battle = HotFixMode.GameModel.GetModel<BattleModel>();
        var skills = HotFixMode.GameModel.GetModel<SkillModel>().skillPassiveConfigDic;
        // Target 5 reaches the whole line-up, target 0 just the devil that owns the skill.
        skills[1] = new SkillPassiveConfig { target = 5, activation_type = (int)AttackPer, activation_value = 300 };
        skills[2] = new SkillPassiveConfig { target = 0, activation_type = (int)AttackPer, activation_value = 50 };
        skills[3] = new SkillPassiveConfig { target = 5, activation_type = (int)GoldAdditionReward, activation_value = 1500 };
        Place(Unit(102002, 1, gold: 10, soul: 10), Unit(101008, 2), Unit(100004, 3));
        var roster = HotFixMode.GameModel.GetModel<DevilModel>();
        var board = HotFixMode.GameModel.GetModel<CompoundModel>();
        DevilData giver = roster.GetDevil(1001)!, other = roster.GetDevil(1002)!, rascal = roster.GetDevil(1003)!;
        // At gold level 10 the first entry is open and the third, which needs 20, isn't. The
        // second depends on the soul level.
        giver.heroPassiveConfigList = [Opens(1, Gold, 10), Opens(3, Souls, 10), Opens(1, Gold, 20)];
        other.heroPassiveConfigList = [Opens(2, Gold, 0)];
        // A devil without a list gives nothing but still receives from the others.
        rascal.heroPassiveConfigList = null;

        battle.OnRoleLogin();
        Tell(UINotifyEvent.BattleHeroDataInit);
        // The second devil has 300 from the giver and 50 of its own.
        AssertBonuses(300, 350, 300, 1500);
        // Three rounds, because a bonus booked twice would grow with each return.
        for (int i = 0; i < 3; i++)
        {
            board.battleHero.Remove(other.guid, out var item);
            ViewNews.RemoveBattlePlace.Raise(this, (other.guid, 0));
            AssertBonuses(300, 0, 300, 1500);
            board.battleHero[other.guid] = item!;
            ViewNews.AddBattlePlace.Raise(this, (0, other.guid, 0, 2));
            AssertBonuses(300, 350, 300, 1500);
        }
        giver.item.goldlv = 20;
        Tell(UINotifyEvent.DevilUpgrad);
        // Level 20 opens the first skill a second time, so 300 becomes 600 for everybody.
        AssertBonuses(600, 650, 600, 1500);
        giver.item.goldlv = 0;
        Tell(UINotifyEvent.OnReborn);
        // Without gold levels both entries of the giver close. Its gold bonus stays, as the soul
        // level is still 10.
        AssertBonuses(0, 50, 0, 1500);
        battle.OnRoleLogout();
        AssertBonuses(0, 0, 0, 0);

        void AssertBonuses(int ofGiver, int ofOther, int ofRascal, int gold) => Assert.Equal(
            ((double)ofGiver, (double)ofOther, (double)ofRascal, gold),
            (Of(giver), Of(other), Of(rascal), Rewards.goldDropPassiveReward));

        static double Of(DevilData devil) => devil.passiveGoldSkillAttributes[(int)AttackPer];
    }

    private static HeroPassiveConfig Opens(int skill, int type, int level) => new() { passive_skill = skill, type = type, level = level };

    private static void Tell(UINotifyEvent kind) => HotFixMode.Event.Trigger(null, new UINotifyEventArg { notifyEvnet = kind });
}
