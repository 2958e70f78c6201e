using HotFix.Kestrav.Battle;
using static GameTests.Battle.BattleField;
using BattleNotifyEvent = HotFix.Kestrav.BattleEventArg.BattleNotifyEvent;

namespace GameTests.Battle;

/// <summary>
/// Whole rooms of castles with the real rules and tables. The teams are those of a busy player when the castle opens, and some stages
/// later: gold levels don't count here, so whoever changes the stages' pace or the price of souls sees here what becomes of the castles.
/// </summary>
public class CastleBalanceTests
{
    private const int MastersRoom = 5;

    [Theory]
    [InlineData(1, 52, 85, 65)]
    [InlineData(3, 66, 125, 87)]
    public void A_castle_lets_newcomers_in_but_its_master_waits_for_more_souls(int castle, int soulsAtFirst, int laterStage, int soulsLater)
    {
        using var field = new BattleField();
        Assert.InRange(HotFixMode.GameModel.GetModel<ChaosCastleModel>().chaosCastleConfigList[castle - 1].best_stage, laterStage - 25, laterStage - 10);
        Assert.InRange(Fight(field, castle, 1, soulsAtFirst), 6, 30);
        Assert.Equal(0, Fight(field, castle, MastersRoom, soulsAtFirst - 10));
        Assert.InRange(Fight(field, castle, MastersRoom, soulsLater), 6, 30);
    }

    /// <summary>How many seconds the victory took; 0 when there was none.</summary>
    private static double Fight(BattleField field, int number, int room, int souls)
    {
        const double Seconds = 90;
        Place([.. new[] { 102002, 103001, 101003, 101010, 103009 }.Select((id, index) => Unit(id, index + 1, soul: souls, skill: 4, awakening: 5))]);
        var castle = HotFixMode.GameModel.GetModel<ChaosCastleModel>();
        castle.castleData = new Msg_CastleDataAck { castleid = (uint)number, castleapart = (uint)room };
        (castle.currentCombat, castle.curIsBossApartment, castle.curCastleBattleLeftTime) = ((uint)(10_001 + (number * 100) + (room * 10)), room == MastersRoom, (float)Seconds);
        field.News.Clear();
        HotFixMode.Battle.StartBattle(BattleType.ChaosCastle).Forget();
        var battle = Assert.IsType<ChaosCastleBattle>(HotFixMode.Battle.GetCurrentBattle());
        battle.StartBattle().Forget();
        field.WaitUntil(() => battle.battleState != ChaosCastleBattle.CastleBattleState.Ready, "the room stands");
        while (battle.battleState == ChaosCastleBattle.CastleBattleState.Running)
            field.Run(0.5);
        return field.Results(BattleNotifyEvent.ChaosCastleBattleResult).Single() is 1u ? Seconds - castle.curCastleBattleLeftTime : 0;
    }
}
