/*
 * Lists drawing chances under numbered tabs. OnEnter clones a tab for each way and selects the
 * first; OnClickLoad moves the selection mark and has GetProbability replace the lines. The number
 * of the way travels in the name of the tab, and selectImg and proObjs remember what the next
 * selection must undo.
 */
using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>Shows the chances of everything that is drawn by lot: one tab for each way of drawing.</summary>
[UIView("Setting")]
public sealed class ProbabilityView : UIView
{
    private readonly ProbabilityModel probabilityModel = HotFixMode.GameModel.GetModel<ProbabilityModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly List<SceneObject> proObjs = [];
    private SceneObject? selectImg;

    public ProbabilityView(SceneObject sceneObject) : base(sceneObject) => OnClickBeside("exitBtn");

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        EXTool.TrySetActive(Find("ProbabilityText"), false);
        EXTool.TrySetActive(Find("btn"), false);
        if (Find("btn") is not { } pattern || probabilityModel.dic.Count == 0)
            return;
        // The last row sets the upper bound, so the highest way must stand last in the table. With
        // ways 1, 2 and 4 there are four tabs, and the third keeps the text of its template.
        for (int way = 1; way <= probabilityModel.dic[^1].way; way++)
        {
            var tab = EXTool.Clone(pattern, way, show: false);
            if (probabilityModel.GetProbabilityConfigs(way) is [var first, ..])
                EXTool.SetText(tab, "Text", HotFixMode.Localization.Get(first.describe));
            EXTool.TrySetActive(EXTool.GetReferceKey(tab, "selectImage"), false);
            UIEventListener.Get(tab, "button.wav").onClick = OnClickLoad;
            if (way == 1)
                OnClickLoad(tab);
        }
    }

    private void OnClickLoad(SceneObject tab)
    {
        var mark = EXTool.GetReferceKey(tab, "selectImage");
        // A click on the selected tab ends here and doesn't rebuild the list.
        if (mark is null || mark == selectImg)
            return;
        EXTool.TrySetActive(selectImg, false);
        mark.SetActive(true);
        selectImg = mark;
        // The name of the tab must be a plain number, or this throws.
        GetProbability(int.Parse(tab.Name, CultureInfo.InvariantCulture));
    }

    private void GetProbability(int way)
    {
        foreach (var line in proObjs)
            line.DestroyNow();
        proObjs.Clear();
        if (Find("ProbabilityText") is not { } pattern)
            return;
        foreach (var row in probabilityModel.GetProbabilityConfigs(way))
        {
            var line = EXTool.Clone(pattern, way, show: false);
            string name = HotFixMode.Localization.Get(playerModel.GetTypeObjectConfigByID(row.hero)?.name ?? "");
            // The table holds hundredths of a percent as text: "1250" becomes 12.5%, "5" becomes
            // 0.05%. At most three decimals are shown.
            float percent = float.Parse(row.probability, CultureInfo.InvariantCulture) / 100;
            EXTool.SetText(line, "name", $"<color=#{row.color}>{name}</color>");
            EXTool.SetText(line, "percent", FormattableString.Invariant($"<color=#{row.color}>{percent:0.###}%</color>"));
            proObjs.Add(line);
        }
    }
}
