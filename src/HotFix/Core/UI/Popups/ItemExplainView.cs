using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Explains an item. Parameters: its row, and whether to offer the way to more of it.</summary>
[UIView("ItemExplain")]
public sealed class ItemExplainView : UIView
{
    private const int FirstCallText = 10000;
    private const string MinutesCall = "2";
    private const string ArtifactCall = "38";

    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
    private readonly Image? ItemFrame;
    private TypeObjectConfig config = new();

    public ItemExplainView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("close", () => OnClickClose(sceneObject));
        OnClick("mask", () => OnClickClose(sceneObject));
        OnClick("getwaybtn", ShowWays);
        ItemFrame = Find("ItemFrame")?.GetComponent<Image>();
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        config = (TypeObjectConfig)parameters[0]!;
        EXTool.SetText(sceneObject, "ItemName", GetCallText(config.name, config.name_call));
        EXTool.SetText(sceneObject, "ItemDesc", GetCallText(config.description, config.description_call));
        EXTool.SetQualityBG2(config.quality, ItemFrame);
        EXTool.ShowIcon(Find("ItemIcon")?.GetComponent<Image>(), Find("ItemSkeleton"), config);
        EXTool.TrySetActive(Find("getwaybtn"), parameters[1] is true);
        ShowGrade();
    }

    private void ShowGrade()
    {
        var star = Find("star");
        var artifact = artifactModel.artifactDic.GetValueOrDefault(config.ID);
        EXTool.TrySetActive(star, artifact != null);
        if (artifact == null) return;
        EXTool.ShowArtifactGrade(star?.GetComponent<Image>(), artifact);
        if (star?.GetComponent<Canvas>() is { } canvas) canvas.SortingOrder = depth + 5;
    }

    private void ShowWays()
    {
        HotFixMode.UI.RemoveUI<ItemExplainView>(isDestroy: true);
        HotFixMode.UI.Push<CurrencyWayView>(UILayer.Low, allowMulti: false, config).Forget();
    }

    /// <summary>A text of the item; the table says what fills its placeholder.</summary>
    private string GetCallText(string key, string call)
    {
        string text = HotFixMode.Localization.Get(key);
        double? value = call switch
        {
            MinutesCall => HotFixMode.GameModel.GetModel<PlayerModel>().functionDic.GetValueOrDefault(config.ID)?.time / 60.0,
            ArtifactCall => artifactModel.artifactDic.GetValueOrDefault(config.ID)?.base_value / 100.0,
            _ => null,
        };
        if (value != null) return text.Replace("{0}", value.Value.ToString(CultureInfo.InvariantCulture));
        return int.TryParse(call, CultureInfo.InvariantCulture, out int number) && number >= FirstCallText
            ? text.Replace("{0}", HotFixMode.Localization.Get("text_call_" + call))
            : text;
    }
}
