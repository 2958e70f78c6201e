/*
 * Covers the boss mode: its current state, buying tries, adverts, the ranking with its reward, and
 * the fight itself. A fight sends level and hp in Msg_MagickaStartReq, gets a randcode back, and
 * closes with Msg_MagickaFinishReq, which carries the damage, the heroes and an md5.
 * Msg_MagickaDataAck and the ranking answer are snapshots, and nothing in these classes updates
 * them after a fight.
 */
namespace HotFix.Kestrav.PBMessage;

// The boss mode (205000 to 205013). "Magcika" is how the ranking classes are spelt on both sides.

public sealed class Msg_MagickaDataReq { [Tag(1)] public uint data; }

// timestamp counts milliseconds; magickastatus 2: the ranking reward waits, 1: it is taken.
public sealed class Msg_MagickaDataAck
{
    [Tag(1)] public uint level; [Tag(2)] public double hp; [Tag(3)] public double mostdmg; [Tag(4)] public double totaldmg;
    /// <summary>
    /// timestamp and current are unsigned, so compare before subtracting: 5 - 7 as ulong wraps to
    /// 18446744073709551614 instead of giving -2.
    /// </summary>
    [Tag(5)] public uint rank; [Tag(6)] public ulong times; [Tag(7)] public ulong timestamp; [Tag(8)] public ulong current;
    [Tag(9)] public ulong buytimes; [Tag(10)] public List<Msg_MagickaAds> ads = []; [Tag(11)] public ulong recovertimes;
    /// <summary>
    /// Test for 2 when asking whether a reward waits, because the value for a reward already taken
    /// is 1 and so not zero either.
    /// </summary>
    [Tag(12)] public uint magickastatus;
}

// type 1: the advert for a key, 2: the one on display.
public sealed class Msg_MagickaAds
{
    [Tag(1)] public uint type; [Tag(2)] public uint adtimes; [Tag(3)] public ulong adlasttime;
}

public sealed class Msg_MagickaBuyReq { [Tag(1)] public uint data; }
public sealed class Msg_MagickaBuyAck { [Tag(1)] public uint result; [Tag(2)] public uint times; }
public sealed class Msg_MagickaAdsReq { [Tag(1)] public uint type; }
public sealed class Msg_MagickaAdsAck { [Tag(1)] public uint result; [Tag(2)] public List<ItemData> rewards = []; }
public sealed class Msg_MagcikaRankReq { [Tag(1)] public uint data; }

public sealed class Msg_MagcikaRankAck
{
    [Tag(1)] public List<MagickaRankInfo> lists = []; [Tag(2)] public uint total; [Tag(3)] public uint myrank;
    [Tag(4)] public uint total2; [Tag(5)] public uint myrank2; [Tag(6)] public uint status;
}

public sealed class MagickaRankInfo
{
    [Tag(1)] public uint rank; [Tag(2)] public string gang = ""; [Tag(3)] public string name = "";
    /// <summary>
    /// Damage is a ulong here but a double in Msg_MagickaDataAck, so a cast to compare the two
    /// drops any fraction.
    /// </summary>
    [Tag(4)] public ulong mostdamage; [Tag(5)] public ulong totaldamage; [Tag(6)] public uint level; [Tag(7)] public uint headid;
    [Tag(8)] public uint[] heroids = [];
}

public sealed class Msg_MagcikaGetRewardReq { [Tag(1)] public uint data; }
public sealed class Msg_MagcikaGetRewardAck { [Tag(1)] public uint result; [Tag(2)] public List<ItemData> items = []; }
public sealed class Msg_MagickaStartReq { [Tag(1)] public uint level; [Tag(2)] public double hp; }
public sealed class Msg_MagickaStartAck { [Tag(1)] public uint result; [Tag(2)] public uint randcode; }

public sealed class Msg_MagickaFinishReq
{
    [Tag(1)] public uint level; [Tag(2)] public double hp; [Tag(3)] public double damage;
    [Tag(4)] public List<BattleHero> MyHeros = []; [Tag(5)] public int battletime; [Tag(6)] public string md5 = "";
}

public sealed class Msg_MagickaFinishAck
{
    [Tag(1)] public uint result; [Tag(2)] public ulong reward; [Tag(3)] public ulong reward2;
}
