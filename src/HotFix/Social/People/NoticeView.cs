using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The notice board before the game: a button for each notice, and the sheet of the one that was chosen.</summary>
[UIView("Notice")]
public sealed class NoticeView : UIView
{
    private readonly List<ChatModel.NoticeData> list = HotFixMode.GameModel.GetModel<ChatModel>().noticeDataList;
    private readonly SceneObject btns;
    private readonly SceneObject content;
    private int curIndex = -1;

    public NoticeView(SceneObject sceneObject) : base(sceneObject)
    {
        btns = Find("btns")!;
        content = Find("Content")!;
        ShowBtns();
        Choose(0);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("mask");
    }

    private void ShowBtns()
    {
        var template = EXTool.GetReferceKey(btns, "btn")!;
        foreach (var (index, notice) in list.Index())
        {
            var button = EXTool.Clone(template, index, show: false);
            foreach (string look in (string[])["select", "unselect"])
                EXTool.SetText(EXTool.GetReferceKey(button, look)!, "text", notice.tabTitle);
            Mark(button, isChosen: false);
            OnClick(button, () => Choose(index));
        }
    }

    private void Choose(int index)
    {
        if (index == curIndex || index >= list.Count)
            return;
        foreach (var button in btns.Children)
            Mark(button, button.Name == index.ToString(CultureInfo.InvariantCulture));
        curIndex = index;
        Write("title", list[index].contentTitle);
        Write("text", list[index].contentText);
        content.GetComponentInParent<ScrollView>()!.ContentPosition = default;
    }

    private static void Mark(SceneObject button, bool isChosen)
    {
        EXTool.TrySetActive(EXTool.GetReferceKey(button, "select"), isChosen);
        EXTool.TrySetActive(EXTool.GetReferceKey(button, "unselect"), !isChosen);
    }

    /// <summary>Gives a part of the sheet the height that its words take; one without words makes room for the other.</summary>
    private void Write(string key, string? words)
    {
        var text = EXTool.GetReferceKey<Text>(content, key)!;
        text.Value = words ?? "";
        text.Owner.SetActive(!string.IsNullOrEmpty(words));
        text.Transform.SetSize(text.Transform.Width, text.PreferredHeight);
    }
}
