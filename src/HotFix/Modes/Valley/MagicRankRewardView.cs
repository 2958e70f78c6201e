/*
 * Lists what each place in the valley's ranking is paid, by cloning one hidden template row for
 * each matching entry of the player model's ranking table on entering.
 */
namespace HotFix.Kestrav;

/// <summary>What every place in the valley's ranking is paid.</summary>
[UIView("MagicVally")]
public sealed class MagicRankRewardView(SceneObject sceneObject) : UIView(sceneObject)
{
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // The prefab must hold a child called Item; without it the next line throws.
        var item = Find("Item")!;
        item.SetActive(false);
        var rows = playerModel.rankingConfigList.FindAll(static row => row.type == RankingKind.Valley);
        for (int i = 0; i < rows.Count; i++)
        {
            var line = EXTool.Clone(item, i, show: false);
            EXTool.SetText(line, "Describe", RankingWidgets.GetPlaces(rows[i]));
            RankingWidgets.ShowItems(line, rows[i], "ItemNum");
        }
    }
}
