namespace HotFix.Kestrav;

/// <summary>The page of a tab of the mall. It has pages of its own, which come and go with it: one for each button, in "subWin".</summary>
public abstract class MallTabView(params string[] buttons) : SubUIView, IUpdate
{
    private TabGroup pages = null!;

    /// <summary>The page that is open; -1 before the first.</summary>
    protected int Selected => pages.Selected;

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        pages = new TabGroup(this, [.. buttons.Select(button => Find(button)!)], MakePage) { Clicked = OnJump };
        // A jump may open another page than the one that the template shows.
        foreach (var page in Find("subWin")!.Children)
            page.SetActive(false);
    }

    /// <summary>Turns to a page, by a click or a jump. One that isn't there leaves the open one, or opens the first.</summary>
    public virtual void OnJump(int subTab)
    {
        pages.Select(subTab);
        if (Selected < 0)
            pages.Select(0);
    }

    public void OnUpdate() => (pages.Page as IUpdate)?.OnUpdate();

    protected abstract SubUIView CreatePage(int index);

    private SubUIView MakePage(int index)
    {
        var page = CreatePage(index);
        page.sceneObject = EXTool.GetReferceKey(Find("subWin"), FormattableString.Invariant($"{index}"))!;
        return page;
    }
}
