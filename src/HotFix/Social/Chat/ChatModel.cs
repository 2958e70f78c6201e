using System.Globalization;

namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>What is said in the world, in the guild and by the game, who isn't to be heard, and what everybody may know of a role.</summary>
[GameModel]
public sealed partial class ChatModel : GameModel
{
    /// <summary>Milliseconds for which new lines wait to be kept together: each time takes the disk.</summary>
    private const int KeepingPause = 20_000;

    /// <summary>The player's own lines whose confirmations are on their way; nothing for what isn't to be listed.</summary>
    private readonly Queue<ChatMessageNty?> unconfirmed = [];

    private readonly Dictionary<string, string> unkept = [];
    private readonly BlackList deafTo = new();
    private readonly ChatHistory world;
    private readonly ChatHistory guild;
    private readonly ChatHistory system;
    private PlayerModel playerModel = null!;
    private GuildModel guildModel = null!;

    public ChatModel()
    {
        world = new ChatHistory(Keep);
        guild = new ChatHistory(Keep);
        system = new ChatHistory(Keep);
    }

    /// <summary>The player's own profile as others see it; null until the server has told it.</summary>
    public ChatViewRoleAck? selfRoleData;

    /// <summary>What the player has begun to write to the world and to the guild.</summary>
    public string[] Drafts { get; } = ["", ""];

    /// <summary>The player may be in another guild than before: the next news of it bring another guild's lines.</summary>
    public bool resetGuildKey { get; set; } = true;

    /// <summary>The names that aren't heard, in the order in which they were added.</summary>
    public IReadOnlyList<string> blackList => deafTo.Names;

    private static SettingsStore Settings => GameEngine.Current.Settings;

    private string RoleKey => string.Create(CultureInfo.InvariantCulture, $"{playerModel.serverRoleLoginAck!.serverid}{playerModel.serverRoleLoginAck.RoleID}");

    public override void OnInit()
    {
        base.OnInit();
        playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        guildModel = HotFixMode.GameModel.GetModel<GuildModel>();
        Destinations.Register<ChatView>(JumpFunction.JumpTarget.ChatView);
        Destinations.Register<GMCommandView>(JumpFunction.JumpTarget.GMView);
        HotFixMode.Event.AddListener<UINotifyEventArg>(HandleEventNotify);
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.AddListener(MessageID.MSG_CHAT_MESSAGE_ACK, data => RecvChatMessage(data.Read<ChatMessageAck>()));
        NetworkManager.Notice<ChatMessageNty>(MessageID.MSG_CHAT_MESSAGE_NTY, RecvChatMessageNotify);
        NetworkManager.Answer<ChatViewRoleAck>(MessageID.MSG_CHAT_VIEW_ROLE_ACK, RecvChatViewRole);
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        KeepNow();
        // Not at the logout: the window closes after it.
        Array.Fill(Drafts, "");
        world.Load(RoleKey + "WorldSave");
        system.Load(RoleKey + "SystemSave");
        system.Lines.InsertRange(0, noticeLines);
        deafTo.Load(RoleKey + "BalckListSave");
        AskForOwnProfile();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        KeepNow();
        unconfirmed.Clear();
        foreach (var channel in (ChatHistory[])[world, guild, system])
            channel.Clear();
        deafTo.Clear();
        selfRoleData = null;
        resetGuildKey = true;
    }

    /// <summary>What was said while the line broke is lost, and nobody confirms it any more. It can be said again, also when the window is closed.</summary>
    public override void OnReconnected(RoleLoginAck answer)
    {
        foreach (var line in unconfirmed.OfType<ChatMessageNty>())
        {
            ref string draft = ref Drafts[line.ChatChl == (int)EChatChannel.CHL_GUILD ? 1 : 0];
            if (draft.Length == 0)
                draft = line.Content;
        }
        unconfirmed.Clear();
        AskForOwnProfile();
        SendGameNoticePack();
    }

    public override void OnClose()
    {
        base.OnClose();
        KeepNow();
    }

    /// <summary>The lines of a channel; null for one that nobody can read.</summary>
    public ChatHistory? GetChannel(int channel) => (EChatChannel)channel switch
    {
        EChatChannel.CHL_WORLD => world,
        EChatChannel.CHL_GUILD => guild,
        EChatChannel.CHL_ROLLTIP => system,
        _ => null,
    };

