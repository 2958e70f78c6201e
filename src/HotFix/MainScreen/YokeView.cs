/*
 * Lists the bonus groups of YokeModel, one row for each group. The constructor sorts the group ids
 * once and hands their count to the scroll view, which calls ShowScrollViewItem to fill a row by
 * its index. Each row takes its heading from the group's first member and gets one item for each
 * member.
 */
namespace HotFix.Kestrav;

/// <summary>All bonuses for company, those in effect first.</summary>
[UIView("Main")]
public sealed class YokeView : UIView
{
    private readonly YokeModel yokeModel = HotFixMode.GameModel.GetModel<YokeModel>();
    private readonly List<int> groupIDList = [];

    public YokeView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClickBeside("mask");
        var scrollView = Find<UICircularScrollView>("Scroll View");
        FindGroups();
        // The ids must be found before ShowList, because the row callback looks them up by index.
        scrollView.Init(ShowScrollViewItem);
        scrollView.ShowList(groupIDList.Count);
    }

    private void FindGroups()
    {
        // False sorts before true, hence the negation: of groups 1, 2 and 3 with only 3 in effect,
        // the order is 3, 1, 2.
        var active = yokeModel.yokeList.Where(static yoke => yoke.isActiva).Select(static yoke => yoke.group_id).ToHashSet();
        groupIDList.AddRange(yokeModel.yokeIdDic.Keys.OrderBy(group => !active.Contains(group)).ThenBy(static group => group));
    }

    private void ShowScrollViewItem(SceneObject row, int index)
    {
        List<YokeData> members = [.. yokeModel.yokeIdDic[groupIDList[index]].Select(yokeModel.GetYokeBuff).OfType<YokeData>()];
        bool isActive = members.Exists(static yoke => yoke.isActiva);
        EXTool.TrySetActive(EXTool.GetReferceKey(row, "black"), !isActive);
        EXTool.SetText(row, "buffName", members[0].name);
        EXTool.SetText(row, "buffActivaDesc", members[0].group_description);
        if (EXTool.GetReferceKey<Image>(row, "buffLogo") is { } logo)
            logo.Sprite = AtlasLoader.LoadSprite(AtlasLoader.Common2Atlas, members[0].config.icon);

        var template = EXTool.GetReferceKey(row, "buffActivaItem")!;
        var layout = EXTool.GetReferceKey(row, "buffActivaLayout")!;
        // Clears what an earlier filling of this row left behind and keeps the first child. The
        // loop ends only because DestroyNow lowers ChildCount at once.
        while (layout.ChildCount > 1)
            layout.GetChild(1).DestroyNow();
        // Descriptions turn grey only beside a member in effect; in a group with none, they stay
        // normal while the numbers use the grey form.
        foreach (var yoke in members)
            ShowMember(EXTool.Clone(template, yoke.ID, show: false), yoke, isGrey: isActive && !yoke.isActiva, isCounted: yoke.isActiva);
    }

    private static void ShowMember(SceneObject item, YokeData yoke, bool isGrey, bool isCounted)
    {
        string total = FormattableString.Invariant($"{yoke.configurationTotal}");
        Write(item, "activaNum", "num", total, isCounted);
        Write(item, "activaNumGray", "num", total, !isCounted);
        Write(item, "buffDesc", "", yoke.GetBuffDesc(), !isGrey);
        Write(item, "buffDescGray", "", yoke.GetBuffDesc(), isGrey);
    }

    /// <summary>
    /// A child key of zero length means the text sits on the widget itself. Hidden widgets are
    /// written too.
    /// </summary>
    private static void Write(SceneObject item, string key, string child, string text, bool isShown)
    {
        var widget = EXTool.GetReferceKey(item, key);
        EXTool.TrySetActive(widget, isShown);
        if ((child.Length == 0 ? widget : EXTool.GetReferceKey(widget, child))?.GetComponent<Text>() is { } written)
            written.Value = text;
    }
}
