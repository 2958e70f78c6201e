namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>One stage, from the answer that names it until the next one is asked for. The boss's fall wins it; without a devil left it is lost.</summary>
public sealed partial class Level
{
    private const int LoseMilliseconds = 500;

    private readonly Msg_BattleStartAck m_battleStartAck;
    private readonly CharacterManager characterManager = HotFixMode.Character;
    private readonly CompoundModel compoundModel = HotFixMode.GameModel.GetModel<CompoundModel>();
    private readonly BattleModel battleModel = HotFixMode.GameModel.GetModel<BattleModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly CancellationTokenSource closed = new();
    private readonly WavePlan? plan;

    private BoxReward? boxReward;

    /// <summary>Seconds of battle since the last help for the enemies, and between two of them.</summary>
    private float time;
    private int supportTime;

    /// <summary>Won or lost; nothing that happens afterwards changes it.</summary>
    private bool isClose;

    /// <summary>Its people are called for. Whoever is placed before that comes with them.</summary>
    private bool isBegun;

    public Level(int levelId, Msg_BattleStartAck battleStartAck)
    {
        id = levelId;
        m_battleStartAck = battleStartAck;
        config = battleModel.GetLevelConfig(id);
        levelMakeConfig = config is null ? battleModel.GetLevelMakeConfig(id) : null;
        plan = WavePlan.OfStage(id, battleModel);
        HotFixMode.Battle.GetCurrentBattle()?.LoadMap(plan?.MapId ?? 0);
        HotFixMode.Event.AddListener<BattleEventArg>(HandleEventNotify);
    }

    public int id { get; }

    /// <summary>The row of a written stage.</summary>
    public LevelConfig? config { get; }

    /// <summary>The formula of any other.</summary>
    public LevelMakeConfig? levelMakeConfig { get; }

    public Character? boss { get; private set; }

    /// <summary>Who will lead the stage's people, before they have come; 0 when nobody does.</summary>
    public int BossId => plan?.ListMonsters(Wave.Boss).FirstOrDefault() ?? 0;

    /// <summary>Seconds of game time since everybody stood.</summary>
    public float battleTime { get; private set; }

    /// <summary>Everybody stands, and the fight runs.</summary>
    public bool loadCompleted { get; private set; }

    /// <summary>Seconds until the enemies get help.</summary>
    public int supportLeftTime => Math.Max(0, (int)(supportTime - time));

    public float supportLeftFillAmount => supportTime == 0 ? 0 : (supportTime - time) / supportTime;

    public void OnUpdate()
    {
        if (!loadCompleted || closed.IsCancellationRequested)
            return;
        if (compoundModel.battleHero.Count > 0)
            WaitForSupport();
        battleTime += GameEngine.Current.Clock.DeltaTime;
        boxReward?.OnUpdate();
    }

    public void SendBattleEnd() => battleModel.SendBattleEndReq(battleTime, id);

    /// <summary>Ends the stage, once. Its people stay until the next one begins; whoever was still on the way doesn't come.</summary>
    public void OnDestroy()
    {
        if (closed.IsCancellationRequested)
            return;
        closed.Cancel();
        Raise(this, BattleNotifyEvent.LevelEnd);
        HotFixMode.Event.RemoveListener<BattleEventArg>(HandleEventNotify);
        battleTime = 0;
        foreach (string key in (ReadOnlySpan<string>)["BoxRewardRoot", "SkillEffect"])
            if (EXTool.GetBattleCollectorObj(key) is { } root)
                EXTool.DestroyChildren(root);
    }

    private void WaitForSupport()
    {
        time += GlobalVariable.battleDeltaTime;
        if (time < supportTime || isClose)
            return;
        time = 0;
        ShowSupportMonsters().Forget();
    }

    private void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        if (arg is not BattleEventArg news)
            return;
        switch (news.notifyEvnet)
        {
            case BattleNotifyEvent.RoleDie when news.param is Character character:
                HandleDrop(character);
                if (isClose)
                    break;
                if (character is LocalHero)
                    JudgeLose().Forget();
                else if (character == boss)
                    StageClear();
                break;
            case BattleNotifyEvent.SetupBattleHero when isBegun && BattleNews.SetupBattleHero.TryRead(news, out var devil):
                characterManager.destroyCompleteHeroGuid = 0;
                CreateBattleHero(devil.Devil, devil.Replaced, new Condition(devil.Health, devil.Magic, devil.SkillWait)).Forget();
                break;
            case BattleNotifyEvent.RemoveBattleHero when BattleNews.RemoveBattleHero.TryRead(news, out ulong guid):
                characterManager.RemoveCharacterByGuid(guid, isDestroy: true);
                characterManager.destroyCompleteHeroGuid = guid;
                if (sender is MergeBoard && !isClose && !IsAnybodyLeft())
                    BattleLose();
                break;
        }
    }

    private bool IsAnybodyLeft() => characterManager.GetCharactersListStandPoint(0).Count > 0;

    private void StageClear()
    {
        isClose = true;
        Raise(this, BattleNotifyEvent.Victory, this);
        time = 0;
        characterManager.destroyCompleteHeroGuid = 0;
    }

    private async Task JudgeLose()
    {
        if (IsAnybodyLeft())
            return;
        Raise(this, BattleNotifyEvent.BattleLoseNotWait, this);
        isClose = true;
        await Wait(LoseMilliseconds);
        BattleLose();
    }

    private void BattleLose()
    {
        isClose = true;
        Raise(this, BattleNotifyEvent.Lose, this);
        characterManager.destroyCompleteHeroGuid = 0;
    }

    private Task Wait(int milliseconds) => GameEngine.Current.Scheduler.Delay(milliseconds, closed.Token);
}