    /// <summary>Says something. It is listed when the server has confirmed it.</summary>
    public void SendChatMessage(ChatMessageReq req)
    {
        unconfirmed.Enqueue(new ChatMessageNty
        {
            ChatChl = req.ChatChl, Content = req.Content, GuildID = req.GuildID, SrcID = req.SrcID, SrcName = req.SrcName, TargetID = req.TargetID,
            SrcLevel = playerModel.playerLevel, TimeStamp = (ulong)playerModel.ServerNowTime,
        });
        HotFixMode.Network.Send(MessageID.MSG_CHAT_MESSAGE_REQ, req);
    }

    /// <summary>Tells the server something that nobody shall read, such as a command of the test panel.</summary>
    public void SendUnlisted(ChatMessageReq req)
    {
        unconfirmed.Enqueue(null);
        HotFixMode.Network.Send(MessageID.MSG_CHAT_MESSAGE_REQ, req);
    }

    /// <summary>Asks who somebody is, by his number or, to be sure that he exists, by his name alone.</summary>
    public void SendChatViewRole(ChatViewRoleReq req) => HotFixMode.Network.Send(MessageID.MSG_CHAT_VIEW_ROLE_REQ, req);

    /// <summary>Stops hearing somebody, if there is room for him, and says so.</summary>
    public void HandleBlackList(string roleName)
    {
        string tip = blackList.Count >= BlackList.Most ? "Chat_Desc34" : blackList.Contains(roleName) ? "Chat_Desc16" : "Chat_Desc20";
        if (tip == "Chat_Desc20")
            deafTo.Add(roleName);
        EXTool.TextTips(tip);
    }

    /// <summary>Hears the one at that place of the list again.</summary>
    public void RemoveBlakcList(int index) => deafTo.RemoveAt(index);

    /// <summary>Asks what others may know of the player; it changes while he plays.</summary>
    public void AskForOwnProfile()
    {
        if (playerModel.serverRoleLoginAck is { } own)
            SendChatViewRole(new ChatViewRoleReq { TargetID = own.RoleID, TargetName = own.Name });
    }

    private void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (!resetGuildKey || playerModel.serverRoleLoginAck is null || arg is not UINotifyEventArg { notifyEvnet: UINotifyEvent.GuildData })
            return;
        resetGuildKey = false;
        KeepNow();
        guild.Load(RoleKey + guildModel.guildData.guildid.ToString(CultureInfo.InvariantCulture) + "GuildSave");
        SendViewEvent(UINotifyEvent.GuildChatChanged);
    }

    private void RecvChatMessage(ChatMessageAck answer)
    {
        unconfirmed.TryDequeue(out var line);
        if (answer.RetCode == 0 && line is not null)
        {
            GetChannel(line.ChatChl)?.Add(line);
            if (line.ChatChl == (int)EChatChannel.CHL_GUILD)
                GreetGuild();
        }
        ViewNews.ChatMessage.Raise(this, (answer, line));
    }

    /// <summary>The first word of a day to the guild brings what is new there.</summary>
    private void GreetGuild()
    {
        string today = guildModel.GetFirstTimeChat();
        if (Settings.GetString(guildModel.firstTimeChat) == today)
            return;
        guildModel.SendGuildData();
        Settings.SetString(guildModel.firstTimeChat, today);
    }

    private void RecvChatMessageNotify(ChatMessageNty notice)
    {
        if (blackList.Contains(notice.SrcName) || notice.SrcID == playerModel.roleId)
            return;
        if (notice.ChatChl == (int)EChatChannel.CHL_POP)
        {
            HotFixMode.UI.Tell(EXTool.AsTyped(notice.Content));
            return;
        }
        GetChannel(notice.ChatChl)?.Add(notice);
        ViewNews.ChatMessageNotify.Raise(this, notice);
    }

    private void RecvChatViewRole(ChatViewRoleAck answer)
    {
        if (answer.RoleID == 0)
        {
            HandleBlackList(answer.RoleName);
            SendViewEvent(UINotifyEvent.RegisterBlackListSuccess);
        }
        else if (answer.RoleID == playerModel.roleId)
            selfRoleData = answer;
        else
            ViewNews.ChatViewRoleInfo.Raise(this, answer);
    }

    private void Keep(string key, string value)
    {
        if (unkept.Count == 0)
            KeepLater().Forget();
        unkept[key] = value;
    }

    private async Task KeepLater()
    {
        await GameEngine.Current.Scheduler.Delay(KeepingPause);
        KeepNow();
    }

    private void KeepNow()
    {
        if (unkept.Count > 0)
            Settings.SetStrings(unkept);
        unkept.Clear();
    }
}
