/*
 * Shows one guild's head, texts and tabbed pages in one of two modes, which OnEnter chooses by
 * setting preview. The own guild is drawn from the model and again with each GuildData
 * notification, while a foreign one is drawn once from the list entry that was passed in. Tabs get
 * their pages from CreatePage, and edited texts go back to the server through Save. Being thrown
 * out or having quit closes the pop-ups and leads to the list of guilds.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The window of a guild. Without a parameter it shows the player's own; with a <see cref="GuildListData"/> it lets somebody who has
/// none look into another, to ask for a place there.
/// </summary>
[UIView("Guild")]
public sealed class GuildView : UIView, IUpdate
{
    /// <summary>
    /// These are positions in the array of tab buttons given to the TabGroup; position 2, the
    /// ranking, has no constant.
    /// </summary>
    private const int Info = 0;
    private const int Members = 1;
    private const int Content = 3;

    private const int Intro = 0;
    private const int Notice = 1;

    /// <summary>The colour of pages that only members see.</summary>
    private static readonly Color Closed = Color.Parse("#8E7BB8");

    private readonly GuildModel guildModel = HotFixMode.GameModel.GetModel<GuildModel>();
    private readonly TabGroup tabs;
    private readonly TabGroup texts;
    private readonly GuildTextBox intro;
    private readonly GuildTextBox notice;
    private readonly Every minute = new(60);
    private GuildListData? preview;
    /// <summary>
    /// Set with the first sign that the guild is gone, so that a kick followed by guild data
    /// without a guild doesn't bring the message twice.
    /// </summary>
    private bool isThrownOut;

    public GuildView(SceneObject sceneObject) : base(sceneObject)
    {
        tabs = new TabGroup(this, [Find("Infohbtn")!, Find("memberbtn")!, Find("rankingbtn")!, Find("contentbtn")!], CreatePage) { Clicked = OnClickGuildTab };
        // The request carries both texts, so each box sends its own new text along with the stored
        // version of the other.
        intro = new GuildTextBox(Find("intro")!, Find<Text>("explain"), text => Save(text, guildModel.guildData.notice));
        notice = new GuildTextBox(Find("notice")!, Find<Text>("explain"), text => Save(guildModel.guildData.intro, text));
        _ = new FoldOut(Find("changebtn")!, Find("changeText")!, Find("ChangeMask")!);
        OnClick("Exitbtn", static () => HotFixMode.UI.Open<GuildQuitView>());
        OnClick("Chatbtn", static () => HotFixMode.UI.Open<ChatView>(1));
        texts = new TabGroup(this, [Find("Title1")!, Find("Title2")!]) { Selecting = text => (intro.IsShown, notice.IsShown) = (text == Intro, text == Notice) };
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        preview = parameters is [GuildListData guild, ..] ? guild : null;
        guildModel.curGuildId = preview?.guildid ?? guildModel.guildData.guildid;
        texts.Select(preview is null ? Notice : Intro);
        // What the model already knows is drawn right below. Without a guild or a preview nothing
        // is drawn until the answer comes.
        guildModel.SendGuildData();
        if (preview is not null)
            ShowForeign(preview);
        else if (guildModel.HasGuild)
            ShowOwn();
    }

    public void OnUpdate()
    {
        // With another page in front, or none yet, the cast gives null and nothing happens.
        if (minute.HasPassed())
            (tabs.Page as GuildInfoView)?.ShowTimes();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // The order of the cases matters: guild data reach the second one without a preview only
        // if the player has no guild, as the first has taken the rest. The condition there applies
        // to both notifications.
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.GuildData when preview is null && guildModel.HasGuild:
                ShowOwn();
                break;
            // Who was away meanwhile hears of it only from the data.
            case UINotifyEvent.ByGuildKick or UINotifyEvent.GuildData when preview is null && !isThrownOut:
                isThrownOut = true;
                ClosePopups();
                HotFixMode.UI.Tell("Guild_Title_56", Leave);
                break;
            case UINotifyEvent.GuildQuit:
                ClosePopups();
                Leave();
                break;
        }
    }

    /// <summary>Shows a page, or says why it can't.</summary>
    public void OnClickGuildTab(int index)
    {
        // For the own guild, tabs 0 to 2 open and 3 gives a hint. In a preview, 0, 2 and 3 give
        // the other hint, and 1 does nothing because that page is already open.
        if (preview is null && index != Content)
            tabs.Select(index);
        else if (index != Members)
            EXTool.TextTips(preview is null ? "Guild_tips_11" : "Guild_tips_10");
    }

    private static void ClosePopups()
    {
        HotFixMode.UI.RemoveUI<GuildManageView>(isDestroy: true);
        HotFixMode.UI.RemoveUI<GuildPutInView>(isDestroy: true);
        HotFixMode.UI.RemoveUI<GuildBoxView>(isDestroy: true);
        HotFixMode.UI.RemoveUI<GuildQuitView>(isDestroy: true);
        HotFixMode.UI.TakeBack("Guild_Title_57");
    }

    private void Leave()
    {
        OnClickClose(sceneObject);
        HotFixMode.UI.Open<GuildListView>();
    }

    private SubUIView? CreatePage(int index)
    {
        // Any index but 0 and 1 gives the ranking. Content doesn't get here by a click, since
        // OnClickGuildTab turns it away; a page for it would need its own case.
        SubUIView page = index switch
        {
            Info => new GuildInfoView(Find("InfoView")!),
            Members => new GuildMemberView(Find("MemberView")!, preview),
            _ => new GuildRankingView(Find("RankingView")!),
        };
        subUiView.Add(page);
        return page;
    }

    private void ShowOwn()
    {
        var guild = guildModel.guildData;
        intro.Allow(guildModel.IsManager);
        notice.Allow(guildModel.IsManager);
        Show("Title1", guildModel.IsManager);
        // Title1 is hidden from ordinary members, so somebody who loses his position while reading
        // the introduction is moved to the notice. A manager keeps the text he has chosen.
        if (!guildModel.IsManager)
            texts.Select(Notice);
        ShowHead(guild.icon, guild.name, guild.leadname, guild.leadlevel, guild.num, guild.exp);
        // A field that is being written in ignores this, so news arriving meanwhile don't
        // overwrite a manager's draft.
        intro.Write(guild.intro);
        notice.Write(guild.notice);
        Show("redInfo", !guildModel.HasSignedIn || guild.lists.Count > 0);
        // Whoever has just come into the guild hears of it only now.
        if (tabs.Selected < 0)
            tabs.Select(Info);
    }

    private void ShowForeign(GuildListData guild)
    {
        Show("Exitbtn", false);
        Show("Chatbtn", false);
        Show("Title2", false);
        intro.Allow(false);
        foreach (string closed in (string[])["Infohbtn", "rankingbtn"])
            EXTool.GetReferceKey<Text>(Find(closed), "text")!.Color = Closed;
        ShowHead(guild.icon, guild.name, guild.leadname, guild.leadlevel, guild.num, guild.exp);
        intro.Write(guild.intro);
        tabs.Select(Members);
    }

    private void ShowHead(int icon, string name, string leader, uint leaderLevel, uint members, ulong experience)
    {
        // With thresholds 0, 100 and 300, for example, 150 experience gives Lv.2, "50/200" and a
        // bar of 0.25. From 300 on it stays at Lv.3, "200/200" and a full bar.
        var progress = guildModel.ExpCompute(experience);
        EXTool.SetGuildIconTexture(Find<Image>("logo"), icon);
        SetText("Guildname", name);
        SetText("chairman", FormattableString.Invariant($"<color=#F2CA5F>{EXTool.AsTyped(leader)}</color>[Lv.{leaderLevel}]"));
        SetText("member", guildModel.DescribeSize(members, experience));
        SetText("Level", FormattableString.Invariant($"Lv.{guildModel.GetGuildLevel(experience)}"));
        SetText("Value", progress.ToString());
        Find<UISlicedFilledImage>("Bar").fillAmount = progress.Share;
    }

    private void Save(string introduction, string notice)
    {
        var guild = guildModel.guildData;
        // Ending an edit without a change sends nothing. The position is checked again because it
        // may have been lost during the writing, and the door's two switches are passed on as they
        // were, since the same request sets them.
        if (guildModel.IsManager && (introduction, notice) != (guild.intro, guild.notice))
            guildModel.SendGuildSet(guild.hide, guild.autojoin, introduction, notice);
    }
}
