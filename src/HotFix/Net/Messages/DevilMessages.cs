/*
 * Holds the messages for summoning, merging, placing, levelling and giving up devils, for the
 * collection and for timed functions. Most actions name their devils by guid, a ulong, while
 * heroid is a separate uint, so the two must not be swapped. Many answers repeat the guid of the
 * request, which lets the receiver find the devil without remembering what it asked. Lists and
 * arrays start empty, so a loop over one that was not filled simply does nothing.
 */
namespace HotFix.Kestrav.PBMessage;

// Devils and merging (201000 to 201045), contracts and timed functions (204000 to 204006).

public sealed class Msg_HeroCallReq { [Tag(1)] public uint data; }

// call: summons left; lastrecovertime counts milliseconds; gmid: the new devil.
public sealed class Msg_HeroCallAck
{
    /// <summary>
    /// heroid and gmid differ in kind: two devils can share a heroid, while gmid is the identity
    /// that later requests pass as guid.
    /// </summary>
    [Tag(1)] public uint result; [Tag(2)] public uint heroid; [Tag(3)] public uint times; [Tag(4)] public uint call;
    [Tag(5)] public ulong lastrecovertime; [Tag(6)] public ulong gmid;
}

public sealed class Msg_HeroComReq { [Tag(1)] public ulong guid1; [Tag(2)] public ulong guid2; [Tag(3)] public uint type; }

// guid3: the merged devil, which takes the place of guid1 and guid2.
public sealed class Msg_HeroComAck
{
    [Tag(1)] public uint result; [Tag(2)] public uint heroid; [Tag(3)] public bool first; [Tag(4)] public bool first2;
    /// <summary>
    /// guid1 and guid2 come back with the answer, so a receiver can remove both devils and add
    /// guid3 with heroid in one step.
    /// </summary>
    [Tag(5)] public uint ads; [Tag(6)] public uint rewardid; [Tag(7)] public uint rewardnum; [Tag(8)] public ulong guid1;
    [Tag(9)] public ulong guid2; [Tag(10)] public ulong guid3; [Tag(11)] public uint total;
}

public sealed class Msg_HeroPosReq { [Tag(1)] public ulong guid; [Tag(2)] public uint pos; }
public sealed class Msg_HeroPosAck { [Tag(1)] public uint result; }
public sealed class Msg_HeroPlaceUnlockReq { [Tag(1)] public uint place; }
public sealed class Msg_HeroPlaceUnlockAck { [Tag(1)] public uint result; [Tag(2)] public uint place; }
public sealed class Msg_HeroMaxSizeReq { [Tag(1)] public uint data; }
/// <summary>
/// Has no result field, so the receiver only learns the size and times that now apply, not whether
/// a request was refused.
/// </summary>
public sealed class Msg_HeroMaxSizeAck { [Tag(1)] public uint size; [Tag(2)] public uint times; }
public sealed class Msg_HeroPlaceReq { [Tag(1)] public int data; }
public sealed class Msg_HeroPlaceAck { [Tag(1)] public int[] places = []; }
public sealed class Msg_HeroOffTimesNtf { [Tag(1)] public ulong times; }

// lastrecovertime counts milliseconds.
public sealed class Msg_HeroCallTimeAck { [Tag(1)] public uint time; [Tag(2)] public ulong lastrecovertime; }

/// <summary>
/// Starts as an empty list, so an answer without devils is read as none instead of failing on null.
/// </summary>
public sealed class Msg_HeroListAck { [Tag(1)] public List<HeroItem> lists = []; }
public sealed class Msg_HeroRebirthReq { [Tag(1)] public uint bdouble; }
public sealed class Msg_HeroRebirthAck { [Tag(1)] public uint result; }
public sealed class Msg_HeroAdsDataAck { [Tag(1)] public uint id; [Tag(2)] public uint times; }
public sealed class Msg_HeroAdsGetAck { [Tag(1)] public uint result; [Tag(2)] public List<ItemData> rewards = []; }

// type 1: gold levels, 2: soul levels; level: how many to add. The answer names the level reached.
public sealed class Msg_HeroLevelReq { [Tag(1)] public ulong guid; [Tag(2)] public ulong type; [Tag(3)] public ulong level; }

public sealed class Msg_HeroLevelAck
{
    [Tag(1)] public uint result; [Tag(2)] public ulong guid; [Tag(3)] public ulong type; [Tag(4)] public ulong level;
}

