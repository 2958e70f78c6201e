/*
 * Lists the members of the player's own guild or of one that he is only looking at, and in the
 * second case lets him apply or take the application back. A null preview means his own guild. Ask
 * requests the members of the guild in curGuildId, and GuildMemberList brings the rows. PutInbtn
 * and Cancelbtn take turns through ShowApplication: an application shows Cancelbtn at once, but
 * after a withdrawal PutInbtn returns only when CountDown has ended.
 */
using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>Who is in a guild. A touch shows who somebody is; leaders manage the others here, and in another guild the player asks for a place.</summary>
internal sealed class GuildMemberView : GuildPage
{
    private const int SecondsToApplyAgain = 5;

    private static readonly Color Own = Color.Parse("#FFAE00");

    private readonly ChatModel chatModel = HotFixMode.GameModel.GetModel<ChatModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly GuildListData? preview;
    private readonly UICircularScrollView scrollView;
    private readonly SceneObject cancelbtn;
    private bool isCounting;

    /// <summary>The members as the list shows them; others may be asked for while the page is hidden.</summary>
    private List<GuildMemeberData> members = [];

    /// <param name="preview">The guild, when it isn't the player's.</param>
    public GuildMemberView(SceneObject page, GuildListData? preview) : base(page, RedPointConst.MemberSign)
    {
        this.preview = preview;
        scrollView = Find<UICircularScrollView>("Scroll View");
        scrollView.Init(FillRow);
        cancelbtn = Find("Cancelbtn")!;
        OnClick("PutInbtn", OnClickApply);
        OnClick(cancelbtn, OnClickWithdraw);
        Show("SignInbtn", preview is null);
        if (preview is null)
            return;
        EXTool.SetText(Find("PutInbtn"), "text", HotFixMode.Localization.Get(preview.autojoin == 1 ? "Guild_Join" : "Guild_Button_25"));
        // The entry from the guild list tells whether an application is already waiting, so the
        // page opens with the right one of the two buttons.
        ShowApplication(preview.apply == 1);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        base.HandleEventNotify(sender, arg);
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            case UINotifyEvent.GuildMemberList:
                members = guildModel.members;
                scrollView.ShowList(members.Count, Expansion: true);
                break;
            // Flag 0 reports an application, and other flags fall through to the next case as a
            // withdrawal. A player who was taken in at once doesn't come here, because the model
            // then sends AutoJoinGuild instead of GuildApply.
            case UINotifyEvent.GuildApply when guildModel.applyAck.flag == 0:
                ShowApplication(true);
                break;
            case UINotifyEvent.GuildApply:
                CountDown().Forget();
                break;
            // This is the reply to the click on a row, which asked for the role through ChatModel.
            case UINotifyEvent.ChatViewRoleInfo when ViewNews.ChatViewRoleInfo.TryRead(arg, out var role):
                HotFixMode.UI.Open<RoleInfoView>(role);
                break;
        }
    }

    protected override void Ask() => guildModel.SendMemberList(guildModel.curGuildId);

    protected override void ShowGuild()
    {
        base.ShowGuild();
        // The player may have got another position.
        scrollView.UpdateList();
    }

    private void ShowApplication(bool isOpen)
    {
        Show("PutInbtn", !isOpen);
        cancelbtn.SetActive(isOpen);
    }

    /// <summary>
    /// Works only with a preview, from which it takes the guild. The question depends on whether
    /// the guild takes people in at once, and GuildListView takes back both questions by these same
    /// keys.
    /// </summary>
    private void OnClickApply() =>
        HotFixMode.UI.Ask(preview!.autojoin == 1 ? "Guild_Title_55" : "Guild_Title_50", () => guildModel.SendGuildAppLy(preview.guildid, 0));

    private void OnClickWithdraw()
    {
        // Cancelbtn stays visible during the countdown, so clicks must be ignored here or the
        // withdrawal would be sent again.
        if (!isCounting)
            guildModel.SendGuildAppLy(preview!.guildid, 1);
    }

    /// <summary>The application was taken back. After a while the player may think about it again.</summary>
    private async Task CountDown()
    {
        isCounting = true;
        EXTool.TrySetActive(EXTool.GetReferceKey(cancelbtn, "ash"), true);
        for (int left = SecondsToApplyAgain; left > 0; left--)
        {
            EXTool.SetText(cancelbtn, "Text", left.ToString(CultureInfo.InvariantCulture) + "s");
            // When Wait answers false, the countdown ends without touching the buttons any more.
            if (!await Wait(1000))
                return;
        }
        isCounting = false;
        // Cancelbtn gets its usual look back before it is hidden, so it is ready when the next
        // application shows it.
        EXTool.TrySetActive(EXTool.GetReferceKey(cancelbtn, "ash"), false);
        EXTool.SetText(cancelbtn, "Text", HotFixMode.Localization.Get("Guild_TakeBack"));
        ShowApplication(false);
    }

    private void FillRow(SceneObject row, int index)
    {
        var member = members[index];
        bool isSelf = member.roleid == playerModel.roleId;
        // Rows may be filled more than once, so the picture and the colour of the name are set in
        // both cases and not only for the player himself.
        row.GetComponent<Image>()!.Sprite = AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, isSelf ? "row_self" : "row");
        PlayerWidgets.ShowHead(EXTool.GetReferceKey<Image>(row, "frame"), member.headid);
        EXTool.SetText(row, "level", FormattableString.Invariant($"Lv{member.level}"));
        EXTool.SetText(row, "post", NamePosition(member.pos));
        EXTool.SetText(row, "name", member.name);
        EXTool.GetReferceKey<Text>(row, "name")!.Color = isSelf ? Own : Color.White;
        EXTool.SetText(row, "Exp", member.exp.ToString(CultureInfo.InvariantCulture));
        // An offline of 0 gets a text of its own; any other value is described as a length of
        // time, like the age of a record.
        EXTool.SetText(row, "State", member.offline == 0 ? HotFixMode.Localization.Get("Guild_Title_46") : GuildAges.Describe(member.offline));
        // The player's own row gets a handler too, which does nothing.
        OnClick(row, () =>
        {
            if (!isSelf)
                chatModel.SendChatViewRole(new ChatViewRoleReq { TargetID = member.roleid, TargetName = member.name });
        });
        var manage = EXTool.GetReferceKey(row, "setbtn");
        // CanManage is asked at each filling, so the UpdateList in ShowGuild is enough to show or
        // hide these buttons after the player's position has changed.
        EXTool.TrySetActive(manage, guildModel.CanManage(member));
        OnClick(manage, () => HotFixMode.UI.Open<GuildManageView>(member));
    }

    /// <summary>
    /// Numbers above EGP_ELITE give an empty text, and whatever is left below it counts as an
    /// ordinary member. A new position with a higher number would stay without a name until this
    /// bound is raised.
    /// </summary>
    private static string NamePosition(uint position) => position > (uint)EGuildPos.EGP_ELITE ? "" : HotFixMode.Localization.Get((EGuildPos)position switch
    {
        EGuildPos.EGP_LEADER => "Guild_Title_42",
        EGuildPos.EGP_VICELEADER => "Guild_Title_43",
        EGuildPos.EGP_ELITE => "Guild_Title_44",
        _ => "Guild_Title_45",
    });
}
