/*
 * Takes a player from the role list into the game and out again. RoleListReq asks for the
 * account's roles, RoleCreateReq adds one, and RoleLoginReq enters with a RoleID, for which
 * RoleLoginAck brings the state. After a reconnection TellsRole shows whether the answer describes
 * the role, and Take copies the role's own values into the instance already held.
 * Msg_ServerStatusNtf brings a smaller set of running values.
 */
namespace HotFix.Kestrav.PBMessage;

// Roles: list, create, log in and out, resume, rename (200001 to 200083). Every clock is in Unix seconds
// unless a line says otherwise.

public sealed class RoleListReq
{
    [Tag(1)] public ulong AccountID; [Tag(2)] public int LoginCode; [Tag(3)] public uint ServerID;
}

public sealed class RoleListAck
{
    [Tag(1)] public uint RetCode; [Tag(2)] public ulong AccountID; [Tag(3)] public List<RoleItem> RoleLists = [];
}

public sealed class RoleItem
{
    [Tag(1)] public ulong RoleID; [Tag(2)] public string Name = ""; [Tag(3)] public int Carrer; [Tag(4)] public int Level;
}

public sealed class RoleCreateReq
{
    [Tag(1)] public ulong AccountID; [Tag(2)] public string Name = ""; [Tag(3)] public int Channel; [Tag(4)] public int HeadID;
}

public sealed class RoleCreateAck
{
    [Tag(1)] public uint RetCode; [Tag(2)] public ulong AccountID; [Tag(3)] public ulong RoleID;
    [Tag(4)] public string Name = "";
}

public sealed class RoleLoginReq
{
    [Tag(1)] public ulong AccountID; [Tag(2)] public ulong RoleID; [Tag(3)] public int LangID; [Tag(4)] public int LoginCode;
}

public sealed class RoleLogoutReq { [Tag(1)] public ulong AccountID; }
/// <summary>
/// RoleID comes before AccountID, the reverse of RoleLoginReq. Both are ulong, so the compiler does
/// not notice when they are swapped.
/// </summary>
public sealed class RoleReconnectReq { [Tag(1)] public ulong RoleID; [Tag(2)] public ulong AccountID; }
public sealed class RoleOtherLoginNty { [Tag(1)] public uint RetCode; }
public sealed class RoleSwitchLangReq { [Tag(1)] public uint LangID; }
public sealed class RoleSwitchLangAck { [Tag(1)] public uint RetCode; }
public sealed class RoleChangeNameReq { [Tag(1)] public string NewName = ""; [Tag(2)] public uint HeadID; }
public sealed class RoleChangeNameAck { [Tag(1)] public uint RetCode; }
public sealed class Msg_SwichBackReq { [Tag(1)] public ulong RoleID; }
public sealed class Msg_SwichBackAck { [Tag(1)] public uint RetCode; }
public sealed class Msg_SwichFrontReq { [Tag(1)] public ulong RoleID; }
public sealed class Msg_SwichFrontAck { [Tag(1)] public uint RetCode; }

// The whole starting state of a role; also answers the logout and the reconnection. curstageid is the stage before the one
// to fight; lastcallrecover counts milliseconds.
public sealed class RoleLoginAck
{
    /// <summary>
    /// This instance keeps its own RetCode, AccountID and RoleID when Take runs; a caller that
    /// needs the newer RetCode must read it from the newer answer.
    /// </summary>
    [Tag(1)] public uint RetCode; [Tag(2)] public ulong AccountID; [Tag(3)] public ulong RoleID; [Tag(4)] public int Level;
    /// <summary>
    /// Name is also the mark that TellsRole reads, and Take copies it without a test. Calling Take
    /// with an answer whose TellsRole is false would blank the name and replace the other copied
    /// values with whatever that answer holds, so TellsRole has to be asked first.
    /// </summary>
    [Tag(5)] public double Exp; [Tag(6)] public string Name = ""; [Tag(7)] public int VipLvl; [Tag(8)] public int VipExp;
    [Tag(9)] public long FightValue; [Tag(10)] public ulong moststageid; [Tag(11)] public ulong curstageid;
    /// <summary>
    /// Take does not copy serverid and current, so the clock of a newer answer has to be read from
    /// that answer itself.
    /// </summary>
    [Tag(12)] public double gold; [Tag(13)] public double soul; [Tag(14)] public int serverid; [Tag(15)] public long current;
    [Tag(16)] public double sumgold; [Tag(17)] public double sumsoul; [Tag(18)] public int magickastatus;
    [Tag(19)] public int equipbuytimes; [Tag(20)] public ulong stagetime; [Tag(21)] public ulong leveltime;
    [Tag(22)] public uint relivetimes; [Tag(23)] public uint rewardlevel; [Tag(24)] public uint headid;
    [Tag(25)] public uint stagerankstatus; [Tag(26)] public uint arenagrade; [Tag(27)] public uint arenarank;
    [Tag(28)] public int langid; [Tag(29)] public uint[] gids = []; [Tag(30)] public uint calltimes;
    [Tag(31)] public ulong lastcallrecover; [Tag(32)] public string servername = ""; [Tag(33)] public ulong createtime;
    [Tag(34)] public uint stagenum; [Tag(35)] public long maxfightval; [Tag(36)] public int changename;
    /// <summary>
    /// Tags jump from 36 to 40. TaskData is null until set, while the lists start empty. Take
    /// copies neither TaskData nor coinlists.
    /// </summary>
    [Tag(40)] public TaskLoginData? TaskData; [Tag(41)] public List<CoinItem> coinlists = [];
    /// <summary>
    /// Take skips this list and the equip, bag, hero, halo, badge and function lists, so after a
    /// full answer their holders must be given the new ones separately.
    /// </summary>
    [Tag(42)] public List<ActionItem> ActionLists = []; [Tag(43)] public List<EquipItem> EquipLists = [];
    [Tag(44)] public List<BagItem> BagItemLists = []; [Tag(45)] public List<HeroItem> herolists = [];
    [Tag(46)] public List<HaloItem> halolists = []; [Tag(47)] public List<BadgeItem> badgelists = [];
    /// <summary>
    /// Unlike the other lists, skilllists and castlelists are replaced by Take, which assigns the
    /// other answer's list object itself. Both answers then share one list, and an entry added
    /// through one shows in the other.
    /// </summary>
    [Tag(48)] public List<JurisdictionItem> skilllists = []; [Tag(49)] public List<FuncItem> funclists = [];
    [Tag(50)] public List<CastleItem> castlelists = []; [Tag(51)] public uint drops;

