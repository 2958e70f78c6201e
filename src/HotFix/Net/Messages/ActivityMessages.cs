/*
 * Declares what client and server exchange about timed activities, as plain classes that
 * MessageCodec encodes by reflection. Msg_ActList names the activities, Msg_ActDataReq asks for
 * one of them, and a DataAck class brings its rows with their rewards and status. Msg_ActOptReq
 * claims a row, and a class derived from Msg_ActOptAck tells the result. The Tag numbers are the
 * contract with the other side: fields may be renamed or moved in the source, but a changed number
 * or type makes old and new bytes disagree.
 */
namespace HotFix.Kestrav.PBMessage;

// Timed activities (215008 to 215029): one request for data, one to claim, an answer class for each kind.

public sealed class Msg_ActList { [Tag(1)] public uint currtime; [Tag(2)] public List<ActivityData> lists = []; }

/// <summary>
/// Texts start as "" and are left out of the bytes while empty, so a reader gets "" and not null
/// for a text that wasn't sent.
/// </summary>
public sealed class ActivityData
{
    [Tag(1)] public uint activityid; [Tag(2)] public uint subid; [Tag(3)] public uint sequence;
    [Tag(4)] public string name = ""; [Tag(5)] public uint starttime; [Tag(6)] public uint endtime;
    [Tag(7)] public string describe1 = ""; [Tag(8)] public string describe2 = ""; [Tag(9)] public string rule = "";
    [Tag(10)] public string icon = "";
}

/// <summary>
/// The data answers carry subid but no activityid, so the kind of activity has to be known from the
/// answer's own class.
/// </summary>
public sealed class Msg_ActDataReq { [Tag(1)] public uint activityid; [Tag(2)] public uint subid; }

// parma: the day or id of the row claimed. Invitations put the row into type and the number of guests into parma.
public sealed class Msg_ActOptReq
{
    /// <summary>
    /// Claiming day 3 puts 3 into parma, which travels as the bytes 20 03 in hexadecimal: tag 4
    /// &lt;&lt; 3 = 32, then the value. A type of 0 isn't written. For an invitation, row 2 with 5
    /// guests means type 2 and parma 5.
    /// </summary>
    [Tag(1)] public uint activityid; [Tag(2)] public uint subid; [Tag(3)] public uint type; [Tag(4)] public uint parma;
}

public sealed class Msg_ActLoginSumDataAck
{
    [Tag(1)] public uint login; [Tag(2)] public List<LoginSumReward> lists = []; [Tag(3)] public uint subid;
}

/// <summary>
/// The one row class here without an id: its day identifies the row in a claim.
/// </summary>
public sealed class LoginSumReward
{
    [Tag(1)] public uint day; [Tag(2)] public List<ItemData> rewards = []; [Tag(3)] public uint status;
    /// <summary>
    /// The @ only lets a C# keyword serve as a name; reflection sees the field as switch. The bytes
    /// carry the tag number and no name.
    /// </summary>
    [Tag(4)] public string description = ""; [Tag(5)] public uint description_call; [Tag(6)] public uint @switch;
}

public sealed class Msg_ActChargeSumDataAck
{
    [Tag(1)] public uint sum; [Tag(2)] public List<ChargeSumReward> lists = []; [Tag(3)] public uint subid;
}

/// <summary>
/// The rows have much in common but number it differently: status is 3 in LoginSumReward and 4
/// here. Tags can't be copied from one row class to another.
/// </summary>
public sealed class ChargeSumReward
{
    [Tag(1)] public uint id; [Tag(2)] public uint diamond; [Tag(3)] public List<ItemData> rewards = [];
    [Tag(4)] public uint status; [Tag(5)] public string description = ""; [Tag(6)] public uint description_call;
    [Tag(7)] public uint @switch;
}

public sealed class Msg_ActChargeContinueDataAck
{
    [Tag(1)] public uint day; [Tag(2)] public List<ChargeContinueReward> lists = []; [Tag(3)] public uint subid;
}

/// <summary>
/// Here day is a value beside the row's id, unlike in LoginSumReward, where it takes the id's
/// place.
/// </summary>
public sealed class ChargeContinueReward
{
    [Tag(1)] public uint id; [Tag(2)] public uint day; [Tag(3)] public uint diamond;
    [Tag(4)] public List<ItemData> rewards = []; [Tag(5)] public uint status; [Tag(6)] public string description = "";
    [Tag(7)] public uint description_call; [Tag(8)] public uint @switch;
}

/// <summary>
/// Tag 1 is not in use. If a sender puts something there, MessageCodec skips it as an unknown
/// field.
/// </summary>
public sealed class Msg_ActExpendSumDataAck { [Tag(2)] public List<ExpendSumReward> lists = []; [Tag(3)] public uint subid; }

