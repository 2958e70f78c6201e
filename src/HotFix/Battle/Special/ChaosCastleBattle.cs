using System.Numerics;

namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>
/// One room of a castle. Its master's fall within the time wins it, whoever else still stands. Outside his own room nothing hurts him
/// while his staff protects him, and he waits behind them: nearer than they are, he would take every blow in vain.
/// </summary>
public sealed class ChaosCastleBattle : SpecialBattle
{
    private const int GuardBuff = 3001;
    private const int GuardStrength = 2;
    private const float ChestHeight = 0.6f;

    private static readonly Vector2 BossPlace = new(10, 0.27f);

    private static readonly Vector2[] heroBirthPos =
        [new(-3.57f, 0.5f), new(-4.57f, 0.3f), new(-5.57f, 0.1f), new(-6.57f, 0.45f), new(-7.57f, 0.25f), new(-8.57f, 0.05f)];

    private readonly ChaosCastleModel castleModel = HotFixMode.GameModel.GetModel<ChaosCastleModel>();

    public enum CastleBattleState
    {
        Ready = 0,
        Running = 1,
        End = 2,
    }

    public CastleBattleState battleState { get; private set; }

    /// <summary>Who waits in the room.</summary>
    public LevelCombatConfig? CurrentCombatConfig { get; private set; }

    public override int? EnemyLevel => CurrentCombatConfig?.level;

    public override void OnInit()
    {
        base.OnInit();
        Init().Forget();
    }

    /// <summary>The fight itself. Whoever stands there for show comes anew.</summary>
    public async Task StartBattle()
    {
        HotFixMode.Camera.PlayCamera();
        characterManager.ClearCharacters();
        isStill = false;
        CurrentCombatConfig = battleModel.levelCombatConfigDic.GetValueOrDefault((int)castleModel.currentCombat);
        LoadCastleMap();
        await BringTeam(heroBirthPos);
        Raise(this, BattleNotifyEvent.LocaHeroLoadComplete);
        if (CurrentCombatConfig is { } combat)
            await BringStaff(new WrittenWaves(combat));
        else
            Log.Error($"No table says who waits in the room {castleModel.currentCombat}");
        characterManager.SortCharacterLayer();
        if (battleState == CastleBattleState.End)
            return;
        battleState = CastleBattleState.Running;
        Judge();
    }

    public override void OnUpdate()
    {
        if (battleState != CastleBattleState.Running)
            return;
        castleModel.curCastleBattleLeftTime -= GlobalVariable.battleDeltaTime;
        if (castleModel.curCastleBattleLeftTime <= 0)
            HandleBattleResult(false);
    }

    public override void HandleBattleEvnetNotify(object? sender, IEventArgs? arg)
    {
        base.HandleBattleEvnetNotify(sender, arg);
        if (arg is not BattleEventArg { notifyEvnet: BattleNotifyEvent.RemoveCharacter, param: Character fallen } || battleState == CastleBattleState.End)
            return;
        if (fallen is Boss)
        {
            castleModel.dropBoxPoint = new Vector2(fallen.worldPos.X, fallen.worldPos.Y + ChestHeight);
            HandleBattleResult(castleModel.curCastleBattleLeftTime > 0);
        }
        else if (battleState == CastleBattleState.Running)
        {
            Judge();
        }
    }

    /// <summary>Ends the fight, once.</summary>
    public void HandleBattleResult(bool isWin)
    {
        if (battleState == CastleBattleState.End)
            return;
        battleState = CastleBattleState.End;
        characterManager.PauseAllCharactersAi(true);
        BattleNews.ChaosCastleBattleResult.Raise(this, isWin ? 1u : 0u);
    }

    /// <summary>Lets the devils stand in the hall while the player chooses.</summary>
    private async Task Init()
    {
        LoadCastleMap();
        await BringTeam(heroBirthPos);
        characterManager.SortCharacterLayer();
        Raise(this, BattleNotifyEvent.LocaHeroLoadComplete);
    }

    private void LoadCastleMap()
    {
        int castle = (int)(castleModel.castleData?.castleid ?? 0) - 1;
        if (castle >= 0 && castle < castleModel.chaosCastleConfigList.Count)
            LoadMap(castleModel.chaosCastleConfigList[castle].map);
    }

    /// <summary>All of a room's staff are as strong as its first group.</summary>
    private async Task BringStaff(WrittenWaves people)
    {
        double[] strength = people.GetStrength(Wave.First);
        foreach (var wave in (Wave[])[Wave.First, Wave.Second, Wave.Support])
            foreach (int monster in people.ListMonsters(wave))
                await Bring(new Arrival(monster, CharacterType.Monster, Level.ChoosePlace(Wave.First)) { Strength = strength });
        foreach (int master in people.ListMonsters(Wave.Boss))
        {
            if (await Bring(new Arrival(master, CharacterType.Boss, BossPlace) { Strength = people.GetStrength(Wave.Boss) }) is not { } boss || castleModel.curIsBossApartment)
                continue;
            HotFixMode.Battle.buffManager.AddBuff(boss, GuardBuff, float.MaxValue, GuardStrength, 0, boss);
            boss.PauseAi();
        }
    }

    /// <summary>Without a devil left the room is lost. A master who stands alone is protected by nobody any more.</summary>
    private void Judge()
    {
        if (characterManager.GetCharactersListStandPoint(0).Count == 0)
            HandleBattleResult(false);
        if (characterManager.GetCharactersListStandPoint(1) is not [Boss alone])
            return;
        HotFixMode.Battle.buffManager.RemoveBuff(alone, GuardBuff);
        if (battleState == CastleBattleState.Running)
            alone.StartAi();
    }
}
