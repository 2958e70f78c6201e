using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The album of everything that the player has ever owned: devils, and artifacts once they are open.</summary>
[UIView("Handbook")]
public sealed class HandbookView : UIView
{
    /// <summary>Seconds between two clicks on tabs that count.</summary>
    internal const double clickInterval = 0.5;

    private readonly HandbookModel handbookModel = HotFixMode.GameModel.GetModel<HandbookModel>();
    private readonly TabGroup tabs;

    public HandbookView(SceneObject sceneObject) : base(sceneObject) => tabs = new TabGroup(this, GetTabs(Find("top")!), CreatePage, clickInterval) { Selecting = ShowCount };

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("mask");
        Find("top")!.Find("1")!.SetActive(handbookModel.IsArtifactPartOpen);
        tabs.Select(0);
        HotFixMode.UI.RedPoint.UpdateUIRedPoint(RedPointConst.HandbookTop1RedPoint);
        HotFixMode.UI.RedPoint.UpdateUIRedPoint(RedPointConst.HandbookTop2RedPoint);
    }

    /// <summary>The tabs below an object, which are named by their numbers.</summary>
    internal static SceneObject[] GetTabs(SceneObject parent) =>
        [.. parent.Children.Where(static child => int.TryParse(child.Name, CultureInfo.InvariantCulture, out _))];

    private void ShowCount(int index)
    {
        int[] kinds = index == 0 ? [1, 2, 3, 4] : [HandbookModel.Artifacts];
        SetText("count", EXTool.Format(index == 0 ? "Handbook_11" : "Handbook_13", kinds.Sum(handbookModel.Count), kinds.Sum(handbookModel.CountAll)));
    }

    private SubUIView CreatePage(int index)
    {
        SubUIView page = index == 0 ? new HandbookDevilView(Find("HandbookDevilView")!) : new HandbookArtifactView(Find("HandbookArtifactView")!);
        subUiView.Add(page);
        return page;
    }
}