    /// <summary>False for a reconnection's answer that tells only what has run on: the server had kept the role, and so have we.</summary>
    public bool TellsRole => Name.Length > 0;

    /// <summary>Takes over what another answer says of the role itself. Most lists are kept by their features.</summary>
    public void Take(RoleLoginAck news)
    {
        (Level, Exp, Name, headid, changename, langid) = (news.Level, news.Exp, news.Name, news.headid, news.changename, news.langid);
        (VipLvl, VipExp, FightValue, maxfightval) = (news.VipLvl, news.VipExp, news.FightValue, news.maxfightval);
        (moststageid, curstageid, stagenum, relivetimes, rewardlevel) = (news.moststageid, news.curstageid, news.stagenum, news.relivetimes, news.rewardlevel);
        (gold, soul, sumgold, sumsoul, drops) = (news.gold, news.soul, news.sumgold, news.sumsoul, news.drops);
        (stagetime, leveltime, calltimes, lastcallrecover) = (news.stagetime, news.leveltime, news.calltimes, news.lastcallrecover);
        (stagerankstatus, arenagrade, arenarank, magickastatus, equipbuytimes) = (news.stagerankstatus, news.arenagrade, news.arenarank, news.magickastatus, news.equipbuytimes);
        (skilllists, castlelists) = (news.skilllists, news.castlelists);
    }
}

// lastcallrecover counts milliseconds.
public sealed class Msg_ServerStatusNtf
{
    /// <summary>
    /// The tags are numbered anew: Exp is 1 here and 5 in RoleLoginAck. Take accepts only a
    /// RoleLoginAck, so these values must be copied field by field, and Level is not among them.
    /// </summary>
    [Tag(1)] public double Exp; [Tag(2)] public ulong moststageid; [Tag(3)] public ulong curstageid;
    [Tag(4)] public long current; [Tag(5)] public double gold; [Tag(6)] public double soul; [Tag(7)] public double sumgold;
    [Tag(8)] public double sumsoul; [Tag(9)] public ulong stagetime; [Tag(10)] public ulong leveltime;
    [Tag(11)] public uint relivetimes; [Tag(12)] public uint rewardlevel; [Tag(13)] public uint stagerankstatus;
    [Tag(14)] public uint calltimes; [Tag(15)] public ulong lastcallrecover; [Tag(16)] public List<ActionItem> ActionLists = [];
    [Tag(17)] public List<FuncItem> funclists = [];
}

public sealed class RoleLogoutAck { [Tag(1)] public uint RetCode; }
public sealed class RoleDeleteReq { [Tag(1)] public ulong AccountID; [Tag(2)] public ulong RoleID; }
public sealed class RoleDeleteAck { [Tag(1)] public uint RetCode; }

public sealed class RoleDisconnectReq
{
    [Tag(1)] public ulong AccountID; [Tag(2)] public ulong RoleID; [Tag(3)] public int LoginCode;
}

public sealed class RoleDisconnectAck { [Tag(1)] public uint RetCode; }
public sealed class MsgGetRandomNameReq { [Tag(1)] public int Sex; }
public sealed class MsgGetRandomNameAck { [Tag(1)] public string Name = ""; }

public sealed class BroadMessageNotify
{
    /// <summary>
    /// MsgID tells which message MsgData holds, and ConnIDs the connections it is meant for.
    /// MsgData is null until set.
    /// </summary>
    [Tag(1)] public uint MsgID; [Tag(2)] public uint[] ConnIDs = []; [Tag(3)] public byte[]? MsgData;
}

public sealed class Msg_HeartBeatReq { [Tag(1)] public ulong RoleID; }
/// <summary>
/// When this is still missing as the next heartbeat goes out, the connection counts as
/// ECS_WEAKLY_CONNECTED.
/// </summary>
public sealed class Msg_HeartBeatAck { [Tag(1)] public uint RetCode; }
