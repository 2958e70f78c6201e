/*
 * Contains what passes between client and server about guilds: finding, founding and joining one,
 * its members and records, and the rights to examine, kick or promote. A typical path leads from a
 * GuildListData entry through Msg_GuildApplyReq with its guildid to Msg_GuildDataAck once the role
 * belongs to a guild. Members and applicants are then addressed by the roleid found in the lists.
 * Since some answer classes also serve as requests, a default result of 0 in an outgoing object
 * says nothing about success.
 */
namespace HotFix.Kestrav.PBMessage;

// Guilds (220000 to 220029). Where a request has no class, an empty answer object is sent.

public sealed class Msg_GuildListAck { [Tag(1)] public ulong exp; [Tag(2)] public List<GuildListData> lists = []; }

public sealed class GuildListData
{
    [Tag(1)] public int icon; [Tag(2)] public string name = ""; [Tag(3)] public string leadname = "";
    [Tag(4)] public uint leadlevel; [Tag(5)] public uint num; [Tag(6)] public uint autojoin; [Tag(7)] public uint apply;
    /// <summary>
    /// guildid is the value that the apply, member and record requests expect, so keep it with the
    /// row shown on screen.
    /// </summary>
    [Tag(8)] public ulong guildid; [Tag(9)] public ulong exp; [Tag(10)] public string intro = "";
}

public sealed class Msg_GuildSearchReq { [Tag(1)] public string name = ""; }
public sealed class Msg_GuildSearchAck { [Tag(1)] public uint result; [Tag(2)] public List<GuildListData> lists = []; }

public sealed class Msg_GuildCreateReq
{
    [Tag(1)] public string name = ""; [Tag(2)] public uint icon; [Tag(3)] public uint hide; [Tag(4)] public uint autojoin;
}

public sealed class Msg_GuildCreateAck { [Tag(1)] public int result; }

// flag 0: apply, 1: withdraw.
public sealed class Msg_GuildApplyReq { [Tag(1)] public ulong guildid; [Tag(2)] public uint flag; }

/// <summary>
/// joined is separate from flag, so an application can be told apart from one that led straight
/// into the guild.
/// </summary>
public sealed class Msg_GuildApplyAck { [Tag(1)] public uint result; [Tag(2)] public uint flag; [Tag(3)] public uint joined; }
public sealed class Msg_GuildMemberReq { [Tag(1)] public ulong guildid; }
public sealed class Msg_GuildMemberAck { [Tag(1)] public uint result; [Tag(2)] public List<GuildMemeberData> lists = []; }

public sealed class GuildMemeberData
{
    /// <summary>
    /// pos is a uint here, a ulong in Msg_GuildPosReq and an int in Msg_GuildDataAck, so comparing
    /// or passing it on needs care with casts.
    /// </summary>
    [Tag(1)] public uint pos; [Tag(2)] public uint level; [Tag(3)] public string name = ""; [Tag(4)] public ulong exp;
    [Tag(5)] public uint offline; [Tag(6)] public ulong roleid; [Tag(7)] public ulong boxexp; [Tag(8)] public ulong fightvalue;
    [Tag(9)] public uint headid; [Tag(10)] public uint sort;
}

public sealed class Msg_GuildRecordReq { [Tag(1)] public ulong guildid; }
public sealed class Msg_GuildRecordAck { [Tag(1)] public uint result; [Tag(2)] public List<GuildRecordData> lists = []; }

public sealed class GuildRecordData
{
    [Tag(1)] public string name = ""; [Tag(2)] public uint operate; [Tag(3)] public string targetname = "";
    [Tag(4)] public ulong timestamp;
}

public sealed class Msg_GuildRankAck
{
    [Tag(1)] public uint count; [Tag(2)] public List<GuildRankData> lists = []; [Tag(3)] public uint myrank;
}

public sealed class GuildRankData
{
    /// <summary>
    /// exp is a uint while GuildListData uses a ulong, so a larger value than 4294967295 does not
    /// fit. There is no guildid either, so a row cannot be used directly to apply.
    /// </summary>
    [Tag(1)] public uint rank; [Tag(2)] public int icon; [Tag(3)] public string name = ""; [Tag(4)] public string leadname = "";
    [Tag(5)] public uint leadlevel; [Tag(6)] public uint num; [Tag(7)] public uint exp;
}

// flag 0: accept, 1: refuse, 2: refuse everybody.
public sealed class Msg_GuildExamineReq { [Tag(1)] public ulong roleid; [Tag(2)] public uint flag; }

public sealed class Msg_GuildExamineAck
{
    /// <summary>
    /// roleid and flag come back with the answer, so the receiver can tell which applicant to drop
    /// and whether flag 2 cleared them all.
    /// </summary>
    [Tag(1)] public ulong result; [Tag(2)] public ulong roleid; [Tag(3)] public uint flag;
}

public sealed class Msg_GuildDataAck
{
    [Tag(1)] public int icon; [Tag(2)] public string name = ""; [Tag(3)] public string leadname = "";
    [Tag(4)] public uint leadlevel; [Tag(5)] public uint num; [Tag(6)] public uint hide; [Tag(7)] public uint autojoin;
    [Tag(8)] public ulong guildid; [Tag(9)] public ulong exp; [Tag(10)] public ulong boxexp; [Tag(11)] public string intro = "";
    [Tag(12)] public string notice = ""; [Tag(13)] public int sign; [Tag(14)] public int pos;
    /// <summary>
    /// lists holds the open applications and signexp is an int, while exp and boxexp are ulong, so
    /// adding it to them needs a cast.
    /// </summary>
    [Tag(15)] public List<GuildApplyList> lists = []; [Tag(16)] public int signexp;
}

/// <summary>
/// One application, despite the name; the list itself is the lists field of Msg_GuildDataAck.
/// </summary>
public sealed class GuildApplyList
{
    [Tag(1)] public ulong roleid; [Tag(2)] public uint level; [Tag(3)] public string name = ""; [Tag(4)] public ulong time;
}

public sealed class Msg_GuildSetReq
{
    /// <summary>
    /// Nothing marks which setting was changed, so an untouched field looks the same as one set to
    /// 0 or to empty text. Starting from the values in Msg_GuildDataAck keeps the others as they
    /// are.
    /// </summary>
    [Tag(1)] public uint hide; [Tag(2)] public uint autojoin; [Tag(3)] public string intro = "";
    [Tag(4)] public string notice = "";
}

public sealed class Msg_GuildSetAck { [Tag(1)] public uint result; }
/// <summary>
/// Quitting has no request class, so an empty object of this type is sent to ask and a filled one
/// comes back.
/// </summary>
public sealed class Msg_GuildQuitAck { [Tag(1)] public uint result; }
public sealed class Msg_GuildKickReq { [Tag(1)] public ulong roleid; }
public sealed class Msg_GuildKickAck { [Tag(1)] public uint result; }
public sealed class Msg_GuildPosReq { [Tag(1)] public ulong roleid; [Tag(2)] public ulong pos; }
public sealed class Msg_GuildPosAck { [Tag(1)] public uint result; }
public sealed class Msg_GuildSignAck { [Tag(1)] public uint result; }
