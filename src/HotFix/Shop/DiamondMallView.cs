/*
 * Creates the sub-page for a tab index: 0 gives the contracts, 1 the props, and every other index
 * the magic page.
 */
namespace HotFix.Kestrav;

/// <summary>The mall's first tab: what diamonds buy.</summary>
public sealed class DiamondMallView() : MallTabView("funcBtn", "propsBtn", "magicBtn")
{
    internal const int Func = 0;
    internal const int Props = 1;
    internal const int Magic = 2;

    protected override SubUIView CreatePage(int index) => index switch
    {
        Func => new DiamondMallFuncView(),
        Props => new DiamondMallPropsView(),
        _ => new DiamondMallMagicView(),
    };
}
