using LocalServer;
using LocalServer.Battle;
using LocalServer.Player;

namespace Bench.Balance.Pastimes;

/// <summary>Touches the chest that stands on the way of a stage.</summary>
internal sealed class StageChests : Pastime
{
    public override int Every => 3;

    public override int EveryForNewcomer => 0;

    public override TaskCondition Fulfils => TaskCondition.OpenStageChest;

    public override void Do(Player me)
    {
        if (me.See(static role => role.Get<StageFight>().ChestKind) == 0)
            return;
        me.Ask("stage chests", role =>
        {
            var fight = role.Get<StageFight>();
            int kind = fight.ChestKind;
            me.Server.Part<StageFeature>().TakeDrop(role, new Msg_BattleReward { RewardType = (int)DropOriType.Monster, ItemID = kind, ItemNum = fight.ChestAmount });
            // The game didn't pick it up itself, so it has to be told.
            Money.Return(role, (EItemType)kind, 0);
        });
    }
}
