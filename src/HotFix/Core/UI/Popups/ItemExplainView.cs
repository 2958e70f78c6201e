/*
 * Explains one item with its name, description, quality frame and icon, plus a grade if the
 * artifact model has an entry for it. OnEnter stores the row in config first, because ShowGrade
 * and later ShowWays read it from there. The button for more of the item closes this window and
 * opens CurrencyWayView with the same row.
 */
namespace HotFix.Kestrav;

/// <summary>Explains an item. Parameters: its row, and whether to offer the way to more of it.</summary>
[UIView("ItemExplain")]
public sealed class ItemExplainView : UIView
{
    /// <summary>What the window needs less when it has no button.</summary>
    private const float ButtonRoom = 140;

    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
    private readonly Image? ItemFrame;
    private TypeObjectConfig config = new();

    public ItemExplainView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClickBeside("mask");
        OnClick("getwaybtn", ShowWays);
        ItemFrame = Find("ItemFrame")?.GetComponent<Image>();
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        config = (TypeObjectConfig)parameters[0]!;
        EXTool.SetText(sceneObject, "ItemName", EXTool.GetObjectName(config));
        EXTool.SetText(sceneObject, "ItemDesc", EXTool.GetObjectDescription(config));
        EXTool.SetQualityBG2(config.quality, ItemFrame);
        EXTool.ShowIcon(Find("ItemIcon")?.GetComponent<Image>(), Find("ItemSkeleton"), config);
        // Anything but true, null included, hides the button.
        bool hasWays = parameters[1] is true;
        EXTool.TrySetActive(Find("getwaybtn"), hasWays);
        // Takes the button's room off the current height and leaves the width alone: a height of
        // 600 becomes 460.
        if (!hasWays && Find("Win")?.Transform is { } window)
            window.SetSize(window.Width, window.Height - ButtonRoom);
        ShowGrade();
    }

    private void ShowGrade()
    {
        var star = Find("star");
        // Null for an item without an entry, such as a plain currency; the star is then hidden.
        var artifact = artifactModel.artifactDic.GetValueOrDefault(config.ID);
        EXTool.TrySetActive(star, artifact is not null);
        if (artifact is null)
            return;
        EXTool.ShowArtifactGrade(star?.GetComponent<Image>(), artifact);
        // The star may have a canvas of its own, whose order has to be set above the view's depth.
        if (star?.GetComponent<Canvas>() is { } canvas)
            canvas.SortingOrder = depth + 5;
    }

    private void ShowWays()
    {
        // This view goes first; config is a field of the object and can still be handed to the
        // next one.
        HotFixMode.UI.RemoveUI<ItemExplainView>(isDestroy: true);
        HotFixMode.UI.Open<CurrencyWayView>(config);
    }
}
