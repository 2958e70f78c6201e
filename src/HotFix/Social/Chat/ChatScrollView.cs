/*
 * Draws a ChatHistory as a column of text widgets in a scroll view. Rebuild makes all of them
 * anew, while ShowCell follows a single new line. Both then call Arrange and ResetToBottom in this
 * order, since the bottom is reckoned from the content height that Arrange sets. A clicked line is
 * marked and handed to the owner, who calls ClickReduction to remove the mark.
 */
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>The lines of one channel, the newest at the bottom. Each is a copy of the widget "chat".</summary>
public sealed class ChatScrollView
{
    private const float spaceing = 20;
    private const float moveTime = 0.5f;

    private readonly ScrollView scrollView;
    private readonly SceneObject chatCloneItem;
    private readonly ChatHistory history;
    private readonly Action<ChatMessageNty> clickDel;
    private readonly ulong roleId = HotFixMode.GameModel.GetModel<PlayerModel>().roleId;
    /// <summary>
    /// In the order of the history, oldest first, so that index 0 is the one ShowCell takes away.
    /// </summary>
    private readonly List<(SceneObject Widget, ChatMessageNty Line)> lines = [];
    private ChatMessageNty? clicked;

    /// <param name="clicked">Hears whose line was clicked; own ones and the game's don't count.</param>
    public ChatScrollView(SceneObject scrollView, ChatHistory history, Action<ChatMessageNty> clicked)
    {
        this.scrollView = scrollView.GetComponent<ScrollView>()!;
        this.history = history;
        clickDel = clicked;
        // The widget serves as the template: it stays hidden itself, and Add switches each copy
        // on.
        chatCloneItem = EXTool.GetReferceKey(scrollView, "chat")!;
        chatCloneItem.SetActive(false);
        Rebuild();
    }

    private Transform Content => scrollView.Content.Transform;

    /// <summary>
    /// The scroll position at which the last line is in sight: content of 900 in a viewport of 600
    /// gives 300, and content of 400 gives 0.
    /// </summary>
    private float Bottom => MathF.Max(0, Content.Height - scrollView.Viewport.Height);

    /// <summary>Shows the channel as it is now.</summary>
    public void Rebuild()
    {
        foreach (var (widget, _) in lines)
            widget.DestroyNow();
        lines.Clear();
        foreach (var line in history.Lines)
            Add(line);
        Arrange();
        ResetToBottom(withAni: false);
    }

    /// <summary>Shows the line that has just come into the channel, and takes away the one that it pushed out.</summary>
    public void ShowCell()
    {
        if (history.IsFull && lines.Count > 0)
        {
            lines[0].Widget.DestroyNow();
            lines.RemoveAt(0);
        }
        // The model adds a line to the history before it raises the news, so the last entry is the
        // new one. Call this once for each line added.
        Add(history.Lines[^1]);
        Arrange();
        ResetToBottom(withAni: true);
    }

    public void ResetToBottom(bool withAni)
    {
        if (scrollView.ContentPosition.Y >= Bottom)
            return;
        if (withAni)
            Content.MoveAnchoredY(Bottom, moveTime);
        else
            scrollView.ContentPosition = scrollView.ContentPosition with { Y = Bottom };
    }

    /// <summary>The player has decided about whom he clicked.</summary>
    public void ClickReduction()
    {
        var last = clicked;
        // Cleared before Write, which marks whichever line equals clicked. With nothing clicked,
        // Write gets null and finds no widget.
        clicked = null;
        Write(last);
    }

    private void Add(ChatMessageNty line)
    {
        var widget = chatCloneItem.Clone(scrollView.Content);
        widget.SetActive(true);
        // Write looks the widget up in this list, so the pair has to be in it first.
        lines.Add((widget, line));
        Write(line);
        if ((EChatChannel)line.ChatChl is EChatChannel.CHL_WORLD or EChatChannel.CHL_GUILD && line.SrcID != roleId)
            UIEventListener.Get(widget, "button.wav").onClick = _ => Click(line);
    }

    private void Click(ChatMessageNty line)
    {
        // Takes the mark off the line clicked before, so that no more than one is marked.
        ClickReduction();
        clicked = line;
        Write(line);
        clickDel(line);
    }

    private void Write(ChatMessageNty? line)
    {
        // Find gives an empty pair when the line is no longer shown, for instance because it was
        // pushed out while the dialog was open.
        if (lines.Find(shown => shown.Line == line).Widget is not { } widget)
            return;
        var text = widget.GetComponent<Text>()!;
        text.Value = ChatLine.Write(line!, roleId, isChosen: line == clicked);
        // Arrange stacks by these heights, so it has to run after the text is written.
        widget.Transform.SetSize(widget.Transform.Width, text.PreferredHeight);
    }

    private void Arrange()
    {
        // Heights of 40 and 60 put the widgets at 0 and -60 and make the content 120 high: the gap
        // after the last one is taken off again. An empty list would give -20, hence the Max.
        float height = 0;
        foreach (var (widget, _) in lines)
        {
            widget.Transform.LocalPosition = new Vector3(0, -height, 0);
            height += widget.Transform.Height + spaceing;
        }
        Content.SetSize(Content.Width, MathF.Max(0, height - spaceing));
    }
}
