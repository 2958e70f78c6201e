/*
 * Fills the congratulation panel with last week's division, rank and the reward for that rank.
 */
namespace HotFix.Kestrav;

/// <summary>How the last week ended, and what it paid.</summary>
[UIView("Arena")]
public sealed class ArenaLastWeekRecordView(SceneObject sceneObject) : ArenaCongratulation(sceneObject)
{
    protected override void Init()
    {
        var data = arenaOpenData;
        ArenaWidgets.ShowDivision(info, data.lastgrade);
        EXTool.SetText(info, "tips", EXTool.Format("Arena_Desc45", ArenaWidgets.GetLevelName(data.lastgrade), data.lastrank));
        // The last argument is the rank as a share of the group: 15 of 60 gives 0.25. Max keeps a
        // group of zero from dividing by zero.
        ShowRewards(HotFixMode.GameModel.GetModel<PlayerModel>().GetRankReward(
            (int)data.lastgrade, (int)data.lastrank, data.lastrank / (float)Math.Max(1, data.lastnum)));
    }
}
