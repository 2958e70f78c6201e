/*
 * Takes a waiting rank reward, asks for a key by video when none is left, and leaves the rest to
 * Outing.Do, which calls FightOnce while IsWorthIt holds and time remains.
 */
namespace Bench.Balance.Pastimes;

/// <summary>Uses the keys to the valley, and takes what yesterday's place in its ranking pays.</summary>
internal sealed class Valley() : Outing(JumpFunction.JumpTarget.MagicVallyView)
{
    private static MagicVallyModel Model => HotFixMode.GameModel.GetModel<MagicVallyModel>();

    public override int Function => GameFunction.Valley;

    public override void Do(Player me)
    {
        if (Model.IsRankRewardWaiting)
            me.Count("valley ranking", () =>
            {
                Model.SendMagicGetReward();
                me.HearServer();
            });
        // Has to come before the base call, which turns back at once without a key.
        if (me.Habits.WatchesVideos && !IsWorthIt(me))
        {
            Model.SendMagicAdsReq(MagicVallyModel.KeyVideo);
            me.HearServer();
        }
        base.Do(me);
    }

    /// <summary>
    /// Also false while there is no server data.
    /// </summary>
    protected override bool IsWorthIt(Player me) => Model.magicServerData is { times: > 0 };

    protected override void FightOnce(Player me)
    {
        // Fight returns only when the end is told, so the model's damage is read after it.
        var (_, magina) = Fight(me, Model.SendMagicStartReq, ViewNews.MagicBattleFinished);
        me.Diary.Write($"valley, boss {Model.currentLevel}: damage {Diary.Short(Model.lastHarm)}, {magina} magina");
    }
}
