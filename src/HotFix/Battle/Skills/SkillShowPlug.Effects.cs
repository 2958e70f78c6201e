namespace HotFix.Kestrav.Battle;

/// <summary>What is seen and heard of a skill.</summary>
public sealed partial class SkillShowPlug
{
    private readonly List<FlyerShowPlug> flyerPlugList = [];

    private Task LoadEffects() => Task.CompletedTask;

    private void ShowRelease() { }

    private void ShowHitEffect() { }

    private void PlayReleaseSound() { }

    private void PlayShake() { }

    private void UpdateFlyers() { }

    private void DestroyFlyers() { }

    /// <summary>An effect that flies to its target.</summary>
    public sealed class FlyerShowPlug;
}
