using System.Globalization;

namespace HotFix.Kestrav;

using Battle;
using static BattleEventArg;

/// <summary>The stages: their tables, how far the role came, and what the server is asked and told about them.</summary>
[GameModel]
public sealed class BattleModel : GameModel
{
    private const int BossStage = 1;
    private const int AgainstKingdom = 1;
    private const int AgainstPlayer = 2;

    /// <summary>Seals the report of the stage that the server named last.</summary>
    private uint randCode;

    /// <summary>The latest victory, until it is certain that the server knows of it.</summary>
    private Msg_BattleEndReq? report;

    private AccountModel accountModel = null!;
    private PlayerModel playerModel = null!;

    /// <summary>The passive skills of the placed devils; null before the first role.</summary>
    public PassiveSkillManager? passiveSkillManager;

    /// <summary>The best stage that the role has reached.</summary>
    public int currentBestLevel;

    /// <summary>Stages that the last victory jumped over.</summary>
    public int skip;

    public Dictionary<int, LevelConfig> levelConfigDic = [];
    public List<LevelMakeConfig> levelConfigMakeList = [];

    /// <summary>Who may stand in a wave, by the wave's number.</summary>
    public Dictionary<int, List<LevelMonster>> levelMonsterDic = [];

    public Dictionary<int, LevelCombatConfig> levelCombatConfigDic = [];
    public Dictionary<int, MapConfig> battleMapConfigDic = [];
    public Dictionary<int, BuffConfig> buffConfigDic = [];

    /// <summary>The stage that is fought, 1 while no battle runs.</summary>
    public int currentLevel => HotFixMode.Battle.GetCurrentBattle() is null ? 1 : Math.Max(1, playerModel.currentLevel);

    /// <summary>The formula of the stage that is fought; null for a written stage.</summary>
    public LevelMakeConfig? currentLevelConfigMake => Flow?.currentLevelConfigMake;

    /// <summary>Seconds until the enemies get help, and the share of the whole wait that this is.</summary>
    public int supprotLeftTime => Flow?.supportLeftTime ?? 0;

    public float supportLeftFillAmountTime => Flow?.supportLeftFillTime ?? 0;

    /// <summary>Skills could go off by themselves, but wait for a touch: each start of the game switches that off.</summary>
    public static bool AreSkillsWaiting => !GlobalVariable.isAutoSkill && EXTool.FunctionUnlockState(GameFunction.AutomaticSkills) == FunctionUnlockEnum.Unlocked;

    private static LevelManager? Flow => (HotFixMode.Battle.GetCurrentBattle() as NormalBattle)?.levelManager;

    public override void OnInit()
    {
        isLoadCompleted = false;
        accountModel = HotFixMode.GameModel.GetModel<AccountModel>();
        playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
        var tables = HotFixMode.DataTable;
        levelConfigDic = tables.LoadRowsById<LevelConfig>();
        battleMapConfigDic = tables.LoadRowsById<MapConfig>();
        levelCombatConfigDic = tables.LoadRowsById<LevelCombatConfig>();
        buffConfigDic = tables.LoadRowsById<BuffConfig>();
        levelConfigMakeList = [.. tables.LoadRows<LevelMakeConfig>()];
        levelMonsterDic = tables.LoadRows<LevelMonster>().GroupBy(static row => row.wave).ToDictionary(static wave => wave.Key, static wave => wave.ToList());
        isLoadCompleted = true;
        base.OnInit();
    }

    public override void RegisterNetListen()
    {
        base.RegisterNetListen();
        NetworkManager.Answer<Msg_BattleStartAck>(MessageID.MSG_BATTLE_START_ACK, RecvBattleStart);
        NetworkManager.Answer<Msg_BattleEndAck>(MessageID.MSG_BATTLE_END_ACK, RecvBattleEnd);
    }

