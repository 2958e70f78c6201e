/*
 * Tests the client's CompoundModel against a server role with four units, of which the first
 * stands in battle. Merges are sent as real requests and awaited, once with a position that the
 * server no longer grants. The login answer after a broken line is handed to the model directly.
 * The energy test sets the controller's numbers by hand and lets simulated seconds pass.
 */
using LocalServer.Devils;

namespace GameTests.MainScreen;

/// <summary>What the game knows of its units, its energy and its helpers while answers come, are refused or get lost.</summary>
public sealed class MergeModelTests : PlayedTest
{
    private ulong roleId;

    private static CompoundModel Model => HotFixMode.GameModel.GetModel<CompoundModel>();

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        // The units are numbered from 1 in the order of this list. So 1 and 2 are the equal pair
        // that can merge, and the unit that comes out of them is number 5.
        roleId = server.Prepare(static owner =>
        {
            foreach (int hero in (int[])[100001, 100001, 100003, 102002])
                owner.Get<Roster>().Add(hero);
            owner.Get<Roster>().Units[0].pos = 1;
        });
    }

    [Fact]
    public void Who_is_merged_in_battle_takes_the_position_over()
    {
        playing = new PlayingGame(server);
        Model.SendHeroCom(1, 2, 1, 1);
        playing.Game.WaitUntil(static () => Model.battleHero.ContainsKey(5), "the new one stands in battle");
        Assert.Equal([5ul], Model.battleHero.Keys);
        Assert.Equal([3ul, 4ul, 5ul], Model.heroes.Keys.Order());
        Assert.Equal([3ul, 4ul, 5ul], HotFixMode.GameModel.GetModel<DevilModel>().devilList.Select(static devil => devil.guid).Order());
    }

    [Fact]
    public void Who_may_not_take_it_over_stands_on_the_board_and_nobody_fights_on_as_a_ghost()
    {
        playing = new PlayingGame(server);
        // The position is taken away on the server alone, and before the request. The client still
        // believes in it, so the answer has to correct what the client expects.
        playing.Game.Meanwhile(() => server.Change(roleId, static owner => owner.Get<Roster>().Positions.Clear()));
        Model.SendHeroCom(1, 2, 1, 1);
        playing.Game.WaitUntil(static () => Model.heroes.ContainsKey(5) && !Model.heroes.ContainsKey(1), "the merged ones are gone");
        playing.Game.Hand.Seconds(1);
        Assert.Empty(Model.battleHero);
        Assert.True(playing.Game.FindView("MainView")!.Widget("allHero").Find("5")!.ActiveSelf);
    }

    [Fact]
    public void After_a_broken_line_everybody_stands_where_the_server_says()
    {
        playing = new PlayingGame(server);
        // Kept to show that the model changes the unit it has and doesn't put a new one in its
        // place. Views that hold the old object would otherwise go on showing position 1.
        var placed = Model.heroes[1];
        Model.OnReconnected(new RoleLoginAck
        {
            herolists = [new HeroItem { guid = 1, heroid = 100001 }, new HeroItem { guid = 3, heroid = 100003, pos = 2 }, new HeroItem { guid = 4, heroid = 102002, pos = 1 }],
        });
        // The answer gives unit 1 no position, puts 3 on 2 and 4 on 1, and leaves out unit 2. What
        // stands in battle must follow it completely.
        Assert.Equal([(3ul, 2), (4ul, 1)], Model.battleHero.Select(static entry => (entry.Key, entry.Value.pos)).Order());
        Assert.Equal((0, true), (placed.pos, ReferenceEquals(placed, Model.heroes[1])));
    }

    [Fact]
    public void Energy_fills_point_by_point_and_faster_while_that_is_paid_for()
    {
        playing = new PlayingGame(server);
        var (hand, energy) = (playing.Game.Hand, Model.compoundController);
        Model.isUnlock = true;
        (energy.curCount, energy.compoundMax, energy.compoundTime, energy.currentTime) = (17, 20, 10, 9.9f);
        // The clock stands at 9.9 of 10 seconds, so 0.2 more completes a point: 17 becomes 18 and
        // about 0.1 second is left over.
        hand.Seconds(0.2);
        Assert.Equal(18, energy.curCount);
        Assert.InRange(energy.currentTime, 0, 0.3f);

        // Without time left it stays off; with some it lasts as long as that.
        Model.InitFuncTime([]);
        Model.SendChangeTime(TimedFunction.FasterSummons, 1);
        Assert.False(energy.isAccelerate);
        Model.InitFuncTime([new FuncItem { functype = TimedFunction.FasterSummons, timetype = 1, ntimeout = 3, flag = 1 }]);
        (energy.accelerSpeedEffectValue, energy.currentTime) = (4, 0);
        Model.SendChangeTime(TimedFunction.FasterSummons, 1);
        // At plain speed 2.6 seconds are too few for a point that takes ten. Four times as fast
        // they count as about 10.4, which makes 19, and the three seconds paid for aren't over
        // yet.
        hand.Seconds(2.6);
        Assert.Equal((19, true), (energy.curCount, energy.isAccelerate));
        // Now 3.6 seconds have passed, more than the three that were left, so the speed has to be
        // back at 1.
        hand.Seconds(1);
        Assert.Equal((false, 1f), (energy.isAccelerate, energy.accelerSpeed));
        hand.Seconds(10);
        // At the maximum of 20 the count stops and the clock rests at its full ten seconds.
        Assert.Equal((20, 10f), (energy.curCount, energy.currentTime));
        Model.OnReconnected(new RoleLoginAck());
    }
}
