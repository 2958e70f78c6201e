namespace HotFix.Kestrav.PBMessage;

// Records that many messages carry, and the one-number request that many features send.

public sealed class Msg_Request { [Tag(1)] public uint data; }
public sealed class ItemData { [Tag(1)] public int ItemID; [Tag(2)] public int ItemNum; }
public sealed class CoinItem { [Tag(1)] public uint kind; [Tag(2)] public long count; }

// pos: battle position 1 to 6, 0 on the merge board.
public sealed class HeroItem
{
    [Tag(1)] public ulong guid; [Tag(2)] public int heroid; [Tag(3)] public int pos; [Tag(4)] public int goldlv;
    [Tag(5)] public int soullv; [Tag(6)] public int awakelv; [Tag(7)] public int skilllv; [Tag(8)] public int islock;
    [Tag(9)] public int evolv;

    /// <summary>Takes over what another record of the same devil says, so that everybody who holds this one knows it.</summary>
    public void Take(HeroItem news) => (heroid, pos, goldlv, soullv, awakelv, skilllv, islock, evolv) =
        (news.heroid, news.pos, news.goldlv, news.soullv, news.awakelv, news.skilllv, news.islock, news.evolv);
}

// randattrids and randattrvalues belong together, index for index.
public sealed class EquipItem
{
    [Tag(1)] public ulong Guid; [Tag(2)] public int EquipID; [Tag(3)] public int StrengthLvl; [Tag(4)] public int RefineLevel;
    [Tag(5)] public int IsUsing; [Tag(6)] public int[] randattrids = []; [Tag(7)] public int[] randattrvalues = [];
    [Tag(8)] public int IsBroken; [Tag(9)] public int islock;
}

public sealed class BagItem
{
    [Tag(1)] public ulong Guid; [Tag(2)] public ulong ItemGuid; [Tag(3)] public int ItemID; [Tag(4)] public long ItemNum;
    [Tag(5)] public bool Bind;
}

public sealed class ActionItem { [Tag(1)] public uint Type; [Tag(2)] public long Action; [Tag(3)] public long Actime; }

// timetype 1: ntimeout is a duration, 2: a moment of the server clock.
public sealed class FuncItem
{
    [Tag(1)] public int functype; [Tag(2)] public long ntimeout; [Tag(3)] public int timetype; [Tag(4)] public int flag;
}

public sealed class JurisdictionItem { [Tag(1)] public uint skillid; [Tag(2)] public uint level; }
public sealed class TaskItem { [Tag(1)] public uint TaskID; [Tag(2)] public int Status; [Tag(3)] public int Progress; }

// The Award fields hold one bit for each box already opened, the first box in bit 0.
public sealed class TaskLoginData
{
    [Tag(1)] public int DailyActive; [Tag(2)] public int WeeklyActive; [Tag(3)] public int CircleActive;
    [Tag(4)] public int NewerActive; [Tag(5)] public int DailyAward; [Tag(6)] public int WeeklyAward;
    [Tag(7)] public int CircleAward; [Tag(8)] public int NewerAward; [Tag(9)] public int CircleStar;
    [Tag(10)] public ulong WeekEndTime; [Tag(11)] public int CircleTimes; [Tag(12)] public List<TaskItem> TaskLists = [];
    [Tag(13)] public int[] BoxQualitys = [];
}

// propertys: the 34 final attributes in the order of CharacterAttributeEnum.
public sealed class BattleHero
{
    [Tag(1)] public uint pos; [Tag(2)] public ulong guid; [Tag(3)] public double[] propertys = [];
    [Tag(4)] public ulong fightval;
}

public sealed class HeroChangeNty { [Tag(1)] public List<HeroItem> ChangeLists = []; [Tag(2)] public ulong[] RemoveLists = []; }

public sealed class EquipChangeNty
{
    [Tag(1)] public List<EquipItem> ChangeLists = []; [Tag(2)] public ulong[] RemoveLists = [];
}

public sealed class BagChangeNty { [Tag(1)] public List<BagItem> ChangeLists = []; [Tag(2)] public ulong[] RemoveLists = []; }

public sealed class BagdeChangeNty
{
    [Tag(1)] public List<BadgeItem> ChangeLists = []; [Tag(2)] public ulong[] RemoveLists = [];
}

public sealed class HaloChangeNty { [Tag(1)] public List<HaloItem> ChangeLists = []; [Tag(2)] public ulong[] RemoveLists = []; }
