/*
 * Lets servers register with the login server, the database server and each other, report their
 * load, and be watched, stopped or told to seal an account. A registration names the server and,
 * except towards the database server, its ports; the answer may hand back a NewSvrName.
 * LogicUpdateInfoReq carries the load figures, and SimpleRoleInfo passes on short descriptions of
 * roles.
 */
namespace HotFix.Kestrav.PBMessage;

// What servers tell each other and their tools. The client only has to know the shapes.

public sealed class LogicRegToLoginReq
{
    /// <summary>
    /// Names three ports, WatchPort among them; SvrRegToSvrReq has no WatchPort and calls its
    /// address ServerIp.
    /// </summary>
    [Tag(1)] public int ServerID; [Tag(2)] public string ServerName = ""; [Tag(3)] public string SvrInnerIp = "";
    [Tag(4)] public int ServerPort; [Tag(5)] public int HttpPort; [Tag(6)] public int WatchPort;
}

public sealed class LogicRegToLoginAck
{
    [Tag(1)] public uint RetCode; [Tag(2)] public string NewSvrName = ""; [Tag(3)] public ulong SvrOpenTime;
}

public sealed class LogicRegToDbSvrReq
{
    /// <summary>
    /// ProcessID is a uint here and a ulong in WatchHeartBeatReq, so widen this one when comparing
    /// them.
    /// </summary>
    [Tag(1)] public int ServerID; [Tag(2)] public string ServerName = ""; [Tag(3)] public uint ProcessID;
}

public sealed class LogicRegToDbSvrAck { [Tag(1)] public uint RetCode; }

public sealed class SvrRegToSvrReq
{
    [Tag(1)] public int ServerID; [Tag(2)] public string ServerName = ""; [Tag(3)] public string ServerIp = "";
    [Tag(4)] public int ServerPort; [Tag(5)] public int HttpPort;
}

public sealed class SvrRegToSvrAck { [Tag(1)] public uint RetCode; [Tag(2)] public string NewSvrName = ""; }

public sealed class LogicUpdateInfoReq
{
    [Tag(1)] public int ServerID; [Tag(2)] public string ServerName = ""; [Tag(3)] public int MaxOnline;
    [Tag(4)] public int CurOnline; [Tag(5)] public int TotalNum; [Tag(6)] public int CacheNum; [Tag(7)] public int Status;
    [Tag(8)] public int DbErrCnt;
}

public sealed class LogicUpdateInfoAck { [Tag(1)] public uint RetCode; [Tag(2)] public ulong SvrOpenTime; }
public sealed class Msg_DbErrorCountNty { [Tag(1)] public uint ErrorCount; }
public sealed class WatchHeartBeatReq { [Tag(1)] public uint Data; [Tag(2)] public ulong ProcessID; }

public sealed class WatchHeartBeatAck
{
    /// <summary>
    /// Data and ProcessID are in the request too, but one tag later here because RetCode comes
    /// first.
    /// </summary>
    [Tag(1)] public uint RetCode; [Tag(2)] public uint Data; [Tag(3)] public ulong ProcessID;
}

public sealed class RemoveConnectNty { [Tag(1)] public uint RetCode; [Tag(2)] public ulong RoleID; }
public sealed class GmStopServerReq { [Tag(1)] public uint Data; }
public sealed class GmStopServerAck { [Tag(1)] public uint RetCode; }

public sealed class SealAccountReq
{
    [Tag(1)] public string AccountName = ""; [Tag(2)] public ulong AccountID; [Tag(3)] public int Channel;
    /// <summary>
    /// Seal is a flag, so the same class can ask for a seal or for its lifting.
    /// </summary>
    [Tag(4)] public int SealTime; [Tag(5)] public bool Seal;
}

public sealed class SealAccountAck
{
    [Tag(1)] public uint RetCode; [Tag(2)] public string AccountName = ""; [Tag(3)] public ulong AccountID;
    [Tag(4)] public int ServerID;
}

public sealed class SealAccountNtf { [Tag(1)] public ulong AccountID; }
public sealed class SetLastServerNty { [Tag(1)] public ulong AccountID; [Tag(2)] public int ServerID; }

public sealed class SimpleRoleInfo
{
    /// <summary>
    /// Has the fields of RoleNode with AccountID put in front, so each tag is one higher: RoleLevel
    /// is 3 here and 2 there. LastOffTime stands where RoleNode has LastTime.
    /// </summary>
    [Tag(1)] public ulong AccountID; [Tag(2)] public int ServerID; [Tag(3)] public int RoleLevel; [Tag(4)] public uint HeadId;
    [Tag(5)] public uint HeadFrame; [Tag(6)] public ulong LastOffTime; [Tag(7)] public string RoleName = "";
}

public sealed class Msg_SimpleRoleInfoAck { [Tag(1)] public List<SimpleRoleInfo> Lists = []; }
/// <summary>
/// Info is null until set, while Lists in the ack starts empty.
/// </summary>
public sealed class Msg_SimpleRoleInfoNty { [Tag(1)] public SimpleRoleInfo? Info; }
public sealed class CommonReq { [Tag(1)] public uint Param1; }
public sealed class CommonAck { [Tag(1)] public uint RetCode; }
public sealed class Msg_ResponseReq { [Tag(1)] public ulong RoleID; [Tag(2)] public int Response; }
public sealed class Msg_ResponseAck { [Tag(1)] public uint RetCode; [Tag(2)] public ulong RoleID; }
