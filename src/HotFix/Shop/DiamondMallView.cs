namespace HotFix.Kestrav;

/// <summary>The mall's first tab: what diamonds buy, on three pages.</summary>
public sealed class DiamondMallView : SubUIView, IMallPage
{
    internal const int Func = 0;
    internal const int Props = 1;
    internal const int Magic = 2;

    private TabGroup tabs = null!;

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        tabs = new TabGroup([Find("funcBtn")!, Find("propsBtn")!, Find("magicBtn")!], CreatePage);
    }

    public override void OnRefresh(params object?[] param)
    {
        base.OnRefresh(param);
        tabs.Page?.OnRefresh();
    }

    public override void OnExit()
    {
        tabs.Page?.OnExit();
        base.OnExit();
    }

    public override void OnDestroy()
    {
        tabs.OnDestroy();
        base.OnDestroy();
    }

    public void OnJump(int subTab) => tabs.Select(subTab);

    private SubUIView CreatePage(int index)
    {
        SubUIView page = index switch
        {
            Func => new DiamondMallFuncView(),
            Props => new DiamondMallPropsView(),
            _ => new DiamondMallMagicView(),
        };
        page.sceneObject = EXTool.GetReferceKey(Find("subWin"), FormattableString.Invariant($"{index}"))!;
        return page;
    }
}
