/*
 * Goes through the helpers whose function is open, asks for more time where less than 300 is left,
 * and switches on those that are off. The server is heard once, after all requests.
 */
namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Keeps the helpers on: switches on what has time left, and watches videos for more.</summary>
internal sealed class Videos : Pastime
{
    private const uint Merging = 1;
    private const int ShortTime = 300;

    private static readonly (uint Kind, int Function)[] Helpers =
        [(Merging, GameFunction.AutomaticMerging), (2, GameFunction.FasterSummons), (3, GameFunction.FasterBattles)];

    public override void Do(Player me)
    {
        foreach (uint kind in Helpers.Where(static helper => IsOpen(helper.Function)).Select(static helper => helper.Kind))
        {
            // Merging counts as on whatever its state, so it gets more time but is never switched
            // on here.
            var (left, isOn) = kind switch
            {
                Merging => (Board.compoundController.remainingTime, true),
                2 => (Board.compoundController.accelerateTime, Board.compoundController.isAccelerate),
                _ => (Board.battleAccelerate.battleAcceleTime, GlobalVariable.isOpenTimeScale),
            };
            // The switch below doesn't wait for the answer to this.
            if (me.Habits.WatchesVideos && left < ShortTime)
                Board.SendFuncTime(kind);
            // The player's own hands merge.
            if (!isOn)
                Board.SendChangeTime(kind, 1);
        }
        me.HearServer();
    }
}