public sealed class ExpendSumReward
{
    [Tag(1)] public uint id; [Tag(2)] public uint expend_object; [Tag(3)] public uint expend_number;
    [Tag(4)] public List<ItemData> rewards = []; [Tag(5)] public uint status; [Tag(6)] public string description = "";
    /// <summary>
    /// cost holds tag 8, so switch moves to 9, one further than the order of the other rows
    /// suggests.
    /// </summary>
    [Tag(7)] public uint description_call; [Tag(8)] public uint cost; [Tag(9)] public uint @switch;
}

public sealed class Msg_ActSprintPowerDataAck
{
    /// <summary>
    /// Power is ulong here and in the rows, so values above 4,294,967,295 fit and the two compare
    /// without a cast.
    /// </summary>
    [Tag(1)] public ulong power; [Tag(2)] public List<SprintPowerReward> lists = []; [Tag(3)] public uint subid;
}

public sealed class SprintPowerReward
{
    [Tag(1)] public uint id; [Tag(2)] public ulong power; [Tag(3)] public List<ItemData> rewards = [];
    [Tag(4)] public uint status; [Tag(5)] public string description = ""; [Tag(6)] public uint description_call;
    [Tag(7)] public uint @switch;
}

public sealed class Msg_ActSprintStageDataAck
{
    [Tag(1)] public uint stage; [Tag(2)] public List<SprintStageReward> lists = []; [Tag(3)] public uint subid;
}

public sealed class SprintStageReward
{
    [Tag(1)] public uint id; [Tag(2)] public uint stage; [Tag(3)] public List<ItemData> rewards = [];
    [Tag(4)] public uint status; [Tag(5)] public string description = ""; [Tag(6)] public uint description_call;
    [Tag(7)] public uint @switch;
}

public sealed class Msg_ActChargeFundDataAck
{
    /// <summary>
    /// This status belongs to the answer as a whole; each row has another one of its own.
    /// </summary>
    [Tag(1)] public uint status; [Tag(2)] public List<ChargeFundReward> lists = []; [Tag(3)] public uint subid;
}

public sealed class ChargeFundReward
{
    [Tag(1)] public uint id; [Tag(2)] public uint premise; [Tag(3)] public uint open_type; [Tag(4)] public uint open_value;
    [Tag(5)] public uint get_type; [Tag(6)] public uint get_value; [Tag(7)] public uint product_id;
    [Tag(8)] public List<ItemData> rewards = []; [Tag(9)] public uint status; [Tag(10)] public string description = "";
    [Tag(11)] public uint description_call; [Tag(12)] public uint @switch;
}

/// <summary>
/// With no leading value, lists is tag 1 and subid tag 2, where the other data answers use 2 and 3.
/// </summary>
public sealed class Msg_ActInviteRewardataAck { [Tag(1)] public List<InviteReward> lists = []; [Tag(2)] public uint subid; }

public sealed class InviteReward
{
    [Tag(1)] public uint id; [Tag(2)] public uint neednum; [Tag(3)] public List<ItemData> rewards = [];
    [Tag(4)] public uint status; [Tag(5)] public string description = ""; [Tag(6)] public uint description_call;
}

// What a claim brought. All kinds say it in the same form, each under an id of its own.
public class Msg_ActOptAck { [Tag(1)] public uint result; [Tag(2)] public List<ItemData> rewards = []; [Tag(3)] public uint subid; }
/// <summary>
/// The derived classes add nothing: reflection also returns inherited public fields, so each is
/// encoded exactly like its base. A field added to Msg_ActOptAck therefore changes the bytes of
/// each of them.
/// </summary>
public sealed class Msg_ActLoginSumOptAck : Msg_ActOptAck;
public sealed class Msg_ActChargeSumOptAck : Msg_ActOptAck;
public sealed class Msg_ActChargeContinueOptAck : Msg_ActOptAck;
public sealed class Msg_ActExpendSumOptAck : Msg_ActOptAck;
public sealed class Msg_ActSprintPowerOptAck : Msg_ActOptAck;
public sealed class Msg_ActSprintStageOptAck : Msg_ActOptAck;
public sealed class Msg_ActChargeFundOptAck : Msg_ActOptAck;
public sealed class Msg_ActInviteRewardOptAck : Msg_ActOptAck;

public sealed class Msg_ActChargeFundBuyNtf { [Tag(1)] public uint premise; [Tag(2)] public uint subid; }
/// <summary>
/// Brings a type but no rows, so the receiver can't update its display from this message alone.
/// </summary>
public sealed class Msg_ActDataRefreshNtf { [Tag(1)] public uint type; }
