/*
 * Holds plain data: a class is one message, or an entry nested in one, and its public fields
 * travel under their Tag numbers. ResultCode finds the outcome by reflection, looking for a field
 * named RetCode and then for result, so those two names matter as much as the numbers. A message
 * with neither counts as success. Collections start empty, so a newly made message can be looped
 * over without a null check.
 */
namespace HotFix.Kestrav.PBMessage;

// Tasks (211000), the daily sign-in (214000) and the lucky wheel (215000 to 215007).

public sealed class TaskChangeNty
{
    /// <summary>
    /// None of these fields is named RetCode or result, so ResultCode.Of gives 0 and Notice passes
    /// the message on.
    /// </summary>
    [Tag(1)] public int DailyActive; [Tag(2)] public int WeeklyActive; [Tag(3)] public int CircleActive;
    [Tag(4)] public int NewerActive; [Tag(5)] public int DailyAward; [Tag(6)] public int WeeklyAward;
    [Tag(7)] public int CircleAward; [Tag(8)] public int NewerAward; [Tag(9)] public int CircleStar;
    [Tag(10)] public ulong WeekEndTime; [Tag(11)] public int CircleTimes; [Tag(12)] public List<TaskItem> ChangeLists = [];
    [Tag(13)] public ulong[] RemoveLists = []; [Tag(14)] public int[] BoxQualitys = [];
}

// TaskID 0: every finished task of the TaskType.
public sealed class Msg_TaskCommitReq
{
    [Tag(1)] public ulong RoleID; [Tag(2)] public uint TaskID; [Tag(3)] public uint TaskType;
}

public sealed class Msg_TaskCommitAck
{
    /// <summary>
    /// With RetCode 5, ResultCode.Of gives 5, and a handler added through Notice isn't called.
    /// </summary>
    [Tag(1)] public uint RetCode; [Tag(2)] public uint TaskID; [Tag(3)] public List<ItemData> Items = [];
}

public sealed class Msg_RefreshCircleReq { [Tag(1)] public ulong RoleID; }
public sealed class Msg_RefreshCircleAck { [Tag(1)] public uint RetCode; }
public sealed class Msg_ActiveBoxReq { [Tag(1)] public int Type; [Tag(2)] public int ActIndex; [Tag(3)] public int ItemID; }
public sealed class Msg_ActiveBoxAck { [Tag(1)] public uint RetCode; [Tag(2)] public List<ItemData> Items = []; }

public sealed class Msg_SignDataAck
{
    [Tag(1)] public uint round; [Tag(2)] public uint day; [Tag(3)] public uint total; [Tag(4)] public uint today;
    [Tag(5)] public List<SignTotal> lists = []; [Tag(6)] public uint heroid;
}

/// <summary>
/// An entry of lists in Msg_SignDataAck. Tag numbers count within one class, so 1 and 2 can be used
/// here again.
/// </summary>
public sealed class SignTotal { [Tag(1)] public uint day; [Tag(2)] public uint status; }

// type 1: sign today; type 0: claim the reward for so many days.
public sealed class Msg_SignSignedReq { [Tag(1)] public uint type; [Tag(2)] public uint day; }

public sealed class Msg_SignSignedAck
{
    /// <summary>
    /// The lookup is case-sensitive: under the name Result this field wouldn't be found, and a
    /// refusal would read as 0, success.
    /// </summary>
    [Tag(1)] public uint result; [Tag(2)] public uint heroid; [Tag(3)] public List<ItemData> items = [];
}

public sealed class Msg_DialDataAck
{
    [Tag(1)] public uint left; [Tag(2)] public uint times; [Tag(3)] public uint recover; [Tag(4)] public ulong lasttime;
    [Tag(5)] public uint ads; [Tag(6)] public ulong adslasttime; [Tag(7)] public List<DoubleData> doubledatas = [];
    [Tag(8)] public uint[] sumtimes = [];
}

public sealed class DoubleData { [Tag(1)] public uint times; [Tag(2)] public uint location; }

public sealed class Msg_DialTurnAck
{
    [Tag(1)] public uint result; [Tag(2)] public uint location; [Tag(3)] public List<ItemData> rewards = [];
    [Tag(4)] public uint[] doubletimes = [];
}

public sealed class Msg_DialSumReq { [Tag(1)] public uint times; }

public sealed class Msg_DialSumAck
{
    [Tag(1)] public uint result; [Tag(2)] public uint times; [Tag(3)] public List<ItemData> rewards = [];
}

/// <summary>
/// Bears nothing but the outcome: 0 for success, another value for a refusal.
/// </summary>
public sealed class Msg_DialAdsAck { [Tag(1)] public uint result; }
