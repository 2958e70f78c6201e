/*
 * Moves mail, chat lines, tutorial progress and the rating reward between client and server. Mails
 * are fetched as a list with Msg_MailDataReq and then kept current by MailChangeNty, while
 * receiving and deleting name one mail by its Guid. A chat line goes out as ChatMessageReq and
 * reaches its readers as ChatMessageNty; the ack brings only a RetCode.
 */
namespace HotFix.Kestrav.PBMessage;

// Mail (208000), chat (213000), tutorial guides (217000) and the thanks for a rating (222000).

public sealed class MailChangeNty { [Tag(1)] public List<MailItem> ChangeLists = []; [Tag(2)] public ulong[] RemoveLists = []; }

// Title and Content are the arguments of localized texts, separated by "|"; Time: seconds until it expires.
public sealed class MailItem
{
    /// <summary>
    /// MailType takes its values from EMailType and Status from EMailStatus, where 0 is a new mail
    /// and 1 a received one.
    /// </summary>
    [Tag(1)] public ulong Guid; [Tag(2)] public int MailType; [Tag(3)] public int Status; [Tag(4)] public string Title = "";
    [Tag(5)] public string Content = ""; [Tag(6)] public string Sender = ""; [Tag(7)] public ulong Time;
    [Tag(8)] public List<ItemData> Items = [];
}

public sealed class Msg_MailDataReq { [Tag(1)] public ulong RoleID; }
public sealed class Msg_MailDataAck { [Tag(1)] public uint RetCode; [Tag(2)] public List<MailItem> MailLists = []; }
public sealed class Msg_MailReceiveReq { [Tag(1)] public ulong Guid; }
public sealed class Msg_MailReceiveAck { [Tag(1)] public uint RetCode; [Tag(2)] public List<ItemData> Items = []; }
public sealed class Msg_MailDeleteReq { [Tag(1)] public ulong Guid; }
public sealed class Msg_MailDeleteAck { [Tag(1)] public uint RetCode; }

public sealed class ChatMessageReq
{
    /// <summary>
    /// ChatChl is an EChatChannel number, for example 2 for CHL_PRIVATE or 3 for CHL_GUILD.
    /// TargetID and GuildID exist whatever the channel and are 0 when unset.
    /// </summary>
    [Tag(1)] public string SrcName = ""; [Tag(2)] public ulong SrcID; [Tag(3)] public ulong TargetID;
    [Tag(4)] public int ChatChl; [Tag(5)] public ulong GuildID; [Tag(6)] public string Content = "";
}

public sealed class ChatMessageAck { [Tag(1)] public uint RetCode; }

public sealed class ChatMessageNty
{
    /// <summary>
    /// SrcLevel has tag 3, where ChatMessageReq has TargetID, so the tags of the two classes must
    /// not be taken for one layout.
    /// </summary>
    [Tag(1)] public string SrcName = ""; [Tag(2)] public ulong SrcID; [Tag(3)] public int SrcLevel;
    [Tag(4)] public ulong TargetID; [Tag(5)] public int ChatChl; [Tag(6)] public ulong GuildID; [Tag(7)] public ulong TimeStamp;
    [Tag(8)] public string Content = "";
}

// TargetID 0: look for the name.
public sealed class ChatViewRoleReq { [Tag(1)] public ulong TargetID; [Tag(2)] public string TargetName = ""; }

public sealed class ChatViewRoleAck
{
    [Tag(1)] public uint RetCode; [Tag(2)] public ulong RoleID; [Tag(3)] public string RoleName = ""; [Tag(4)] public int Level;
    [Tag(5)] public ulong FightValue; [Tag(6)] public int MostStage; [Tag(7)] public int StageRank;
    [Tag(8)] public int ReliveTimes; [Tag(9)] public double SumSoul; [Tag(10)] public double MaxAttack;
    [Tag(11)] public int JJCRank; [Tag(12)] public int HeadID;
}

/// <summary>
/// Lists many guides at once, while Msg_GuideFinishReq reports a single id, so several finished
/// guides need several requests.
/// </summary>
public sealed class Msg_GuideListAck { [Tag(1)] public uint[] ids = []; }
public sealed class Msg_GuideFinishReq { [Tag(1)] public uint id; }
public sealed class Msg_GuideFinishAck { [Tag(1)] public uint result; }
public sealed class Msg_AppCommentDataReq { [Tag(1)] public ulong RoleID; }
public sealed class Msg_AppCommentDataAck { [Tag(1)] public uint RetCode; [Tag(2)] public int Received; }
public sealed class Msg_AppCommentAwardReq { [Tag(1)] public ulong RoleID; [Tag(2)] public int CommentType; }
public sealed class Msg_AppCommentAwardAck { [Tag(1)] public uint RetCode; [Tag(2)] public List<ItemData> items = []; }