/// <summary>
/// costguids is not repeated in Msg_HeroAwakeAck, so the sender must keep the array if it has to
/// act on those devils once the answer arrives. The same holds for the skill level and fuse
/// requests.
/// </summary>
public sealed class Msg_HeroAwakeReq { [Tag(1)] public ulong guid; [Tag(2)] public ulong[] costguids = []; }
public sealed class Msg_HeroAwakeAck { [Tag(1)] public uint result; [Tag(2)] public ulong guid; [Tag(3)] public uint awake; }
public sealed class Msg_HeroLockReq { [Tag(1)] public ulong guid; [Tag(2)] public uint flag; }
/// <summary>
/// Carries the flag itself instead of a result, so the receiver copies the state from here and need
/// not toggle its own.
/// </summary>
public sealed class Msg_HeroLockAck { [Tag(1)] public ulong guid; [Tag(2)] public uint flag; }
public sealed class Msg_HeroSkillLvReq { [Tag(1)] public ulong guid; [Tag(2)] public ulong[] costguids = []; }

public sealed class Msg_HeroSkillLvAck
{
    [Tag(1)] public uint result; [Tag(2)] public ulong guid; [Tag(3)] public uint skilllv;
}

public sealed class Msg_HeroSoulRcReq { [Tag(1)] public ulong guid; }
public sealed class Msg_HeroSoulRcAck { [Tag(1)] public uint result; [Tag(2)] public ulong guid; [Tag(3)] public double soul; }
public sealed class Msg_HeroFuseReq { [Tag(1)] public ulong guid; [Tag(2)] public ulong[] costguids = []; }
public sealed class Msg_HeroFuseAck { [Tag(1)] public uint result; [Tag(2)] public ulong guid; }

// guid1 gives its awake level to guid2.
public sealed class Msg_HeroInheritReq { [Tag(1)] public ulong guid1; [Tag(2)] public ulong guid2; }

public sealed class Msg_HeroInheritAck
{
    /// <summary>
    /// awake is a ulong here but a uint in Msg_HeroAwakeAck, so storing both in one uint field
    /// needs a cast.
    /// </summary>
    [Tag(1)] public uint result; [Tag(2)] public ulong guid1; [Tag(3)] public ulong guid2; [Tag(4)] public ulong awake;
}

/// <summary>
/// The only field is Tag 2, and it has to keep that number although Tag 1 is free.
/// </summary>
public sealed class Msg_HeroResolveReq { [Tag(2)] public ulong[] guids = []; }
public sealed class Msg_HeroResolveAck { [Tag(1)] public uint result; [Tag(2)] public List<ResolveReward> lists = []; }

public sealed class ResolveReward
{
    /// <summary>
    /// Each entry has its own flag and rewards beside the overall result in Msg_HeroResolveAck, so
    /// one answer can report a different outcome for each guid.
    /// </summary>
    [Tag(1)] public uint flag; [Tag(2)] public ulong guid; [Tag(3)] public List<ItemData> rewards = [];
}

public sealed class Msg_CollectListAck
{
    /// <summary>
    /// Four independent arrays: nothing here ties their lengths together, so an index into one is
    /// no index into another.
    /// </summary>
    [Tag(1)] public uint[] heroids = []; [Tag(2)] public uint[] equipids = []; [Tag(3)] public uint[] identifications = [];
    [Tag(4)] public uint[] identification2s = [];
}

public sealed class Msg_CollectRewardReq { [Tag(1)] public uint identification; [Tag(2)] public uint kind; }

public sealed class Msg_CollectRewardAck
{
    /// <summary>
    /// Repeats identification and kind, whereas Msg_CollectActiveAck repeats only identification,
    /// so after an activation the kind must come from the request.
    /// </summary>
    [Tag(1)] public uint result; [Tag(2)] public List<ItemData> rewards = []; [Tag(3)] public uint identification;
    [Tag(4)] public uint kind;
}

public sealed class Msg_CollectActiveReq { [Tag(1)] public uint identification; [Tag(2)] public uint kind; }
public sealed class Msg_CollectActiveAck { [Tag(1)] public uint result; [Tag(2)] public uint identification; }
public sealed class Msg_SkillLevelReq { [Tag(1)] public uint skillid; }
public sealed class Msg_SkillLevelAck { [Tag(1)] public int result; [Tag(2)] public int level; [Tag(3)] public uint skillid; }

// Like FuncItem in its first three fields only.
public sealed class FuncChangeNty
{
    /// <summary>
    /// current arrives with ntimeout, so the time left can be taken as their difference without
    /// asking the local clock, provided both use the same unit.
    /// </summary>
    [Tag(1)] public int functype; [Tag(2)] public long ntimeout; [Tag(3)] public int timetype; [Tag(4)] public long current;
}

public sealed class Msg_FuncChangeReq { [Tag(1)] public uint functype; [Tag(2)] public uint flag; }
public sealed class Msg_FuncChangeAck { [Tag(1)] public uint result; [Tag(2)] public uint functype; }
public sealed class Msg_FuncTimeAdsReq { [Tag(1)] public uint type; }
/// <summary>
/// type comes before result here, the reverse of Msg_FuncChangeAck, so the two answers cannot be
/// read through one shared layout.
/// </summary>
public sealed class Msg_FuncTimeAdsAck { [Tag(1)] public uint type; [Tag(2)] public uint result; }
