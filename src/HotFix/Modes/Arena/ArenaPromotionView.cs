/*
 * Fills the congratulation panel with the new division and the reward for reaching it.
 */
namespace HotFix.Kestrav;

/// <summary>The player has moved up into another division.</summary>
[UIView("Arena")]
public sealed class ArenaPromotionView(SceneObject sceneObject) : ArenaCongratulation(sceneObject)
{
    protected override void Init()
    {
        uint grade = arenaOpenData.grade;
        ArenaWidgets.ShowDivision(info, grade);
        // The reward stands in the row of the division left behind: grade 3 reads level 2. No such
        // row means no rewards.
        var left = arenaModel.arenaLevelList.Find(row => row.level + 1 == grade);
        ShowRewards(left is null ? [] : [.. left.promotion_object_ids.Zip(left.promotion_object_amounts, static (id, count) => new ObjectItem { objectId = id, count = count })]);
    }
}
