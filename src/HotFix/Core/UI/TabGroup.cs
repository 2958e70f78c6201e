namespace HotFix.Kestrav;

/// <summary>
/// Tabs of which one is chosen. Each belongs to a page, which is made when its tab is first chosen and then kept; the others are
/// hidden. The tabs are made of the template "UI/Common/Tab", or of anything with a widget "on" that shows the choice, and perhaps one
/// "off" for the others.
/// </summary>
public sealed class TabGroup
{
    private readonly IReadOnlyList<SceneObject> tabs;
    private readonly Func<int, SubUIView?>? createPage;
    private readonly SubUIView?[] pages;
    private readonly ClickPause clickPause;

    /// <param name="owner">The view or panel that the tabs belong to: their open page is left and shown anew with it, and all pages end with it.</param>
    /// <param name="createPage">Makes the page of a tab, with its objects, but doesn't enter it; null for a tab without one. Left out when <see cref="Selecting"/> shows everything.</param>
    /// <param name="clickInterval">Seconds that must lie between two clicks; one that comes too early is ignored.</param>
    public TabGroup(UIPart owner, IReadOnlyList<SceneObject> tabs, Func<int, SubUIView?>? createPage = null, double clickInterval = 0)
    {
        // Tabs that have no pages can stand beside others.
        owner.Tabs = createPage is null ? owner.Tabs ?? this : this;
        this.tabs = tabs;
        this.createPage = createPage;
        clickPause = new ClickPause(clickInterval);
        pages = new SubUIView?[tabs.Count];
        for (int i = 0; i < tabs.Count; i++)
        {
            int index = i;
            UIEventListener.Get(tabs[i], "button.wav").onClick = _ => Click(index);
        }
    }

    /// <summary>The widget that shows the choice, and the one for the others, where a template calls them differently.</summary>
    public string On { get; init; } = "on";

    public string Off { get; init; } = "off";

    /// <summary>Called with the number of a tab that is being chosen.</summary>
    public Action<int>? Selecting { get; init; }

    /// <summary>What a click on a tab does, if it shall do more than choose it.</summary>
    public Action<int>? Clicked { get; init; }

    /// <summary>The chosen tab; -1 while there is none.</summary>
    public int Selected { get; private set; } = -1;

    /// <summary>The page of the chosen tab.</summary>
    public SubUIView? Page => pages.ElementAtOrDefault(Selected);

    public void Select(int index)
    {
        if (index == Selected || index < 0 || index >= tabs.Count)
            return;
        Page?.OnExit();
        Selected = index;
        Selecting?.Invoke(index);
        for (int i = 0; i < tabs.Count; i++)
        {
            EXTool.TrySetActive(EXTool.GetReferceKey(tabs[i], On), i == index);
            EXTool.TrySetActive(EXTool.GetReferceKey(tabs[i], Off), i != index);
        }
        if (Page is not null)
        {
            Page.OnRefresh();
            return;
        }
        pages[index] = createPage?.Invoke(index);
        Page?.OnEnter();
    }

    /// <summary>Destroys the pages.</summary>
    public void OnDestroy()
    {
        foreach (var page in pages)
            page?.OnDestroy();
    }

    private void Click(int index)
    {
        if (clickPause.IsOver())
            (Clicked ?? Select)(index);
    }
}
