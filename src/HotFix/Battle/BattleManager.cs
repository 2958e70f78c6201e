namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>Owns the one battle that runs, changes between its kinds behind a black cut, and shows what outlives a battle: numbers and drops.</summary>
public sealed class BattleManager : GameFrameworkModule, IUpdate
{
    private const int StartMilliseconds = 1000;

    private readonly MomentShow moments = new();
    private BattleBase? currentBattle;

    public BattleManager() => HotFixMode.Event.AddListener<BattleEventArg>(BattleEventNotify);

    public BattleType currentBattleType { get; private set; }

    public DamageShowManager damageShow { get; } = new();

    public DropItemMananger DropItem { get; } = new();

    public BuffManager buffManager { get; } = new();

    /// <summary>All chance in battles comes from here; a test hands in its own.</summary>
    public Random Dice { get; set; } = new();

    public BattleBase? GetCurrentBattle() => currentBattle;

    /// <summary>Ends the running battle and starts another, which may be seen at once.</summary>
    public async Task StartBattle(BattleType type)
    {
        BattleBase.ShowBattle();
        DestroyCurrentBattle();
        currentBattleType = type;
        currentBattle = Create(type);
        currentBattle?.OnInit();
        var started = currentBattle;
        await GameEngine.Current.Scheduler.Delay(StartMilliseconds);
        // Another may have begun in the dark meanwhile, and a stage may have its reasons for staying dark.
        if (started == currentBattle && started is not NormalBattle)
            BattleBase.ShowBattle();
    }

    /// <summary>Ends the running battle and starts one of another kind under the black cut; calls back when it has begun.</summary>
    public void ChangeBattle(BattleType type, NoneParamCallBack? del)
    {
        DropItem.BringHome();
        currentBattle?.OnDestroy();
        currentBattle = null;
        EXTool.OpenScreenCutMask(() =>
        {
            HotFixMode.Character.ClearCharacters();
            StartBattle(type).Forget();
            del?.Invoke();
        });
    }

    public void DestroyCurrentBattle()
    {
        var ending = currentBattle;
        if (ending is not null)
            DropItem.BringHome();
        currentBattle = null;
        currentBattleType = BattleType.None;
        ending?.OnDestroy();
    }

    /// <summary>Lets a number rise from somebody who is still standing.</summary>
    public void CreateDamageShow(Character owner, long damage, DamageShowType type)
    {
        if (!owner.isDie)
            damageShow.CreateDamageShow(owner, damage, type);
    }

    public void OnUpdate()
    {
        currentBattle?.OnUpdate();
        DropItem.OnUpdate();
        damageShow.OnUpdate();
    }

    public override void OnClose()
    {
        DestroyCurrentBattle();
        HotFixMode.Event.RemoveListener<BattleEventArg>(BattleEventNotify);
        damageShow.OnDestroy();
        moments.OnDestroy();
    }

    private static BattleBase? Create(BattleType type) => type switch
    {
        BattleType.Normal => new NormalBattle(),
        BattleType.Arena => new ArenaBattle(),
        BattleType.MagicVally => new MagicVallyBattle(),
        BattleType.ChaosCastle => new ChaosCastleBattle(),
        _ => null,
    };

    private void BattleEventNotify(object? sender, IEventArgs? args)
    {
        if (args is BattleEventArg { notifyEvnet: BattleNotifyEvent.AddCharacter, param: Character character })
            ShowBattlePlugin(character);
    }

    private void ShowBattlePlugin(Character character)
    {
        var kind = character.type switch
        {
            CharacterType.LocalHero => BattlePluginType.Complex,
            CharacterType.Monster or CharacterType.Enemy => BattlePluginType.Hp,
            CharacterType.Boss when currentBattleType == BattleType.Normal => BattlePluginType.Hp,
            _ => BattlePluginType.None,
        };
        HotFixMode.BattlePlugin.CreateBattlePlugin(character, kind, initStates: character.type == CharacterType.LocalHero).Forget();
    }
}
