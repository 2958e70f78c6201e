/*
 * Collects the positive attribute sums of each battle position once, in the constructor, and feeds
 * them to an expandable scroll list. The list calls ShowArtifactList back, which draws the head of
 * a group and, when an opened line comes along, fills its two texts from the same sums.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Lists what the worn artifacts add to each battle position; the first group counts for everybody.</summary>
[UIView("Artifact")]
public sealed class ArtifactOneKeyPreview : UIView
{
    private const int InLine = 2;

    /// <summary>The bonuses of each position with their attributes.</summary>
    private readonly List<(int Property, double Value)>[] dataDic;

    private readonly ExpandCircularScrollView scrollView;

    public ArtifactOneKeyPreview(SceneObject sceneObject) : base(sceneObject)
    {
        var sums = HotFixMode.GameModel.GetModel<ArtifactModel>().artifactAttrPosDic;
        // The place of a sum in its array is the attribute, so Index runs before the filter: 0, 5,
        // 0, 2 becomes (1, 5) and (3, 2). A position without sums gets an empty list.
        dataDic = [.. Enumerable.Range(0, ArtifactGroup.Count).Select(position => (sums.GetValueOrDefault(position) ?? []).Index().Where(static bonus => bonus.Item > 0).ToList())];
        scrollView = Find<ExpandCircularScrollView>("Scroll View");
        scrollView.Init(ShowArtifactList);
        // Halves are rounded up: three bonuses need (3 + 1) / 2 = 2 lines, none need 0.
        scrollView.ShowList(string.Join('|', dataDic.Select(static bonuses => (bonuses.Count + 1) / InLine)), Expansion: true);
        Show("nothing", dataDic.All(static bonuses => bonuses.Count == 0));
    }

    private void ShowArtifactList(SceneObject cell, SceneObject? expandCell, bool isExpand)
    {
        int position = int.Parse(cell.Name, CultureInfo.InvariantCulture);
        ArtifactGroup.Show(cell, position, isExpand, dataDic[position].Count == 0);
        OnClick(cell, () => scrollView.OnClickExpand(cell));
        if (expandCell is null)
            return;
        int first = ArtifactGroup.GetPlace(expandCell) * InLine;
        ShowAttrDesc(EXTool.GetReferceKey(expandCell, "attr1"), dataDic[position], first);
        ShowAttrDesc(EXTool.GetReferceKey(expandCell, "attr2"), dataDic[position], first + 1);
    }

    private static void ShowAttrDesc(SceneObject? text, List<(int Property, double Value)> bonuses, int index)
    {
        // With three bonuses, place 1 starts at index 2, and its second text, index 3, is hidden.
        EXTool.TrySetActive(text, index < bonuses.Count);
        if (index >= bonuses.Count || text?.GetComponent<Text>() is not { } words)
            return;
        var (property, value) = bonuses[index];
        string name = HotFixMode.Localization.Get(FormattableString.Invariant($"property_{property}"));
        words.Value = $"{name} <color=#38D272>{EXTool.GetTypeExplainValueStr(property, (float)value)}</color>";
    }
}
