/*
 * Describes what is exchanged around a stage battle, a castle fight and the reward for time away.
 * Both kinds of fight follow the same path: a start request, an answer with a randcode, then an
 * end request with an md5 and an answer to it. Msg_BattleReward stands apart from that exchange,
 * since drops are reported one by one and only confirmed through the drops count of
 * Msg_BattleStartAck. The classes hold data only, so keeping the randcode and the drop numbers is
 * up to the caller.
 */
namespace HotFix.Kestrav.PBMessage;

// Stage battles, the castle and the reward for time away (200088 to 200105).

public sealed class Msg_BattleStartReq { [Tag(1)] public ulong RoleID; [Tag(2)] public uint StageID; }

// randcode goes into the digest of the report that ends the battle.
public sealed class Msg_BattleStartAck
{
    [Tag(1)] public uint RetCode; [Tag(2)] public uint BoxItemID; [Tag(3)] public double BoxItemNum;
    /// <summary>
    /// With drops at 7, the server has the rewards numbered 1 to 7, and a reward numbered 8 or
    /// higher has not been recorded yet.
    /// </summary>
    [Tag(4)] public uint CurStageid; [Tag(5)] public uint randcode; [Tag(6)] public uint drops;
}

public sealed class Msg_BattleEndReq
{
    /// <summary>
    /// BattleType, BattleTime and BattleResult are signed here, while the arena's bwin and
    /// battletime are uint, so code shared by both reports needs casts.
    /// </summary>
    [Tag(1)] public ulong RoleID; [Tag(2)] public uint AreaID; [Tag(3)] public int BattleType; [Tag(4)] public int BattleTime;
    [Tag(5)] public int BattleResult; [Tag(6)] public int ReinforTimes; [Tag(7)] public uint StageID;
    [Tag(8)] public List<BattleHero> MyHeros = []; [Tag(9)] public List<BattleHero> TarHeros = [];
    [Tag(10)] public int[] Monsters = []; [Tag(11)] public List<BattleEvent> Events = [];
    [Tag(12)] public List<Msg_CheckDmg> dmglists = []; [Tag(13)] public string md5 = "";
}

// skip: stages jumped over beyond the next one.
public sealed class Msg_BattleEndAck
{
    /// <summary>
    /// After stage 10, skip 0 means the next stage is 11 and skip 2 means it is 13. Tag 3 is left
    /// out, so skip stays at 4.
    /// </summary>
    [Tag(1)] public uint RetCode; [Tag(2)] public uint CurStageid; [Tag(4)] public uint skip;
}

// Has no answer. Number counts a role's drops from 1 on; the server tells up to which it has them, as "drops".
public sealed class Msg_BattleReward
{
    /// <summary>
    /// ItemNum is a double and can exceed the int range, but whole numbers are exact only up to 2
    /// to the power of 53.
    /// </summary>
    [Tag(1)] public int RewardType; [Tag(2)] public int ItemID; [Tag(3)] public double ItemNum; [Tag(4)] public uint Number;
}

public sealed class BattleEvent
{
    /// <summary>
    /// Timestamp is an int and reaches just under 25 days in milliseconds, so it cannot hold a Unix
    /// time in that unit. The ulong timestamp of Msg_CheckDmg could.
    /// </summary>
    [Tag(1)] public uint AttackID; [Tag(2)] public uint BeattackID; [Tag(3)] public int SkillID; [Tag(4)] public int Timestamp;
    [Tag(5)] public int AtkType; [Tag(6)] public int AtkValue; [Tag(7)] public bool SkillBegin;
}

public sealed class Msg_CheckDmg
{
    /// <summary>
    /// dmg is a double where AtkValue in BattleEvent is an int, so a hit above 2147483647 fits here
    /// but not there.
    /// </summary>
    [Tag(1)] public double dmg; [Tag(2)] public uint heroid; [Tag(3)] public uint skillid; [Tag(4)] public ulong timestamp;
    [Tag(5)] public uint bossid; [Tag(6)] public uint skilltype;
}

