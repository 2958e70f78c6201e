/*
 * Plays castle rooms as long as there are keys and a room that looks winnable. Choose picks the
 * room from the team's average soul level, the room's combat level and earlier defeats; IsWorthIt
 * and FightOnce both rely on it. FightOnce opens the room, takes a door, fights, and stores a
 * defeat in lost, which keeps CanWin from offering the same room again too soon.
 */
namespace Bench.Balance.Pastimes;

using static Models;

/// <summary>Uses the keys to the castles: the farthest room that can be won, and where nothing goes on, its castle from the beginning.</summary>
internal sealed class Castles() : Outing(JumpFunction.JumpTarget.ChaosCastleView)
{
    /// <summary>Souls that a lost room wants before somebody tries again.</summary>
    private const int MoreSouls = 3;

    /// <summary>
    /// The average soul level at the latest defeat in each room. A later win doesn't remove the
    /// entry.
    /// </summary>
    private readonly Dictionary<(int Castle, int Room), double> lost = [];

    private static ChaosCastleModel Model => HotFixMode.GameModel.GetModel<ChaosCastleModel>();

    public override int Function => GameFunction.Castles;

    public override void Do(Player me)
    {
        // The video is asked for only when no key is left, and before the base class starts,
        // because IsWorthIt wants at least one.
        if (me.Habits.WatchesVideos && Model is { castleData.times: 0, HasVideos: true })
        {
            Model.SendCastleAds();
            me.HearServer();
        }
        base.Do(me);
    }

    /// <summary>
    /// Choose returns (0, 0) when no room will do; castles and rooms count from 1, so this can't be
    /// a real one.
    /// </summary>
    protected override bool IsWorthIt(Player me) => Model.castleData is { times: > 0 } && Choose() != default;

    protected override void FightOnce(Player me)
    {
        var (castle, room) = Choose();
        Model.SendCastleData(new Msg_CastleDataReq { castleid = (uint)castle, castleapart = (uint)room });
        me.WaitUntil(static () => HotFixMode.UI.GetUIView<ChaosCastleSelectView>() is not null, "the doors are there");
        var data = Model.castleData!;
        // An id of 0 marks a door that can't be taken. Among the others the highest quality wins,
        // and the first of equals.
        int door = Enumerable.Range(0, data.ids.Length).Where(i => data.ids[i] != 0)
            .MaxBy(i => Model.chaosCastleApartmentConfigDic[(int)data.ids[i]].quality);
        // The model must hold the same combat as the start request below, so both take it from the
        // same door.
        Model.currentCombat = data.combats[door];
        Fight(me, () => Model.SendCastleStart(new Msg_CastleStartReq
        {
            castleid = data.castleid, castleapart = data.castleapart, id = data.ids[door], combat = data.combats[door],
        }), ViewNews.ChaosCastleEnd);
        // It asks for the next doors; their answer must not reach the screen of all castles.
        me.WaitUntil(static () => HotFixMode.UI.GetUIView<ChaosCastleResultView>() is not null, "the result is shown");
        me.HearServer();

        bool wins = Model.currentFightData.win == 1;
        me.Diary.Write($"castle {castle}, room {room}: {(wins ? "won" : "lost")} with {Souls:0} souls in {Model.currentFightData.second} seconds");
        if (!wins)
            lost[(castle, room)] = Souls;
        else if (room == ModeRules.LastRoom)
            me.Diary.Note($"master of castle {castle} beaten");
    }

    /// <summary>
    /// Without any fighter this is 0; DefaultIfEmpty keeps Average from throwing on an empty team.
    /// </summary>
    private static double Souls => Fighters.Select(static devil => (double)devil.soullv).DefaultIfEmpty().Average();

    private (int Castle, int Room) Choose()
    {
        // Runs from the last castle down, so the farthest winnable one is found first. Castles
        // count from 1 and the list from 0, hence the castle - 1.
        for (int castle = Model.chaosCastleConfigList.Count; castle > 0; castle--)
        {
            var progress = Model.GetProgress(castle);
            if (!progress.IsOpen || BestStage < Model.chaosCastleConfigList[castle - 1].best_stage)
                continue;
            // Room 1 is the fallback when the room reached is still too hard.
            foreach (int room in new[] { progress.Room, 1 })
                if (CanWin(castle, room))
                    return (castle, room);
        }
        return default;
    }

    private bool CanWin(int castle, int room)
    {
        // Castle 2, room 3 has the row 10001 + 200 + 30 = 10231.
        var combat = HotFixMode.GameModel.GetModel<BattleModel>().levelCombatConfigDic[10_001 + (100 * castle) + (10 * room)];
        // After a defeat with 40 souls the room needs 43. A room never lost gives -3 + 3 = 0, so
        // only its level decides.
        return Souls >= (int)(combat.level * ModeRules.NeededSouls)
            && Souls >= lost.GetValueOrDefault((castle, room), -MoreSouls) + MoreSouls;
    }
}
