using HotFix.Kestrav.Battle;

namespace HotFix.Kestrav;

using static JumpFunction;
using static UINotifyEventArg;

/// <summary>
/// The valley: its boss, the keys that lead to him, and what the server is asked and told. A fight moves <see cref="currentLevel"/>
/// and <see cref="boosLeftHp"/>; everything else is as the server told it last.
/// </summary>
[GameModel]
public sealed partial class MagicVallyModel : GameModel, IUpdate
{
    private const int Waiting = 2;
    private const int Taken = 1;

    /// <summary>The time of day at which the ranking of damage is reckoned and the next one begins.</summary>
    public static readonly TimeSpan Reckoning = new(22, 50, 0);

    private readonly Every jishiTime = new(1);
    private readonly RefillClock keys = new(WaitingTime.ValleyKey);
    private readonly SureRequest<Msg_MagickaStartReq> start = new(MessageID.MSG_MAGICKA_START_REQ);
    private readonly FightReport<Msg_MagickaFinishReq> report = new(MessageID.MSG_MAGICKA_FINISH_REQ);
    private PlayerModel playerModel = null!;
    private bool mUpdate;
    private int m_rankRewardState;

    /// <summary>Seals the report of the fight that began last.</summary>
    private uint randCode;

    /// <summary>The bosses by their level.</summary>
    public Dictionary<int, MagicDataConfig> magicDataDic = [];

    /// <summary>What damage pays, the smallest first.</summary>
    public List<MagicDamageConfig> magicDamageConfigList = [];

    /// <summary>How the role stands there; null until the server has told it.</summary>
    public Msg_MagickaDataAck? magicServerData;

    /// <summary>The boss before whom the fight began.</summary>
    public int startLevel = 1;

    public int currentLevel = 1;

    /// <summary>The health of the boss that stands there. Below 0 after a blow that was harder than needed: the next one begins with that wound.</summary>
    public double boosLeftHp;

    /// <summary>The damage of the last fight.</summary>
    public double lastHarm;

    /// <summary>How many keys the role can have at a time.</summary>
    public int totalKeyTimes => playerModel.defaultParam[GameParameter.ValleyKeys] + (int)(magicServerData?.buytimes ?? 0);

    /// <summary>Seconds until the next key, while <see cref="needKeyCountDown"/>.</summary>
    public long keyAutoAddLeftTime => keys.SecondsLeft;

    public bool needKeyCountDown => keys.IsRunning;

    /// <summary>When the last fight began, in seconds of real time.</summary>
    public double actualBattleTime { get; private set; }

    /// <summary>What yesterday's place pays: 2 while it waits, 1 when it was taken. The badge follows.</summary>
    public int rankRewardState
    {
        get => m_rankRewardState;
        private set
        {
            m_rankRewardState = value;
            HotFixMode.UI.RedPoint.SetInvoke(RedPointConst.WorldMapMagicVallyRankReward, value == Waiting ? 1 : 0);
        }
    }

    public bool IsRankRewardWaiting => rankRewardState == Waiting;

    private static bool IsFighting => HotFixMode.Battle.GetCurrentBattle() is MagicVallyBattle;

    public override void OnInit()
    {
        playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        magicDataDic = HotFixMode.DataTable.LoadRowsBy<MagicDataConfig>(static row => row.level);
        magicDamageConfigList = [.. HotFixMode.DataTable.LoadRows<MagicDamageConfig>()];
        HotFixMode.Ads.RegisterClaim(GlobalVariable.MagicVallyView_AdsCacheKey1, SendMagicAdsReq);
        HotFixMode.Ads.RegisterClaim(GlobalVariable.MagicVallyView_AdsCacheKey2, SendMagicAdsReq);
        Destinations.Register<MagicVallyView>(JumpTarget.MagicVallyView);
        base.OnInit();
    }

    public override void OnRoleLogin()
    {
        base.OnRoleLogin();
        SendMagicData();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        mUpdate = false;
        keys.Stop();
        start.Forget();
        report.Forget();
        claims.Clear();
        magicServerData = null;
        m_rankRewardState = 0;
        (startLevel, currentLevel, boosLeftHp, lastHarm, randCode) = (1, 1, 0, 0, 0);
    }

    public override void OnServerTimes(ServerTimes times)
    {
        base.OnServerTimes(times);
        // What was asked over the broken line is never answered.
        claims.Clear();
    }

    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        start.SendAgain();
        report.SendAgain();
        SendMagicData();
        if (HotFixMode.UI.GetUIView<MagicVallyView>() is not null)
            SendMagicRank();
    }

    /// <summary>Goes on to the next boss after a fall; one hard blow can be enough for several. Beyond the last one there is nobody new.</summary>
    public void UpdateLevelData()
    {
        int last = magicDataDic.Keys.DefaultIfEmpty().Max();
        while (boosLeftHp < 0 && currentLevel < last)
            boosLeftHp += HealthOf(++currentLevel);
    }

    /// <summary>The full health of a level's boss.</summary>
    public double HealthOf(int level) => magicDataDic.GetValueOrDefault(level)?.bossHp ?? 0;

    public void OnUpdate()
    {
        if (!mUpdate || !jishiTime.HasPassed() || !keys.IsRunning || keys.SecondsLeft > 0 || magicServerData is not { } data)
            return;
        data.times++;
        data.recovertimes++;
        data.timestamp = (int)data.times < totalKeyTimes ? (ulong)playerModel.ServerNowTime * 1000 : 0;
        HandleKeyTimeData();
        SendViewEvent(UINotifyEvent.MagicValleyKeyTimeData);
    }

    /// <summary>Waits for the next key, if one will come.</summary>
    private void HandleKeyTimeData()
    {
        if (magicServerData is { } data)
            keys.Set((int)data.times, totalKeyTimes, (long)data.recovertimes, (long)(data.timestamp / 1000));
    }
}
