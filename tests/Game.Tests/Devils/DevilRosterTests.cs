/*
 * Fills the roster with a few devils, each made to differ in one point, and checks whom the
 * model's lists let through and in which order. Add puts a devil in by way of CompoundModel and
 * reads it back from DevilModel, so both must share the running game. Each test opens a game of
 * its own first.
 */
namespace GameTests.Devils;

/// <summary>Who is in the roster, and whom a devil may use up or hand his awakenings to.</summary>
public sealed class DevilRosterTests
{
    /// <summary>
    /// Asked for anew each time, as a kept model would belong to the game of an earlier test.
    /// </summary>
    private static DevilModel Model => HotFixMode.GameModel.GetModel<DevilModel>();

    [Fact]
    public void Talents_come_once_with_the_first_and_the_last_evolution()
    {
        using var game = new OpenGame();
        Add(1, 101001, evolution: 3);
        // The same devil comes a second time, and his talents are set once more below. Neither may
        // double them.
        Model.AddDevil(new HeroItem { guid = 1, heroid = 101001, evolv = 3 });
        Add(2, 101001, evolution: 2);
        Model.InitzoariumAttributes(Model.devilList[0].item, Model.devilList[0]);
        // The devil at evolution 3 has both gains, the one at 2 only the first.
        Assert.Equal([(1000, 2000), (1000, 0)], Model.devilList.Select(static devil => (devil.zoariumAttributes[1], devil.zoariumAttributes[16])));
    }

    /// <summary>
    /// Devil 1 is the one who uses up others and is never offered. The locked 4 stands last
    /// wherever he fits, and 7 fits no rule here. Rule 3 takes only devils with the same heroid,
    /// and an unknown rule gives an empty list.
    /// </summary>
    [Theory]
    [InlineData(0, "3 6 2 5 4")]
    [InlineData(1, "3 2 4")]
    [InlineData(2, "2 5 4")]
    [InlineData(3, "2 4")]
    [InlineData(7, "")]
    public void The_weakest_are_offered_first_and_those_who_are_busy_last(int rule, string guids)
    {
        using var game = new OpenGame();
        var devil = Add(1, 102002);
        Add(2, 102002);
        Add(3, 102001);
        Add(4, 102002).item.islock = 1;
        Add(5, 101004);
        Add(6, 101001);
        Add(7, 100001);
        List<DevilData>? list = null;
        Model.GetDevilListByCostHero(new CardCostConfig { cost_hero = rule }, devil, ref list);
        Assert.Equal(guids, string.Join(" ", list!.Select(static other => other.guid)));
    }

    [Fact]
    public void An_heir_is_less_awake_not_further_on_and_not_locked_but_may_fight()
    {
        // Devil 2 passes although he fights. 3 is as awake as the giver with 5, not less; 4 has
        // another heroid, 5 is locked, and 6 falls out as well.
        using var game = new OpenGame();
        var giver = Add(1, 102002, awakening: 5);
        Add(2, 102001, awakening: 4).item.pos = 1;
        Add(3, 102001, awakening: 5);
        Add(4, 102501);
        Add(5, 102001).item.islock = 1;
        Add(6, 100001);
        List<DevilData>? list = null;
        Model.GetInheritTagetList(giver, ref list);
        Assert.Equal([2ul], list!.Select(static other => other.guid));
    }

    [Fact]
    public void The_helper_stops_when_its_time_is_up()
    {
        using var game = new OpenGame();
        Model.upGradeLeftTime = 5;
        Model.SwitchAutoUpgrade();
        Assert.True(GlobalVariable.isAutoUpgradeDevil);
        int told = 0;
        // Other notices reach this listener too, so only the one about the time is counted.
        HotFixMode.Event.AddListener<UINotifyEventArg>((_, news) => told += news is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.AutoUpgradTimeIsUp } ? 1 : 0);
        // 4.5 of 5 seconds leave the helper running; one more takes it past the end, and it is
        // told just once.
        game.Hand.Seconds(4.5);
        Assert.True(GlobalVariable.isAutoUpgradeDevil);
        game.Hand.Seconds(1);
        Assert.Equal((false, 1), (GlobalVariable.isAutoUpgradeDevil, told));
        // With no time left, switching on has no effect.
        Model.SwitchAutoUpgrade();
        Assert.False(GlobalVariable.isAutoUpgradeDevil);
    }

    private static DevilData Add(ulong guid, int hero, int awakening = 0, int evolution = 0)
    {
        HotFixMode.GameModel.GetModel<CompoundModel>().AddHeroToDic(new HeroItem { guid = guid, heroid = hero, awakelv = awakening, evolv = evolution });
        return Model.GetDevil(guid)!;
    }
}
