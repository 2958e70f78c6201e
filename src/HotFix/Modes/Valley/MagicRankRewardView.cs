using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>What every place in the valley's ranking is paid.</summary>
[UIView("MagicVally")]
public sealed class MagicRankRewardView(SceneObject sceneObject) : UIView(sceneObject)
{
    private const int ValleyRanking = 10;

    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        var item = Find("Item")!;
        item.SetActive(false);
        var rows = playerModel.rankingConfigList.FindAll(static row => row.type == ValleyRanking);
        for (int i = 0; i < rows.Count; i++)
            Fill(EXTool.Clone(item, i, show: false), rows[i]);
    }

    private static void Fill(SceneObject line, RankingConfig row)
    {
        EXTool.SetText(line, "Describe", PlayerWidgets.GetPlaces(row));
        ShowItem(line, 1, row.settlement_object_id1, row.settlement_object_amount1.ToString(CultureInfo.InvariantCulture));
        ShowItem(line, 2, row.settlement_object_id2, EXTool.GetBigLongNumber(row.settlement_object_amount2));
        ShowItem(line, 3, row.settlement_object_id3, EXTool.GetBigLongNumber(row.settlement_object_amount3));
    }

    private static void ShowItem(SceneObject line, int slot, int id, string amount)
    {
        var icon = EXTool.GetReferceKey(line, FormattableString.Invariant($"ItemIcon{slot}"));
        string number = FormattableString.Invariant($"ItemNum{slot}");
        EXTool.TrySetActive(icon, id > 0);
        EXTool.TrySetActive(EXTool.GetReferceKey(line, number), id > 0);
        EXTool.SetObjectOrSkeletonIcon(icon, id);
        EXTool.SetText(line, number, amount);
    }
}
