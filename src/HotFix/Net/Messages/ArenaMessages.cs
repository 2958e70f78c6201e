/*
 * Carries the arena's traffic as plain objects without methods, each field marked with its Tag
 * number. A fight runs from Msg_ArenaOpenAck, which presents an opponent, through
 * Msg_ArenaStartReq and Msg_ArenaStartAck to the report in Msg_ArenaEndReq and the outcome in
 * Msg_ArenaEndAck. The caller has to hold on to targetid and randcode between these steps, as no
 * object here keeps state from one message to the next. The ranking and the past fights arrive in
 * answers of their own.
 */
namespace HotFix.Kestrav.PBMessage;

// The arena (209000 to 209013). "Arean" is how some records are spelt on both sides.

// robot 1: the opponent stands in robotdata, else in playerdata; timestamp counts milliseconds.
public sealed class Msg_ArenaOpenAck
{
    [Tag(1)] public uint result; [Tag(2)] public uint times; [Tag(3)] public uint buy; [Tag(4)] public ulong targetid;
    /// <summary>
    /// Both references start as null, so read robot first and open only the one it selects.
    /// </summary>
    [Tag(5)] public uint robot; [Tag(6)] public AreanPlayerData? playerdata; [Tag(7)] public AreanRobotData? robotdata;
    [Tag(8)] public uint[] gradenums = []; [Tag(9)] public uint grade; [Tag(10)] public uint rank; [Tag(11)] public uint score;
    [Tag(12)] public uint total; [Tag(13)] public uint win; [Tag(14)] public uint lastgrade; [Tag(15)] public uint num;
    [Tag(16)] public double soul; [Tag(17)] public ulong timestamp; [Tag(18)] public uint recovertimes;
    [Tag(19)] public uint lastrank; [Tag(20)] public uint lastnum; [Tag(21)] public uint ranktarget;
}

public sealed class AreanPlayerData
{
    [Tag(1)] public List<AreanPlayerHero> heroes = []; [Tag(2)] public List<AreanPlayerEquip> equips = [];
    [Tag(3)] public string name = ""; [Tag(4)] public uint score; [Tag(5)] public uint total; [Tag(6)] public uint win;
    [Tag(7)] public double soul;
}

public sealed class AreanPlayerHero
{
    [Tag(1)] public uint heroid; [Tag(2)] public uint pos; [Tag(3)] public uint goldlv; [Tag(4)] public uint soullv;
    [Tag(5)] public uint awakelv; [Tag(6)] public uint skilllv;
}

public sealed class AreanPlayerEquip
{
    [Tag(1)] public uint equipid; [Tag(2)] public uint strengthlvl; [Tag(3)] public uint[] randattrids = [];
    [Tag(4)] public uint[] randattrvalues = [];
}

/// <summary>
/// Not interchangeable with AreanPlayerData: equips holds bare numbers instead of records, soul is
/// Tag 4 here but Tag 7 there, and the heroes have no pos.
/// </summary>
public sealed class AreanRobotData
{
    [Tag(1)] public List<ArenaRobotHero> heroes = []; [Tag(2)] public uint[] equips = []; [Tag(3)] public string name = "";
    [Tag(4)] public double soul;
}

public sealed class ArenaRobotHero { [Tag(1)] public uint heroid; [Tag(2)] public uint awaken; [Tag(3)] public uint lv; }
public sealed class Msg_ArenaBuyAck { [Tag(1)] public uint result; }

public sealed class Msg_ArenaStartReq
{
    [Tag(1)] public uint data; [Tag(2)] public ulong targetid; [Tag(3)] public double soul;
}

/// <summary>
/// Msg_ArenaEndReq has no field for randcode, so it must be kept from here if it is needed when the
/// fight ends.
/// </summary>
public sealed class Msg_ArenaStartAck { [Tag(1)] public uint result; [Tag(2)] public uint randcode; }

public sealed class Msg_ArenaEndReq
{
    [Tag(1)] public ulong targetid; [Tag(2)] public uint bwin; [Tag(3)] public uint second; [Tag(4)] public uint battletime;
    /// <summary>
    /// Tag 5 is left out, so md5 is 6 and must not be renumbered to close the gap.
    /// </summary>
    [Tag(6)] public string md5 = "";
}

// score: by how much it changes, below 0 after a defeat.
public sealed class Msg_ArenaEndAck
{
    [Tag(1)] public uint result; [Tag(2)] public int score; [Tag(3)] public uint object1; [Tag(4)] public uint num1;
    [Tag(5)] public uint object2; [Tag(6)] public uint num2;
}

public sealed class Msg_ArenaChangeAck { [Tag(1)] public uint result; }

public sealed class Msg_ArenaRankListAck
{
    [Tag(1)] public uint grade; [Tag(2)] public uint num; [Tag(3)] public List<AreanRankData> lists = [];
}

public sealed class AreanRankData
{
    [Tag(1)] public uint rank; [Tag(2)] public string gang = ""; [Tag(3)] public string name = ""; [Tag(4)] public uint score;
    [Tag(5)] public uint total; [Tag(6)] public uint win;
}

public sealed class Msg_ArenaRecordAck { [Tag(1)] public uint count; [Tag(2)] public List<ArenaRecord> records = []; }

// score is the one before the fight, add what the fight changed.
public sealed class ArenaRecord
{
    /// <summary>
    /// C# widens uint plus int to long, so score 1200 with add -15 gives 1185 without wrapping.
    /// </summary>
    [Tag(1)] public uint win; [Tag(2)] public uint score; [Tag(3)] public int add; [Tag(4)] public string name = "";
    [Tag(5)] public double soul; [Tag(6)] public ulong timestamp;
}
