/*
 * Runs the chat window with its tabs for the world, the guild and the system, each with a
 * ChatScrollView made when the tab is first opened. Send empties the field and keeps the words in
 * the tab's Speech until the server answers: a success lists them, an error puts them back. The
 * model changes its histories before it raises news, and HandleEventNotify then brings the scroll
 * views up to date. A click on a line opens a dialog whose choices act on that line.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The chat: what is said in the world, in the guild and by the game. A click on somebody's words offers what can be done with him.</summary>
[UIView("Chat")]
public sealed class ChatView : UIView
{
    private const float sendCd = 3;

    /// <summary>
    /// The index is the tab's number. The centers, the tab buttons, the model's Drafts and the
    /// fixed indices 1 and 2 in HandleEventNotify rely on this order.
    /// </summary>
    private static readonly EChatChannel[] Channels = [EChatChannel.CHL_WORLD, EChatChannel.CHL_GUILD, EChatChannel.CHL_ROLLTIP];

    private readonly ChatModel chatModel = HotFixMode.GameModel.GetModel<ChatModel>();
    private readonly GuildModel guildModel = HotFixMode.GameModel.GetModel<GuildModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly SceneObject[] centers;
    /// <summary>
    /// Null until the tab is first opened. News for such a tab can be passed over, because the new
    /// view reads the whole history.
    /// </summary>
    private readonly ChatScrollView?[] chatScrollViews = new ChatScrollView?[Channels.Length];
    /// <summary>
    /// One for each tab with an input field, world and guild; the system tab has none.
    /// </summary>
    private readonly Speech[] speeches = [new(), new()];
    private readonly TabGroup tabs;
    private readonly SceneObject clickDialog;
    private ChatMessageNty? clicked;

    public ChatView(SceneObject sceneObject) : base(sceneObject)
    {
        centers = [Find("World")!, Find("Guild")!, Find("System")!];
        tabs = new TabGroup(this, [Find("worldbtn")!, Find("guildbtn")!, Find("systembtn")!], static _ => null) { Selecting = ShowChannel };
        for (int i = 0; i < speeches.Length; i++)
        {
            // The handlers below need a copy of their own: they would all share i, which is 2
            // after the loop.
            int tab = i;
            OnClick(EXTool.GetReferceKey(centers[i], "sendbtn"), () => Send(tab));
            OnClick(EXTool.GetReferceKey(centers[i], "blacklistbtn"), static () => HotFixMode.UI.Open<BlackListView>());
            var input = InputOf(i);
            input.Submitted += _ =>
            {
                Send(tab);
                // The next words follow without a click.
                input.Activate();
            };
        }
        clickDialog = Find("clickdialog")!;
        clickDialog.SetActive(false);
        // A click on the background closes the dialog and only takes the mark away.
        Choose("bgblack", static _ => { });
        Choose("0", line => chatModel.HandleBlackList(line.SrcName));
        Choose("1", static _ => EXTool.TextTips("Chat_Desc21"));
        // The name stays lit until the answer comes.
        OnClick(EXTool.GetReferceKey(clickDialog, "2"), () =>
        {
            // Choose isn't used here because it would remove the mark at once. The
            // ChatViewRoleInfo branch of HandleEventNotify removes it when the answer comes.
            clickDialog.SetActive(false);
            chatModel.SendChatViewRole(new ChatViewRoleReq { TargetID = clicked!.SrcID, TargetName = clicked.SrcName });
        });
    }

    /// <param name="parameters">The number of the tab that shall be open; the world's without it.</param>
    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        OnClickBeside("mask");
        // The drafts live in the model and so outlast the window; OnExit writes them back.
        for (int i = 0; i < speeches.Length; i++)
            InputOf(i).Value = chatModel.Drafts[i];
        OnClickTopButton(parameters is [int tab, ..] ? tab : 0);
    }

    public override void OnExit()
    {
        base.OnExit();
        for (int i = 0; i < speeches.Length; i++)
            chatModel.Drafts[i] = InputOf(i).Value;
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (ViewNews.ChatMessage.TryRead(arg, out var said))
        {
            // The line is null for what was sent with SendUnlisted. The tab is then -1: an error
            // is still told, but nothing is listed or given back.
            int tab = said.Line is { } own ? Array.IndexOf(Channels, (EChatChannel)own.ChatChl) : -1;
            if (said.Answer.RetCode != 0)
            {
                EXTool.ErrorCodeTips(said.Answer.RetCode);
                if (tab >= 0)
                    GiveBack(tab);
            }
            else if (said.Line is { } line)
            {
                (speeches[tab].Last, speeches[tab].Sent) = (line.Content, "");
                ShowCell(line);
            }
        }
        else if (ViewNews.ChatMessageNotify.TryRead(arg, out var heard))
            ShowCell(heard);
        else if (ViewNews.ChatViewRoleInfo.TryRead(arg, out var role))
        {
            HotFixMode.UI.Open<RoleInfoView>(role);
            chatScrollViews[tabs.Selected]?.ClickReduction();
        }
        else if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.ConnectRoleSuccess })
        {
            // Words that were on their way when the line broke get no answer any more. Where
            // nothing was on its way, Sent is empty and the field stays as it is.
            for (int i = 0; i < speeches.Length; i++)
                GiveBack(i);
        }
        else if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.GuildChatChanged })
            chatScrollViews[1]?.Rebuild();
        else if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.GameNoticeReturn })
            chatScrollViews[2]?.Rebuild();
    }

    public void OnClickTopButton(int index) => tabs.Select(index);

    private InputField InputOf(int tab) => EXTool.GetReferceKey<InputField>(centers[tab], "InputField")!;

    private void ShowChannel(int tab)
    {
        for (int i = 0; i < centers.Length; i++)
            centers[i].SetActive(i == tab);
        // A new ChatScrollView goes to the bottom by itself, while a known one keeps its widgets
        // and is only scrolled there.
        if (chatScrollViews[tab] is { } known)
            known.ResetToBottom(withAni: false);
        else
            chatScrollViews[tab] = new ChatScrollView(EXTool.GetReferceKey(centers[tab], "Scroll View")!, chatModel.GetChannel((int)Channels[tab])!, ShowClickDialog);
    }

    private void ShowCell(ChatMessageNty line)
    {
        // A channel without a tab gives -1 and is ignored.
        int tab = Array.IndexOf(Channels, (EChatChannel)line.ChatChl);
        if (tab >= 0)
            chatScrollViews[tab]?.ShowCell();
    }

    private void ShowClickDialog(ChatMessageNty line)
    {
        clicked = line;
        clickDialog.SetActive(true);
    }

    /// <summary>
    /// Binds a dialog button to an action on the clicked line. The dialog is opened only by
    /// ShowClickDialog, which sets clicked first, so it isn't null here.
    /// </summary>
    private void Choose(string key, Action<ChatMessageNty> act) => OnClick(EXTool.GetReferceKey(clickDialog, key), () =>
    {
        clickDialog.SetActive(false);
        act(clicked!);
        chatScrollViews[tabs.Selected]?.ClickReduction();
    });

    private void Send(int tab)
    {
        var input = InputOf(tab);
        string text = input.Value.Trim();
        var speech = speeches[tab];
        float now = (float)GameEngine.Current.Clock.Time;
        // The first check that fails picks the tip, and the words stay in the field. The remaining
        // pause is rounded up: with RestsUntil at 103 and the clock at 100.4, the tip says 3, and
        // it never says 0 while the pause lasts.
        if (Channels[tab] == EChatChannel.CHL_GUILD && !guildModel.HasGuild)
            EXTool.TextTips("Chat_Desc35");
        else if (text.Length == 0)
            EXTool.TextTips("Chat_Desc9");
        else if (now < speech.RestsUntil)
            EXTool.TextTips(EXTool.Format("Chat_Desc11", (int)MathF.Ceiling(speech.RestsUntil - now)));
        else if (text == speech.Last)
            EXTool.TextTips("Chat_Desc10");
        else
        {
            (speech.RestsUntil, speech.Sent) = (now + sendCd, text);
            // Emptied only now that Sent holds the words, and GiveBack returns them only to an
            // empty field.
            input.Value = "";
            chatModel.SendChatMessage(new ChatMessageReq
            {
                ChatChl = (int)Channels[tab], Content = text, GuildID = guildModel.guildData.guildid, SrcID = playerModel.roleId, SrcName = playerModel.roleName,
            });
        }
    }

    /// <summary>Words that nobody has heard stand in the field again, unless the player has begun others.</summary>
    private void GiveBack(int tab)
    {
        if (InputOf(tab).Value.Length == 0)
            InputOf(tab).Value = speeches[tab].Sent;
        // Cleared even if the field was taken, so that the same words can't come back a second
        // time.
        speeches[tab].Sent = "";
    }

    /// <summary>What was last heard from the player in a tab, and until when his voice rests. What got lost can be said again.</summary>
    private sealed class Speech
    {
        /// <summary>
        /// Set only when the server has confirmed the words. Send refuses the same text twice
        /// running, but words that failed may be repeated.
        /// </summary>
        public string Last { get; set; } = "";

        /// <summary>What is on its way.</summary>
        public string Sent { get; set; } = "";

        /// <summary>
        /// A point on the engine's clock, not a duration. GiveBack leaves it alone, so the pause
        /// also holds after an error.
        /// </summary>
        public float RestsUntil { get; set; }
    }
}