    public override void OnRoleLogin()
    {
        passiveSkillManager?.OnDestroy();
        passiveSkillManager = new PassiveSkillManager();
        passiveSkillManager.Init();
        base.OnRoleLogin();
    }

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        passiveSkillManager?.OnDestroy();
        passiveSkillManager = null;
        currentBestLevel = skip = 0;
        randCode = 0;
        report = null;
    }

    public override void OnReconnected(RoleLoginAck answer)
    {
        base.OnReconnected(answer);
        // The line broke before the server heard of the victory: it still has that stage.
        if (report is not null && answer.TellsRole && answer.curstageid + 1 == report.StageID)
            HotFixMode.Network.Send(MessageID.MSG_BATTLE_END_REQ, report);
        Flow?.ReconnectRequesetLevel();
    }

    public LevelConfig? GetLevelConfig(int id) => levelConfigDic.GetValueOrDefault(id);

    public BuffConfig? GetBuffConfig(int buffId) => buffConfigDic.GetValueOrDefault(buffId);

    public List<LevelMonster>? GetLevelMonsterConfig(int waveId) => levelMonsterDic.GetValueOrDefault(waveId);

    /// <summary>The formula that makes a stage, or null for a stage that none is for.</summary>
    public LevelMakeConfig? GetLevelMakeConfig(int level) => levelConfigMakeList.Find(row => row.stage_min <= level && level <= row.stage_max);

    /// <summary>Every tenth stage or so a boss waits at the end, and not just a captain.</summary>
    public bool IsBossStage(int level) => level > LevelConfig.LastWritten
        ? GetLevelMakeConfig(level)?.type == BossStage
        : levelCombatConfigDic.Values.FirstOrDefault(row => row.level == level)?.type == BossStage;

    /// <summary>For how many stages a victory at that one counts: far below the best one for several.</summary>
    public int CountStages(int level) => 1 + (Math.Max(0, currentBestLevel - level) / playerModel.defaultParam[GameParameter.StagesForJump]);

    /// <summary>Asks which stage to fight.</summary>
    public void SendBattleStartReq() =>
        HotFixMode.Network.Send(MessageID.MSG_BATTLE_START_REQ, new Msg_BattleStartReq { RoleID = accountModel.roleId });

    /// <summary>Reports a victory, with those who won it.</summary>
    public void SendBattleEndReq(float battleTime, int stageId)
    {
        report = new Msg_BattleEndReq
        {
            RoleID = accountModel.roleId, AreaID = (uint)accountModel.serverId, StageID = (uint)stageId, BattleTime = (int)battleTime,
            BattleType = HotFixMode.Battle.GetCurrentBattle()?.IsPVE() == false ? AgainstPlayer : AgainstKingdom,
            MyHeros = [.. ListWinners()], md5 = randCode.ToString(CultureInfo.InvariantCulture),
        };
        report.md5 = EXTool.GetProtoMD5(report);
        HotFixMode.Network.Send(MessageID.MSG_BATTLE_END_REQ, report);
    }

    public static IEnumerable<BattleHero> ListWinners()
    {
        var roster = HotFixMode.GameModel.GetModel<DevilModel>();
        foreach (ulong guid in HotFixMode.GameModel.GetModel<CompoundModel>().battleHero.Keys)
            if (roster.GetDevil(guid) is { } devil)
                yield return new BattleHero
                {
                    pos = (uint)devil.pos, guid = guid, propertys = devil.GetAllFinialAttributes(isServer: false), fightval = (ulong)Math.Max(0, devil.fightvalue),
                };
    }

    private void RecvBattleStart(Msg_BattleStartAck answer)
    {
        randCode = answer.randcode;
        report = null;
        playerModel.SendDropsAgain(answer.drops);
        BattleNews.RecvBattleStart.Raise(this, answer);
    }

    private void RecvBattleEnd(Msg_BattleEndAck answer)
    {
        report = null;
        // However many stages the server lets the role jump over, nobody lands beyond the first one that is still unbeaten.
        skip = (int)Math.Min(answer.skip, (uint)Math.Max(0, currentBestLevel - currentLevel));
        if (playerModel.serverRoleLoginAck is { } role)
            role.stagenum += (uint)skip + 1;
        Raise(this, BattleNotifyEvent.PassLevel, answer);
    }
}