public sealed class Msg_CastleDataReq { [Tag(1)] public uint castleid; [Tag(2)] public uint castleapart; }

// timestamp and current count milliseconds; ids and combats belong together, index for index.
public sealed class Msg_CastleDataAck
{
    [Tag(1)] public uint result; [Tag(2)] public uint castleid; [Tag(3)] public uint castleapart;
    /// <summary>
    /// A reader walking ids and combats by one index should stop at the shorter array, since both
    /// start empty and nothing in the class forces equal lengths.
    /// </summary>
    [Tag(4)] public uint[] ids = []; [Tag(5)] public ulong times; [Tag(6)] public ulong timestamp;
    [Tag(7)] public ulong current; [Tag(8)] public ulong buytimes; [Tag(9)] public ulong ads;
    [Tag(10)] public ulong adslasttime; [Tag(11)] public ulong recovertimes; [Tag(12)] public uint[] combats = [];
}

public sealed class CastleItem
{
    [Tag(1)] public ulong roleid; [Tag(2)] public uint castleid; [Tag(3)] public uint castleapart;
    [Tag(4)] public uint castlerand1; [Tag(5)] public uint castlerand2; [Tag(6)] public uint castlerand3;
    [Tag(7)] public uint finish; [Tag(8)] public uint castlebattle; [Tag(9)] public uint combat1; [Tag(10)] public uint combat2;
    [Tag(11)] public uint combat3;
}

public sealed class Msg_CastleStartReq
{
    [Tag(1)] public uint castleid; [Tag(2)] public uint castleapart; [Tag(3)] public uint id; [Tag(4)] public uint combat;
}

public sealed class Msg_CastleStartAck { [Tag(1)] public uint result; [Tag(2)] public uint randcode; }

public sealed class Msg_CastleEndReq
{
    /// <summary>
    /// Repeats castleid, castleapart and id from Msg_CastleStartReq, so the report names its fight
    /// without relying on the start message.
    /// </summary>
    [Tag(1)] public uint castleid; [Tag(2)] public uint castleapart; [Tag(3)] public uint id; [Tag(4)] public uint win;
    [Tag(5)] public uint second; [Tag(6)] public List<BattleHero> MyHeros = []; [Tag(7)] public int battletime;
    [Tag(8)] public string md5 = "";
}

public sealed class Msg_CastleEndAck
{
    /// <summary>
    /// result is Tag 6 here, not Tag 1 as in the other castle answers that have one.
    /// </summary>
    [Tag(1)] public uint reward_10; [Tag(2)] public uint object_id; [Tag(3)] public uint objectnum;
    [Tag(4)] public uint reward_ext; [Tag(5)] public List<ItemData> items = []; [Tag(6)] public uint result;
}

public sealed class Msg_CastleBuyReq { [Tag(1)] public uint data; }
public sealed class Msg_CastleBuyAck { [Tag(1)] public uint result; [Tag(2)] public uint times; }
public sealed class Msg_CastleAdsReq { [Tag(1)] public uint type; }
public sealed class Msg_CastleAdsAck { [Tag(1)] public uint result; }

// mutil counts hundredths; time and maxofftime seconds.
public sealed class Msg_OfflineRewardNtf
{
    /// <summary>
    /// A mutil of 150 stands for a factor of 1.5. Divide by 100.0, as the uint division 150 / 100
    /// gives 1.
    /// </summary>
    [Tag(1)] public double gold; [Tag(2)] public double soul; [Tag(3)] public uint stagebegin; [Tag(4)] public uint stageend;
    [Tag(5)] public uint time; [Tag(6)] public uint mutil; [Tag(7)] public uint maxofftime; [Tag(8)] public uint type;
}

public sealed class Msg_CastSkillReq { [Tag(1)] public ulong RoleID; [Tag(2)] public int CastType; }
public sealed class Msg_CastSkillAck { [Tag(1)] public uint RetCode; }
