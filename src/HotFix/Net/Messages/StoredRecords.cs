/*
 * Holds a role in the form the database works with, one class for each kind of row. DBRoleLoginAck
 * gathers them: the role's own values in DBRoleData, the rest in parts such as DBBagData that wrap
 * a single list of rows. The rows carry the id of the role that owns them, which client records
 * such as HeroItem leave out. Tags and types differ from those records, so values have to be
 * converted field by field.
 */
namespace HotFix.Kestrav.PBMessage;

// A role as the database server keeps it. No message of the client carries these.

public sealed class DBRoleLoginAck
{
    /// <summary>
    /// Apart from RetCode and RoleID, each part is null until filled, so test it before reading.
    /// </summary>
    [Tag(1)] public uint RetCode; [Tag(2)] public ulong RoleID; [Tag(3)] public DBRoleData? RoleData;
    /// <summary>
    /// Tags 5, 12 and 16 have no field. The numbers after such a gap must stay as they are, or both
    /// ends would read different parts.
    /// </summary>
    [Tag(4)] public DBBagData? BagData; [Tag(6)] public DBEquipData? EquipData; [Tag(7)] public DBGemData? GemData;
    [Tag(8)] public DBTaskData? TaskData; [Tag(9)] public DBMailData? MailData; [Tag(10)] public DBActivityData? ActivityData;
    [Tag(11)] public DBCounterData? CounterData; [Tag(13)] public DBHeroData? HeroData; [Tag(14)] public DBHaloData? Halodata;
    [Tag(15)] public DBBadgeData? Badgedata; [Tag(17)] public DBStoreData? StoreData; [Tag(18)] public DBArenaData? ArenaData;
    [Tag(19)] public DBCastleData? CastleData; [Tag(20)] public DBFriendData? FriendData;
    [Tag(21)] public DBExploreData? ExploreData;
}

/// <summary>
/// Wrapping the list keeps two cases apart: a part with no rows is an empty list, an absent part is
/// null in DBRoleLoginAck.
/// </summary>
public sealed class DBBagData { [Tag(1)] public List<DBBagItem> ItemLists = []; }
public sealed class DBEquipData { [Tag(1)] public List<DBEquipItem> EquipLists = []; }
public sealed class DBGemData { [Tag(1)] public List<DBGemItem> GemLists = []; }
public sealed class DBTaskData { [Tag(1)] public List<DBTaskItem> TaskLists = []; }
public sealed class DBMailData { [Tag(1)] public List<DBMailItem> MailLists = []; }
public sealed class DBActivityData { [Tag(1)] public List<DBActivityItem> ActivityLists = []; }
public sealed class DBCounterData { [Tag(1)] public List<DBCounterItem> CounterLists = []; }
public sealed class DBHeroData { [Tag(1)] public List<DBHeroItem> herolists = []; }
public sealed class DBHaloData { [Tag(1)] public List<DBHaloItem> halolists = []; }
public sealed class DBBadgeData { [Tag(1)] public List<DBBadgeItem> badgelists = []; }
public sealed class DBStoreData { [Tag(1)] public List<DBStoreItem> storelists = []; }
public sealed class DBArenaData { [Tag(1)] public List<DBArenaRecord> records = []; }
public sealed class DBCastleData { [Tag(1)] public List<DBCastleItem> castlelists = []; }

public sealed class DBRoleData
{
    [Tag(1)] public ulong AccountID; [Tag(2)] public ulong RoleID; [Tag(3)] public int Level; [Tag(4)] public double Exp;
    [Tag(5)] public string Name = ""; [Tag(6)] public int LangID; [Tag(7)] public int VipLvl; [Tag(8)] public int VipExp;
    /// <summary>
    /// Actions and Actimes hold in two arrays what ActionItem joins as Action and Actime, so they
    /// have to stay equal in length and order.
    /// </summary>
    [Tag(9)] public long FightValue; [Tag(10)] public ulong GuildID; [Tag(11)] public long[] Actions = [];
    [Tag(12)] public long[] Actimes = []; [Tag(13)] public ulong CreateTime; [Tag(14)] public ulong LogonTime;
    [Tag(15)] public ulong LogoffTime; [Tag(16)] public ulong GroupTime; [Tag(17)] public int Channel;
    /// <summary>
    /// The stage ids are int here and ulong in RoleLoginAck. An unchecked cast would turn -1 into
    /// 18446744073709551615.
    /// </summary>
    [Tag(18)] public int moststageid; [Tag(19)] public int curstageid; [Tag(20)] public double gold;
    [Tag(21)] public double soul; [Tag(22)] public double sumgold; [Tag(23)] public double sumsoul;
    [Tag(24)] public ulong stagetime; [Tag(25)] public ulong leveltime; [Tag(26)] public uint relivetimes;
    [Tag(27)] public uint headid; [Tag(28)] public uint friendnum; [Tag(29)] public ulong guildexp;
    [Tag(30)] public uint initarea; [Tag(31)] public uint onlinetime;
}

public sealed class DBBagItem
{
    /// <summary>
    /// Count is what BagItem calls ItemNum. Bind is an int here and a bool there, so it needs a
    /// test such as Bind != 0.
    /// </summary>
    [Tag(1)] public ulong Guid; [Tag(2)] public ulong RoleID; [Tag(3)] public ulong ItemGuid; [Tag(4)] public uint ItemID;
    [Tag(5)] public long Count; [Tag(6)] public int Bind; [Tag(7)] public int Status;
}

