/*
 * Switches between the tabs of the devils' album, creating a HandbookDevilPage for a tab and
 * starting each entry at tab 0, which shows all kinds.
 */
namespace HotFix.Kestrav;

/// <summary>The album's devils: all of them, and each fighting kind with its milestones.</summary>
internal sealed class HandbookDevilView : SubUIView
{
    private readonly TabGroup tabs;

    public HandbookDevilView(SceneObject page)
    {
        sceneObject = page;
        var pages = Find("pages")!;
        // One number serves as the child's index under "pages" and as the kind, so the order of
        // those children must match.
        tabs = new TabGroup(this, HandbookView.GetTabs(Find("btns")!), type => new HandbookDevilPage(pages.GetChild(type), type), HandbookView.clickInterval);
        OnClick("previewBtn", static () => HotFixMode.UI.Open<PreviewView>());
    }

    public override void OnEnter(params object?[] param)
    {
        base.OnEnter(param);
        tabs.Select(0);
        foreach (string badge in (string[])[RedPointConst.HandbookDevilViewBtn1RedPoint, RedPointConst.HandbookDevilViewBtn2RedPoint, RedPointConst.HandbookDevilViewBtn3RedPoint, RedPointConst.HandbookDevilViewBtn4RedPoint])
            HotFixMode.UI.RedPoint.UpdateUIRedPoint(badge);
    }
}
