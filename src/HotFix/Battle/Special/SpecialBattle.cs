using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>
/// A battle of one of the modes. At first the camera holds still, and whoever comes stands still too: opponents may stand within reach
/// of each other until everybody begins.
/// </summary>
public abstract class SpecialBattle : BattleBase
{
    /// <summary>A breath between two arrivals, so that no frame has to make two figures.</summary>
    private const int ArrivalMilliseconds = 10;

    /// <summary>Whether those who come now wait for the others.</summary>
    protected bool isStill { get; set; } = true;

    public override void OnInit()
    {
        base.OnInit();
        HotFixMode.Camera.StopCamera();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        if (EXTool.GetBattleCollectorObj("SkillEffect") is { } effects)
            EXTool.DestroyChildren(effects);
    }

    public override void HandleBattleEvnetNotify(object? sender, IEventArgs? arg)
    {
        if (isStill && arg is BattleEventArg { notifyEvnet: BattleEventArg.BattleNotifyEvent.AddCharacter, param: Character arrived })
            arrived.PauseAi();
    }

    protected void BeginFight()
    {
        isStill = false;
        characterManager.PauseAllCharactersAi(false);
    }

    /// <summary>Brings somebody; null when a fault in their data keeps them away. When the field is cleared meanwhile, the caller ends here.</summary>
    protected async Task<Character?> Bring(
        int who, CharacterType type, Vector2 place, double[]? strength = null, HeroItem? hero = null,
        CharacterEnterEffectType effect = CharacterEnterEffectType.None, DevilData? devil = null)
    {
        if (isOver)
            throw new OperationCanceledException();
        var cleared = characterManager.Cleared;
        var character = await characterManager.TryAddCharacter(who, type, type == CharacterType.LocalHero ? 0 : 1, place, strength, hero, effect, null, devil);
        await GameEngine.Current.Scheduler.Delay(ArrivalMilliseconds, cleared);
        return character;
    }

    /// <summary>Lets the player's devils stand in line, in the order of their positions.</summary>
    protected async Task BringTeam(Vector2[] line)
    {
        HeroItem[] team = [.. compoundModel.GetBattleHeros().OrderBy(static hero => hero.pos)];
        for (int i = 0; i < team.Length; i++)
            await Bring(team[i].heroid, CharacterType.LocalHero, GetPlace(line, i, team.Length), hero: team[i]);
    }

    /// <summary>A line's places begin at the front; a small team stands at the back.</summary>
    protected static Vector2 GetPlace(Vector2[] line, int index, int count) => line[Math.Clamp(line.Length - count + index, 0, line.Length - 1)];
}