public sealed class DBEquipItem
{
    [Tag(1)] public ulong RoleID; [Tag(2)] public ulong Guid; [Tag(3)] public int EquipID; [Tag(4)] public int StrengthLvl;
    /// <summary>
    /// IsUsing is a bool here and an int in EquipItem. randattrids and randattrvalues must keep
    /// matching by index when rows are converted.
    /// </summary>
    [Tag(5)] public int RefineLevel; [Tag(6)] public bool IsUsing; [Tag(7)] public int[] randattrids = [];
    [Tag(8)] public int[] randattrvalues = []; [Tag(9)] public int broken; [Tag(10)] public int islock;
}

public sealed class DBGemItem
{
    [Tag(1)] public ulong RoleID; [Tag(2)] public ulong Guid; [Tag(3)] public int GemID; [Tag(4)] public int StrengthLvl;
    [Tag(5)] public int RefineLevel; [Tag(6)] public int StarLevel; [Tag(7)] public int RefineExp; [Tag(8)] public int StarExp;
    [Tag(9)] public int Pos;
}

public sealed class DBTaskItem
{
    /// <summary>
    /// FinishTime exists only in the row; TaskItem gives the client the id, status and progress.
    /// </summary>
    [Tag(1)] public ulong RoleID; [Tag(2)] public uint TaskID; [Tag(3)] public int Status; [Tag(4)] public int Progress;
    [Tag(5)] public ulong FinishTime;
}

public sealed class DBMailItem
{
    [Tag(1)] public ulong RoleID; [Tag(2)] public ulong Guid; [Tag(3)] public ulong GroupID; [Tag(4)] public ulong Time;
    [Tag(5)] public ulong SenderID; [Tag(6)] public string Sender = ""; [Tag(7)] public uint MailType;
    [Tag(8)] public uint Status; [Tag(9)] public string Title = ""; [Tag(10)] public string Content = "";
    /// <summary>
    /// A byte array here but a list of ItemData in MailItem, so it must be decoded before the
    /// client's record can be filled; null until set.
    /// </summary>
    [Tag(11)] public byte[]? Items;
}

public sealed class DBActivityItem
{
    [Tag(1)] public ulong RoleID; [Tag(2)] public uint ActivityID; [Tag(3)] public uint ActivityType;
    [Tag(4)] public uint JoinTime; [Tag(5)] public uint DataLen; [Tag(6)] public byte[]? Data;
}

public sealed class DBCounterItem
{
    /// <summary>
    /// Index stands beside CounterID, so a search by CounterID alone may meet several rows.
    /// </summary>
    [Tag(1)] public ulong RoleID; [Tag(2)] public uint CounterID; [Tag(3)] public uint Index; [Tag(4)] public long Value;
    [Tag(5)] public ulong Time; [Tag(6)] public uint Param1; [Tag(7)] public uint Param2;
}

public sealed class DBHeroItem
{
    [Tag(1)] public ulong roleid; [Tag(2)] public ulong guid; [Tag(3)] public int heroid; [Tag(4)] public int pos;
    /// <summary>
    /// Tag 6 has no field. From soullv on, tags are two above those of HeroItem: soullv is 7 here
    /// and 5 there.
    /// </summary>
    [Tag(5)] public int goldlv; [Tag(7)] public int soullv; [Tag(8)] public int awakelv; [Tag(9)] public int skilllv;
    [Tag(10)] public int islock; [Tag(11)] public int evolv;
}

public sealed class DBHaloItem
{
    /// <summary>
    /// Without a guid, it takes roleid and haloid together to find a row.
    /// </summary>
    [Tag(1)] public ulong roleid; [Tag(2)] public int haloid; [Tag(3)] public int pos; [Tag(4)] public int level;
    [Tag(5)] public uint exp;
}

public sealed class DBBadgeItem
{
    [Tag(1)] public ulong roleid; [Tag(2)] public ulong guid; [Tag(3)] public int badgeid; [Tag(4)] public ulong heroguid;
    [Tag(5)] public int level;
}

public sealed class DBStoreItem
{
    [Tag(1)] public ulong roleid; [Tag(2)] public ulong guid; [Tag(3)] public int shopid; [Tag(4)] public int num;
    [Tag(5)] public int pos;
}

public sealed class DBArenaRecord
{
    [Tag(1)] public ulong guid; [Tag(2)] public ulong roleid; [Tag(3)] public uint win; [Tag(4)] public uint score;
    [Tag(5)] public uint add; [Tag(6)] public string name = ""; [Tag(7)] public uint soul; [Tag(8)] public ulong time;
    [Tag(9)] public ulong targetid;
}

public sealed class DBCastleItem
{
    /// <summary>
    /// The castlerand and combat values are separate numbered fields, not arrays, so code that goes
    /// through them has to name each one.
    /// </summary>
    [Tag(1)] public ulong roleid; [Tag(2)] public uint castleid; [Tag(3)] public uint castleapart;
    [Tag(4)] public uint castlerand1; [Tag(5)] public uint castlerand2; [Tag(6)] public uint castlerand3;
    [Tag(7)] public uint finish; [Tag(8)] public uint castlebattle; [Tag(9)] public uint combat1; [Tag(10)] public uint combat2;
    [Tag(11)] public uint combat3;
}

public sealed class DBMagickaData
{
    /// <summary>
    /// hp and the damage values are ulong, so subtracting more damage than hp holds would wrap
    /// round to a huge number in unchecked code.
    /// </summary>
    [Tag(1)] public ulong roleid; [Tag(2)] public int level; [Tag(3)] public ulong hp; [Tag(4)] public ulong time;
    [Tag(5)] public ulong lasttime; [Tag(6)] public ulong totoldamage; [Tag(7)] public ulong mostdamage;
    [Tag(8)] public ulong lastdamage;
}
