/*
 * Brings the client up to date on its role during play, and reads or writes small numbered values
 * kept by the server. Level, clock and currencies arrive as notices that have no request beside
 * them. Msg_ClientDataReq names ids and gets back pairs of id and value, and Msg_ClientSetReq
 * writes one such pair. The stage ranking comes as one answer with the player's own places and a
 * list of StageRankInfo.
 */
namespace HotFix.Kestrav.PBMessage;

// What keeps the player's own numbers in step: currencies, level, clock, flags, stage ranking (210001 to 210016).

public sealed class Msg_RoleExpNtf { [Tag(1)] public uint level; [Tag(2)] public double exp; }
public sealed class Msg_ServerTimeNtf { [Tag(1)] public ulong servertime; }

// coinvalue is the new amount, not the difference.
public sealed class CoinChangeNty { [Tag(1)] public int cointype; [Tag(2)] public long coinvalue; [Tag(5)] public int type; }

/// <summary>
/// A double, unlike the long coinvalue of CoinChangeNty, so amounts above 2^53 are no longer exact
/// to the unit. RoleLoginAck holds gold and sumgold in the same type.
/// </summary>
public sealed class GoldNotify { [Tag(1)] public double gold; [Tag(2)] public double sumgold; [Tag(3)] public int type; }
public sealed class SoulNotify { [Tag(1)] public double soul; [Tag(2)] public double sumsoul; [Tag(3)] public int type; }
public sealed class Msg_ClientDataReq { [Tag(1)] public uint[] ids = []; }
public sealed class Msg_ClientDataAck { [Tag(1)] public List<ClientData> lists = []; }
public sealed class ClientData { [Tag(1)] public uint id; [Tag(2)] public uint value; }
public sealed class Msg_ClientSetReq { [Tag(1)] public uint id; [Tag(2)] public uint value; }
public sealed class Msg_ClientSetAck { [Tag(1)] public uint result; }
public sealed class Msg_LevelRewardAck { [Tag(1)] public uint result; }

// myrank and total are today's, myrank2 and total2 those of the period that pays; status 1: its reward is taken.
public sealed class Msg_StageRankAck
{
    /// <summary>
    /// With myrank 40 and total 200 the role is 40th of 200 today; the reward goes by myrank2 and
    /// total2, so the pairs must not be mixed.
    /// </summary>
    [Tag(1)] public uint myrank; [Tag(2)] public uint total; [Tag(3)] public ulong current;
    [Tag(4)] public List<StageRankInfo> lists = []; [Tag(5)] public uint myrank2; [Tag(6)] public uint total2;
    [Tag(7)] public uint status;
}

public sealed class StageRankInfo
{
    [Tag(1)] public uint rank; [Tag(2)] public string gang = ""; [Tag(3)] public string name = "";
    [Tag(4)] public ulong moststage; [Tag(5)] public double sumsoul; [Tag(6)] public uint level; [Tag(7)] public uint headid;
    [Tag(8)] public uint[] heroids = [];
}

public sealed class Msg_StageRankRewardAck { [Tag(1)] public uint result; [Tag(2)] public List<ItemData> items = []; }
public sealed class Msg_ModuleTimesNtf { [Tag(1)] public uint type; [Tag(2)] public uint addtimes; }

public sealed class Msg_BoxRandTimeNtf
{
    [Tag(1)] public uint itemid; [Tag(2)] public uint num; [Tag(3)] public List<ItemData> rewards = [];
}

/// <summary>
/// Reports a Step within a guide, where Msg_GuideFinishReq has only the id.
/// </summary>
public sealed class Msg_RoleGuideReq { [Tag(1)] public uint GuideID; [Tag(2)] public uint Step; }
public sealed class Msg_RoleGuideAck { [Tag(1)] public uint RetCode; }
public sealed class Msg_RoleHeadIdChgReq { [Tag(1)] public uint headid; }
public sealed class Msg_RoleHeadIdChgAck { [Tag(1)] public uint result; }
