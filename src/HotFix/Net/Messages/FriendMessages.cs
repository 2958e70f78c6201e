/*
 * Defines two groups of messages, one for friend lists and applications, one for exploring,
 * together with DB records that hold similar data in another layout. A DB record is no substitute
 * for its message: the fields overlap, but their Tag numbers differ, so values have to be copied
 * field by field. Friend messages mostly use capitalised names and RetCode, while the exploring
 * ones use lower case and result.
 */
namespace HotFix.Kestrav.PBMessage;

// Friends (219000) and exploring (221000): known to the servers, without a screen in the client.

public sealed class Msg_FriendListReq { [Tag(1)] public ulong RoleID; }
public sealed class Msg_FriendListAck { [Tag(1)] public uint RetCode; [Tag(2)] public List<FriendItem> FriendLists = []; }

public sealed class FriendItem
{
    /// <summary>
    /// The first five fields match ApplyItem in name, type and Tag, so accepting an application can
    /// carry them over and fill in only the rest.
    /// </summary>
    [Tag(1)] public ulong RoleID; [Tag(2)] public string RoleName = ""; [Tag(3)] public int Level;
    [Tag(4)] public ulong FightValue; [Tag(5)] public int HeadID; [Tag(6)] public int FriendValue; [Tag(7)] public int Send;
    [Tag(8)] public int Recv; [Tag(9)] public ulong Offtime;
}

public sealed class Msg_ApplyListReq { [Tag(1)] public ulong RoleID; }
public sealed class Msg_ApplyListAck { [Tag(1)] public uint RetCode; [Tag(2)] public List<ApplyItem> ApplyLists = []; }

public sealed class ApplyItem
{
    [Tag(1)] public ulong RoleID; [Tag(2)] public string RoleName = ""; [Tag(3)] public int Level;
    [Tag(4)] public ulong FightValue; [Tag(5)] public int HeadID;
}

public sealed class Msg_FriendApplyReq { [Tag(1)] public ulong RoleID; }
public sealed class Msg_FriendApplyAck { [Tag(1)] public uint RetCode; [Tag(2)] public List<ApplyItem> ApplyLists = []; }
public sealed class Msg_FriendDeleteReq { [Tag(1)] public ulong RoleID; }
public sealed class Msg_FriendDeleteAck { [Tag(1)] public uint RetCode; [Tag(2)] public ulong RoleID; }
public sealed class Msg_FriendSearchReq { [Tag(1)] public string Name = ""; }
/// <summary>
/// FriendInfo is null until filled, unlike the list answers, so a search without a hit needs a null
/// check and not a count.
/// </summary>
public sealed class Msg_FriendSearchAck { [Tag(1)] public uint RetCode; [Tag(2)] public FriendItem? FriendInfo; }
/// <summary>
/// Has no fields, so the type alone is the whole request.
/// </summary>
public sealed class Msg_FriendSuggestReq;
public sealed class Msg_FriendSuggestAck { [Tag(1)] public uint RetCode; [Tag(2)] public List<FriendItem> FriendLists = []; }

public sealed class FriendChangeNty
{
    /// <summary>
    /// Changed friends come as full items but removed ones only as ids, so removal has to look up
    /// the entry by RoleID.
    /// </summary>
    [Tag(1)] public List<FriendItem> ChangeLists = []; [Tag(2)] public ulong[] RemoveLists = [];
}

public sealed class DBFriendData
{
    [Tag(1)] public List<DBFriendItem> FriendLists = []; [Tag(2)] public List<DBApplyItem> ApplyLists = [];
}

public sealed class DBFriendItem
{
    /// <summary>
    /// FriendValue is Tag 2 here and Tag 6 in FriendItem. Name, level and head are absent and must
    /// come from elsewhere when a FriendItem is built.
    /// </summary>
    [Tag(1)] public ulong FriendID; [Tag(2)] public int FriendValue; [Tag(3)] public int Send; [Tag(4)] public int Recv;
}

public sealed class DBApplyItem { [Tag(1)] public ulong FriendID; }

public sealed class Msg_ExploreDataAck
{
    [Tag(1)] public uint heroid; [Tag(2)] public uint explore; [Tag(3)] public uint times; [Tag(4)] public uint buynum;
}

public sealed class Msg_ExploreBuyMaxTimeAck { [Tag(1)] public uint result; }
public sealed class Msg_ExploreAdsAck { [Tag(1)] public uint result; }

public sealed class Msg_ExploreRandAck
{
    /// <summary>
    /// ids and rewards both start empty, so an event that brings neither needs no special case.
    /// </summary>
    [Tag(1)] public uint result; [Tag(2)] public uint eventid; [Tag(3)] public uint[] ids = [];
    [Tag(4)] public List<ItemData> rewards = []; [Tag(5)] public uint heroid; [Tag(6)] public uint intimate;
    [Tag(7)] public string reply_tips = ""; [Tag(8)] public uint context;
}

public sealed class Msg_ExploreSelectReq { [Tag(1)] public uint eventid; }

public sealed class Msg_ExploreSelectAck
{
    [Tag(1)] public uint result; [Tag(2)] public uint kind; [Tag(3)] public uint kind_expand; [Tag(4)] public uint expand_mun;
    [Tag(5)] public uint reward; [Tag(6)] public uint reward_num; [Tag(7)] public uint intimate;
    /// <summary>
    /// items and the single pair reward and reward_num are separate fields, so reading only the
    /// list would miss what the pair holds.
    /// </summary>
    [Tag(8)] public List<ItemData> items = []; [Tag(9)] public string key = ""; [Tag(10)] public string reply_tips = "";
    [Tag(11)] public uint context;
}

public sealed class Msg_ExploreCostAck { [Tag(1)] public uint result; [Tag(2)] public List<ItemData> rewards = []; }
public sealed class Msg_ExploreKeyReq { [Tag(1)] public string key = ""; }
public sealed class Msg_ExploreKeyAck { [Tag(1)] public uint result; [Tag(2)] public List<ItemData> items = []; }
public sealed class Msg_ExploreIntAck { [Tag(1)] public List<ExploreIntData> lists = []; }
public sealed class ExploreIntData { [Tag(1)] public uint type; [Tag(2)] public uint intimate; }

public sealed class DBExploreData
{
    /// <summary>
    /// roleid in front shifts the rest by one against Msg_ExploreDataAck: heroid is Tag 2 instead
    /// of 1 and buynum 5 instead of 4.
    /// </summary>
    [Tag(1)] public ulong roleid; [Tag(2)] public uint heroid; [Tag(3)] public uint exploreid; [Tag(4)] public uint times;
    [Tag(5)] public uint buynum;
}
