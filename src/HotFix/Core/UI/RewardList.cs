using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// Shows rewards one after another, each as a copy of the cell "Item" of a view's "Scroll View". A new opening ends the one that
/// still runs. A touched reward explains itself.
/// </summary>
internal sealed class RewardList
{
    /// <summary>The half line tells that there is more below.</summary>
    private const float MostLines = 3.5f;

    /// <summary>Longer amounts are written short, to stay inside their cell.</summary>
    private const double LongestAmount = 99_999_999;

    private readonly SceneObject template;
    private readonly Transform list;
    private readonly Transform? window;
    private readonly Vector2 place;
    private readonly Vector2 size;
    private readonly float frameHeight;
    private readonly TimeSpan waitSpan;
    private int opening;

    public RewardList(SceneObject view)
    {
        var scroll = EXTool.GetReferceKey(view, "Scroll View") ?? throw new VarnokException($"{view.Name} has no \"Scroll View\"");
        template = EXTool.GetReferceKey(scroll, "Item") ?? throw new VarnokException($"{view.Name} has no \"Item\"");
        list = scroll.Transform;
        (place, size) = (list.AnchoredPosition, list.SizeDelta);
        window = EXTool.GetReferceKey(view, "Win")?.Transform;
        frameHeight = (window?.Height ?? 0) - list.Height;
        template.SetActive(false);
        waitSpan = TimeSpan.FromSeconds(GameEngine.Current.Clock.DeltaTime * 2);
    }

    /// <summary>What holds the cells, in a grid.</summary>
    public SceneObject Content => template.Parent!;

    /// <summary>Fills more of a cell than all rewards have in common.</summary>
    public Action<SceneObject, ObjectItem>? Decorate { get; init; }

    /// <param name="above">The room that something else takes above them.</param>
    public async Task Show(IReadOnlyList<ObjectItem> items, float above = 0)
    {
        int own = ++opening;
        if (Content.GetComponent<GridGroup>() is { } grid)
            grid.Expected = items.Count;
        FitWindow(items.Count, above);
        for (int i = 0; i < items.Count; i++)
        {
            var cell = EXTool.Clone(template, i, show: false);
            Fill(cell, items[i]);
            await GameEngine.Current.Scheduler.Delay((int)waitSpan.TotalMilliseconds);
            if (own != opening || !template.Exists())
                return;
        }
    }

    /// <summary>Removes the rewards and stops the ones still to come.</summary>
    public void Clear()
    {
        opening++;
        if (!template.Exists())
            return;
        while (Content.ChildCount > 1)
            Content.GetChild(1).DestroyNow();
    }

    /// <summary>Makes the window as high as its rewards need; more than a few lines scroll.</summary>
    private void FitWindow(int count, float above)
    {
        if (window is null || Content.GetComponent<GridGroup>() is not { Columns: > 0 } grid)
            return;
        float lines = Math.Clamp((count + grid.Columns - 1) / grid.Columns, above > 0 ? 0 : 1, MostLines);
        window.SetSize(window.Width, frameHeight + above + lines * (grid.CellSize.Y + grid.CellSpacing.Y));
        list.SizeDelta = size - new Vector2(0, above);
        list.AnchoredPosition = place - new Vector2(0, above / 2);
    }

    private void Fill(SceneObject cell, ObjectItem entry)
    {
        var player = HotFixMode.GameModel.GetModel<PlayerModel>();
        if (player.GetTypeObjectConfigByID(entry.objectId) is not { } item)
            return;
        EXTool.SetText(cell, "name", EXTool.GetObjectName(item));
        EXTool.ShowIcon(EXTool.GetReferceKey<Image>(cell, "Icon"), EXTool.GetReferceKey(cell, "Skeleton"), item);
        EXTool.SetText(cell, "Number", entry.count > LongestAmount ? EXTool.GetBigLongNumber(entry.count) : entry.count.ToString(CultureInfo.InvariantCulture));
        EXTool.TrySetActive(EXTool.GetReferceKey(cell, "Number"), entry.count != 1);
        EXTool.SetQualityBG(entry.objectId, EXTool.GetReferceKey<Image>(cell, "Frame"));
        if (!player.isEgg)
            UIEventListener.Get(cell, "button.wav").onClick = _ => EXTool.PushItemExplainView(entry.objectId, false);
        Decorate?.Invoke(cell, entry);
    }
}
