/*
 * Runs a fight against the clock in which a boss that falls is replaced by another. OnInit sets
 * the time and starts OnInitAsync, which brings the boss and the devils and only then sets
 * Running. From there OnUpdate counts the time down to BattleEnd, and the removal of a Boss starts
 * UpdateLevel, which brings the next one with the health the model holds. Both react in Running
 * alone, and UpdateLevel reads the state again after its waits, because the fight can stop
 * meanwhile.
 */
using System.Numerics;

namespace HotFix.Kestrav.Battle;

using static BattleEventArg;

/// <summary>The player's devils against the valley's bosses, one after the other, until the time is over. What counts is the damage.</summary>
public sealed class MagicVallyBattle : SpecialBattle
{
    private const int BossFigure = 201002;
    private const int Map = 7;
    private const int BossPauseMilliseconds = 1300;
    private const float heroOffsetY = 0.06f;
    private const string FarewellEffect = "UI_shuaxin";

    private static readonly Vector2 bossBornPos = new(-1.8f, 0.27f);

    /// <summary>
    /// Position 1 reads index 0. Positions past BattlePlacesConfig.Count start again at index 0 but
    /// stand heroOffsetY higher, the first of them at (-4.98, 0.11), so the table needs at least
    /// that many entries.
    /// </summary>
    private static readonly Vector2[] heroBirthPos =
        [new(-4.98f, 0.05f), new(-6.68f, 0.25f), new(-6.38f, 0.45f), new(-5.28f, 0.1f), new(-6.98f, 0.3f), new(-5.68f, 0.5f)];

    private readonly MagicVallyModel magicVallyModel = HotFixMode.GameModel.GetModel<MagicVallyModel>();
    /// <summary>
    /// The boss brought last, or null if none came. During UpdateLevel it is still the fallen one
    /// until BringBoss replaces it.
    /// </summary>
    private Character? boss;

    public enum MagicVallyBattleState
    {
        Ready = 0,
        Running = 1,
        Pause = 2,
        End = 3,
    }

    public MagicVallyBattleState battleState { get; private set; }

    /// <summary>Seconds of battle.</summary>
    public float battleLeftTime { get; private set; }

    public override void OnInit()
    {
        base.OnInit();
        // The parameter counts in hundredths: 6000 gives 60 seconds.
        battleLeftTime = playerModel.defaultParam[GameParameter.ValleyTime] / 100;
        OnInitAsync().Forget();
    }

    /// <summary>Where a devil of a battle position stands.</summary>
    public static Vector2 GetHeroBirthPos(int pos) => pos switch
    {
        >= 1 and <= BattlePlacesConfig.Count => heroBirthPos[pos - 1],
        > BattlePlacesConfig.Count and <= 2 * BattlePlacesConfig.Count => heroBirthPos[pos - BattlePlacesConfig.Count - 1] + new Vector2(0, heroOffsetY),
        _ => Vector2.Zero,
    };

    public override void OnUpdate()
    {
        if (battleState != MagicVallyBattleState.Running)
            return;
        battleLeftTime -= GlobalVariable.battleDeltaTime;
        if (battleLeftTime <= 0)
            BattleEnd();
    }

    public override void HandleBattleEvnetNotify(object? sender, IEventArgs? arg)
    {
        base.HandleBattleEvnetNotify(sender, arg);
        if (battleState == MagicVallyBattleState.Running && arg is BattleEventArg { notifyEvnet: BattleNotifyEvent.RemoveCharacter, param: Boss })
            UpdateLevel().Forget();
    }

    /// <summary>Stops everybody while the result is shown.</summary>
    public void PauseBattle() => Stop(MagicVallyBattleState.Pause);

    public void BattleEnd() => Stop(MagicVallyBattleState.End);

    private void Stop(MagicVallyBattleState state)
    {
        // UpdateLevel may be waiting at this moment; the changed state keeps it from beginning the
        // fight again.
        battleState = state;
        characterManager.PauseAllCharactersAi(true);
    }

    private async Task OnInitAsync()
    {
        characterManager.ClearCharacters();
        LoadMap(Map);
        await BringBoss();
        foreach (var hero in compoundModel.GetBattleHeros())
            await Bring(new Arrival(hero.heroid, CharacterType.LocalHero, GetHeroBirthPos(hero.pos)) { Hero = hero });
        characterManager.SortCharacterLayer();
        Raise(this, BattleNotifyEvent.LocaHeroLoadComplete);
        // Set only after everybody has come, so loading takes nothing from the clock.
        battleState = MagicVallyBattleState.Running;
        BeginFight();
    }

    /// <summary>Sends the next boss. The clock doesn't wait for him.</summary>
    private async Task UpdateLevel()
    {
        magicVallyModel.UpdateLevelData();
        // After a blow that was exactly hard enough, and after the last boss of all, somebody fresh stands up.
        if (magicVallyModel.boosLeftHp <= 0)
            magicVallyModel.boosLeftHp = magicVallyModel.HealthOf(magicVallyModel.currentLevel);
        Raise(this, BattleNotifyEvent.MagicVallyUpdateLevel);
        // The farewell must come before BringBoss, which overwrites the field with the next boss.
        if (boss?.gameObject is { IsDestroyed: false })
            await ShowBossDieEffect(boss);
        isStill = true;
        characterManager.PauseAllCharactersAi(true);
        await BringBoss();
        characterManager.SortCharacterLayer();
        await characterManager.Wait(BossPauseMilliseconds, Pace.Battle);
        if (battleState == MagicVallyBattleState.Running)
            BeginFight();
    }

    /// <summary>
    /// The boss gets what boosLeftHp holds at this moment, so UpdateLevel has to renew it before it
    /// calls this.
    /// </summary>
    private async Task BringBoss() => boss = await Bring(new Arrival(BossFigure, CharacterType.Boss, bossBornPos) { Strength = [magicVallyModel.boosLeftHp] });

    /// <summary>He goes in a cloud, half of it behind him and half in front.</summary>
    private static async Task ShowBossDieEffect(Character fallen)
    {
        var effect = await CommonEffect.Load(FarewellEffect);
        // He may have been destroyed while the effect loaded, so his object is checked again.
        if (effect is null || !fallen.gameObject.Exists())
            return;
        // With an m_layer of 20 the two clouds get 19 and 21.
        foreach (int side in (int[])[-1, 1])
        {
            var cloud = effect.Clone(fallen.gameObject);
            cloud.Transform.LocalPosition = Vector3.Zero;
            cloud.GetComponent<ParticleEffect>()?.SortingOrder = fallen.m_layer + side;
        }
    }
}
