/*
 * Describes the talk with the login server as plain data, one class for each request or answer.
 * The client tells its version, registers or logs in to get an AccountID, asks with it for the
 * servers and picks one through SelectServerReq. The answer brings that server's address and port
 * and a LoginCode, a value that RoleListReq and RoleLoginReq have a field for as well. The classes
 * hold only data, so the order is up to whoever sends them.
 */
namespace HotFix.Kestrav.PBMessage;

// The login server: version, account, server list and choice (100001 to 100012).

public sealed class CheckVersionReq { [Tag(1)] public string ClientVerion = ""; [Tag(2)] public int Channel; }
public sealed class CheckVersionAck { [Tag(1)] public uint RetCode; [Tag(2)] public string ClientVerion = ""; }

public sealed class AccountLog
{
    [Tag(1)] public int Channel; [Tag(2)] public string Version = ""; [Tag(3)] public ulong AccountID;
    [Tag(4)] public string Uuid = ""; [Tag(5)] public string Idfa = ""; [Tag(6)] public string Imodel = "";
    [Tag(7)] public string Imei = ""; [Tag(8)] public int IpAddr;
}

public sealed class AccountRegReq
{
    [Tag(1)] public string AccountName = ""; [Tag(2)] public string Password = ""; [Tag(3)] public int Channel;
    /// <summary>
    /// Null unless the sender fills it, so a reader has to test it first.
    /// </summary>
    [Tag(4)] public AccountLog? RegLog;
}

public sealed class AccountRegAck { [Tag(1)] public uint RetCode; [Tag(2)] public ulong AccountID; }

public sealed class AccountLoginReq
{
    [Tag(1)] public string AccountName = ""; [Tag(2)] public string Password = ""; [Tag(3)] public int Channel;
    [Tag(4)] public bool FromChannel; [Tag(5)] public bool Review; [Tag(6)] public AccountLog? LoginLog;
}

public sealed class AccountLoginAck
{
    [Tag(1)] public uint RetCode; [Tag(2)] public ulong AccountID; [Tag(3)] public int LastSvrID;
    [Tag(4)] public string LastSvrName = ""; [Tag(5)] public bool Review; [Tag(6)] public int Channel;
}

public sealed class ClientServerListReq
{
    [Tag(1)] public ulong AccountID; [Tag(2)] public int Channel; [Tag(3)] public string Version = "";
    [Tag(4)] public bool Review;
}

public sealed class ClientServerListAck
{
    /// <summary>
    /// RoleLists joins SvrNodes by SvrID: a RoleNode with SvrID 3 belongs to the ClientServerNode
    /// with SvrID 3. Both start as empty lists, so they can be walked without a null test even when
    /// nothing was added.
    /// </summary>
    [Tag(1)] public uint RetCode; [Tag(2)] public List<ClientServerNode> SvrNodes = [];
    [Tag(3)] public List<RoleNode> RoleLists = [];
}

public sealed class ClientServerNode
{
    [Tag(1)] public int SvrID; [Tag(2)] public string SvrName = ""; [Tag(3)] public int SvrFlag; [Tag(4)] public int CornerMark;
    [Tag(5)] public long SvrOpenTime; [Tag(6)] public int SvrStatus;
}

public sealed class RoleNode
{
    [Tag(1)] public int SvrID; [Tag(2)] public int RoleLevel; [Tag(3)] public uint HeadId; [Tag(4)] public uint HeadFrame;
    [Tag(5)] public ulong LastTime; [Tag(6)] public string RoleName = "";
}

public sealed class SelectServerReq
{
    [Tag(1)] public ulong AccountID; [Tag(2)] public int ServerID; [Tag(3)] public int CustomParam;
    [Tag(4)] public bool CheckRole;
}

public sealed class SelectServerAck
{
    [Tag(1)] public uint RetCode; [Tag(2)] public ulong AccountID; [Tag(3)] public int ServerID;
    [Tag(4)] public string ServerAddr = ""; [Tag(5)] public int ServerPort; [Tag(6)] public int LoginCode;
    [Tag(7)] public int CustomParam;
}
