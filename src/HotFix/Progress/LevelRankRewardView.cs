/*
 * Lists the rewards for places in the ranking of stages. On entering, it picks the rows of that
 * ranking from the player model's configuration and fills one clone of a hidden template for each,
 * in the order of the configuration.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>What every place in the ranking of stages is paid.</summary>
[UIView("Information")]
public sealed class LevelRankRewardView : UIView
{
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject? item;

    public LevelRankRewardView(SceneObject sceneObject) : base(sceneObject)
    {
        item = Find("informationText");
        OnClickBeside("exitBtn");
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        EXTool.TrySetActive(item, false);
        // Without the template there is nothing to clone, and the list stays empty.
        if (item is null)
            return;
        var rows = playerModel.rankingConfigList.Where(static row => row.type == RankingKind.Stages).ToList();
        for (int i = 0; i < rows.Count; i++)
            Fill(EXTool.Clone(item, i, show: false), rows[i]);
    }

    private static void Fill(SceneObject row, RankingConfig config)
    {
        // Only the row that ends at place 1 gets the special frame; one for places 2 to 3 keeps
        // the template's. It also keeps it if the sprite or the image is missing.
        if (config.number_max == 1 && AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, "row_self") is { } gold && row.GetComponent<Image>() is { } frame)
            frame.Sprite = gold;
        EXTool.SetText(row, "rank", RankingWidgets.GetPlaces(config));
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(row, "Diamond"), config.settlement_object_id1);
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(row, "score"), config.settlement_object_id2);
        EXTool.SetText(row, "DiamondNum", config.settlement_object_amount1.ToString(CultureInfo.InvariantCulture));
        // The first amount is written in full, this one in the form that GetBigLongNumber gives.
        EXTool.SetText(row, "scoreNum", EXTool.GetBigLongNumber(config.settlement_object_amount2));
    }
}
