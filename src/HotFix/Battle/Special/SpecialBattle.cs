using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>
/// A battle of one of the modes. At first the camera holds still, and whoever comes stands still too: opponents may stand within reach
/// of each other until everybody begins.
/// </summary>
public abstract class SpecialBattle : BattleBase
{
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
    protected Task<Character?> Bring(Arrival arrival) =>
        isOver ? throw new OperationCanceledException() : characterManager.Bring(arrival, characterManager.Cleared);

    /// <summary>Lets the player's devils stand in line, in the order of their positions.</summary>
    protected async Task BringTeam(Vector2[] line)
    {
        HeroItem[] team = [.. compoundModel.GetBattleHeros().OrderBy(static hero => hero.pos)];
        for (int i = 0; i < team.Length; i++)
            await Bring(new Arrival(team[i].heroid, CharacterType.LocalHero, GetPlace(line, i, team.Length)) { Hero = team[i] });
    }

    /// <summary>A line's places begin at the front; a small team stands at the back.</summary>
    protected static Vector2 GetPlace(Vector2[] line, int index, int count) => line[Math.Clamp(line.Length - count + index, 0, line.Length - 1)];
}
