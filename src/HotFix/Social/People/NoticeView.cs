namespace HotFix.Kestrav;

/// <summary>The notice board before the game: a button for each notice, and the sheet of the one that was chosen.</summary>
[UIView("Notice")]
public sealed class NoticeView : UIView
{
    private readonly List<ChatModel.NoticeData> list = HotFixMode.GameModel.GetModel<ChatModel>().noticeDataList;
    private readonly SceneObject content;

    public NoticeView(SceneObject sceneObject) : base(sceneObject)
    {
        content = Find("Content")!;
        new TabGroup(this, [.. list.Index().Select(MakeTab)]) { On = "select", Off = "unselect", Selecting = ShowContent }.Select(0);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("mask");
    }

    private SceneObject MakeTab((int Index, ChatModel.NoticeData Notice) item)
    {
        var tab = EXTool.Clone(EXTool.GetReferceKey(Find("btns"), "btn")!, item.Index, show: false);
        foreach (string look in (string[])["select", "unselect"])
            EXTool.SetText(EXTool.GetReferceKey(tab, look)!, "text", item.Notice.tabTitle);
        return tab;
    }

    private void ShowContent(int index)
    {
        Write("title", list[index].contentTitle);
        Write("text", list[index].contentText);
        content.GetComponentInParent<ScrollView>()!.ContentPosition = default;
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
