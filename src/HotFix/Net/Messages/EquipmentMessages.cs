/*
 * Holds the artifact requests and their answers, in pairs that are matched by the artifact's guid.
 * The answers report an outcome and at most a level or rewards, not the full artifact, so the
 * receiver has to update its own copy. The type of result varies between uint and ulong, so shared
 * handling needs a cast.
 */
namespace HotFix.Kestrav.PBMessage;

// Artifacts: strengthen, resolve, repair, wear, wash, lock (212000 to 212015).

public sealed class Msg_EquipStrengthReq { [Tag(1)] public ulong guid; }

public sealed class Msg_EquipStrengthAck
{
    /// <summary>
    /// success and broken are separate from result, so a request can be accepted and the attempt
    /// still fail, with or without breakage.
    /// </summary>
    [Tag(1)] public uint result; [Tag(2)] public ulong guid; [Tag(3)] public uint success; [Tag(4)] public uint broken;
    [Tag(5)] public uint strengthlv;
}

public sealed class Msg_EquipResolveReq { [Tag(1)] public ulong[] guids = []; }

public sealed class Msg_EquipResolveAck
{
    [Tag(1)] public uint result; [Tag(2)] public List<Msg_Reward> rewards = []; [Tag(3)] public uint resolve12;
    [Tag(4)] public ulong[] guids = [];
}

public sealed class Msg_Reward { [Tag(1)] public int objectid; [Tag(2)] public int objectnum; }

// type 1: paid in diamonds, 2: in artifact anima.
public sealed class Msg_EquipRecoverReq { [Tag(1)] public ulong guid; [Tag(2)] public uint type; }

public sealed class Msg_EquipRecoverAck { [Tag(1)] public uint result; [Tag(2)] public ulong guid; }
public sealed class Msg_EquipUseReq { [Tag(1)] public ulong guid; }
public sealed class Msg_EquipUseAck { [Tag(1)] public ulong result; [Tag(2)] public ulong guid; }
public sealed class Msg_EquipUnUseReq { [Tag(1)] public ulong guid; }
public sealed class Msg_EquipUnUseAck { [Tag(1)] public ulong result; [Tag(2)] public ulong guid; }

// indexs count from 1; type 1: paid in diamonds, 2: in magina.
public sealed class Msg_EquipWashReq
{
    /// <summary>
    /// Subtract 1 before using a value as an array position: indexs of 1 and 3 mean positions 0 and
    /// 2.
    /// </summary>
    [Tag(1)] public ulong guid; [Tag(2)] public uint[] indexs = []; [Tag(3)] public uint type;
}

/// <summary>
/// guid is Tag 1 and result Tag 2, the reverse of the other answers with both. No washed values are
/// included.
/// </summary>
public sealed class Msg_EquipWashAck { [Tag(1)] public ulong guid; [Tag(2)] public ulong result; }
public sealed class Msg_EquipPosBuyReq { [Tag(1)] public uint data; }
public sealed class Msg_EquipPosBuyAck { [Tag(1)] public uint result; }
public sealed class Msg_EquipLockReq { [Tag(1)] public ulong guid; [Tag(2)] public uint flag; }
public sealed class Msg_EquipLockAck { [Tag(1)] public ulong guid; [Tag(2)] public uint flag; }
