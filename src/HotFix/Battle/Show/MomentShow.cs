using System.Numerics;

namespace HotFix.Kestrav.Battle;

/// <summary>Makes moments stand out in a crowd: whoever casts a skill grows and steps to the front, whoever is beaten runs off in a cloud of dust.</summary>
public sealed class MomentShow
{
    private const string Dust = "flee";
    private const string Shake = "shake_small";
    private const string OutSound = "siwang.wav";

    /// <summary>Milliseconds of the fall after which the beaten begin to run.</summary>
    private const int FrightMilliseconds = 400;
    private const int CastMilliseconds = 650;
    private const float GrowSeconds = 0.12f;
    private const float Growth = 1.18f;

    /// <summary>Who of each side steps forward: one at a time, or nobody would stand out.</summary>
    private readonly Character?[] casters = new Character?[2];

    public MomentShow()
    {
        HotFixMode.Event.AddListener<BattleEventArg>(HandleBattleNotify);
        HotFixMode.Event.AddListener<UINotifyEventArg>(HandleViewNotify);
    }

    public void OnDestroy()
    {
        HotFixMode.Event.RemoveListener<BattleEventArg>(HandleBattleNotify);
        HotFixMode.Event.RemoveListener<UINotifyEventArg>(HandleViewNotify);
    }

    private static void HandleBattleNotify(object? sender, IEventArgs? args)
    {
        if (args is BattleEventArg { notifyEvnet: BattleEventArg.BattleNotifyEvent.RoleDieReady, param: Character beaten })
            RunOff(beaten).Forget();
        // Whoever gets up again isn't out.
        else if (args is BattleEventArg { notifyEvnet: BattleEventArg.BattleNotifyEvent.RoleDie, param: LocalHero })
            HotFixMode.Audio.PlaySoundEffect(OutSound);
    }

    private void HandleViewNotify(object? sender, IEventArgs? args)
    {
        if (args is not UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.TriggerSkill } || sender is not Skill skill || skill is NormalAttack)
            return;
        StepForward(skill.owner).Forget();
        if (skill is { owner.type: CharacterType.Boss, config.shake: "" or "0" })
            ShakeGround(skill.config.animation_time * 10).Forget();
    }

    /// <summary>A boss is felt, whatever his skill does.</summary>
    private static async Task ShakeGround(int milliseconds)
    {
        await HotFixMode.Character.Wait(milliseconds, Pace.Battle);
        EXTool.GetBattleCollectorObj("Camera")?.GetComponent<ClipAnimation>()?.Play(Shake);
    }

    private async Task StepForward(Character caster)
    {
        if (!caster.body.Exists() || casters[caster.standPoint] is { } other && other.body.Exists())
            return;
        casters[caster.standPoint] = caster;
        var body = caster.body.Transform;
        var size = new Vector3(caster.config.scale, caster.config.scale, 0);
        caster.IsInFront = true;
        _ = body.ScaleTo(size * Growth, GrowSeconds).At(Pace.Battle);
        await HotFixMode.Character.Wait(CastMilliseconds, Pace.Battle);
        casters[caster.standPoint] = null;
        caster.IsInFront = false;
        if (!caster.body.Exists())
            return;
        _ = body.ScaleTo(size, GrowSeconds).At(Pace.Battle);
    }

    private static async Task RunOff(Character beaten)
    {
        await HotFixMode.Character.Wait(FrightMilliseconds, Pace.Battle);
        var dust = await CommonEffect.Load(Dust);
        if (dust is null || !beaten.gameObject.Exists() || EXTool.GetBattleCollectorObj("SkillEffect") is not { } root)
            return;
        var shown = dust.Clone(root);
        EXTool.SetTargetState(shown, beaten.gameObject);
    }
}
