/*
 * Lists up to three places that lead to an item, in rows that the view already holds. The
 * constructor hides the rows, a subclass resolves its parameters to an item and a title, and the
 * shared Show then fits the window and reveals as many rows as there are ways. An item without
 * ways gets the "nowhere" widget instead.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The places where an item can be found, each with a way there. It stays open behind the place.</summary>
public abstract class WaysView : UIView
{
    private const int RowCount = 3;
    private const float RowHeight = 156;
    private const string WayAtlas = "GetWay";

    protected WaysView(SceneObject sceneObject) : base(sceneObject)
    {
        for (int i = 0; i < RowCount; i++)
            EXTool.TrySetActive(GetWay(i), false);
        OnClickBeside("blackmask");
    }

    protected static PlayerModel PlayerModel => HotFixMode.GameModel.GetModel<PlayerModel>();

    protected void Show(TypeObjectConfig item, string title)
    {
        EXTool.SetText(sceneObject, "title", title);
        var ways = PlayerModel.getWayDic.GetValueOrDefault(item.ID);
        // An item missing from the dictionary counts as zero ways; targets beyond the third are
        // dropped.
        int count = Math.Min(RowCount, ways?.targets.Count ?? 0);
        // The full height has room for three rows, and each missing one takes off 156. Two ways
        // shrink it by 156, one by 312, and none also by 312, because "nowhere" keeps the room of
        // one row.
        if (Find("Win")?.Transform is { } window)
            window.SetSize(window.Width, window.Height - (RowCount - Math.Max(1, count)) * RowHeight);
        Show("nowhere", count == 0);
        for (int i = 0; i < count; i++)
        {
            if (GetWay(i) is not { } row)
                continue;
            // The loop runs only when count is above zero, so ways can't be null here. The local
            // is declared inside the loop, so each click handler keeps its own target.
            int target = ways!.targets[i];
            row.SetActive(true);
            EXTool.SetText(row, "name", HotFixMode.Localization.Get(FormattableString.Invariant($"getway_des_{target}")));
            // The icon list may be shorter than the targets; a missing entry becomes an empty name
            // instead of an exception.
            if (EXTool.GetReferceKey<Image>(row, "icon") is { } icon)
                icon.Sprite = AtlasLoader.LoadSprite(WayAtlas, ways.icons.ElementAtOrDefault(i) ?? "");
            if (EXTool.GetReferceKey(row, "go") is { } go)
                UIEventListener.Get(go, "button.wav").onClick = _ => JumpFunction.ToTarget((JumpFunction.JumpTarget)target, 0).Forget();
        }
    }

    /// <summary>
    /// Rows are found by their index as a name, "0" to "2".
    /// </summary>
    private SceneObject? GetWay(int index) => Find(index.ToString(CultureInfo.InvariantCulture));
}

/// <summary>Where a currency is found. Parameter: its row.</summary>
[UIView("CurrencyShow")]
public sealed class CurrencyWayView(SceneObject sceneObject) : WaysView(sceneObject)
{
    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        var item = (TypeObjectConfig)parameters[0]!;
        Show(item, HotFixMode.Localization.Get(item.name));
    }
}

/// <summary>Where to find what the player lacks. Parameters: the item's id and the amount needed.</summary>
[UIView("GetWay")]
public sealed class GetWayView(SceneObject sceneObject) : WaysView(sceneObject)
{
    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        // For an unknown id the title stays untouched and all rows stay hidden.
        if (PlayerModel.GetTypeObjectConfigByID((int)parameters[0]!) is not { } item)
            return;
        // The amount must arrive boxed as a double; a boxed int would throw here.
        string need = EXTool.GetBigLongNumber((double)parameters[1]!);
        Show(item, EXTool.Format("GetWay_Desc7", HotFixMode.Localization.Get(item.name), need));
    }
}
