/*
 * Switches the two effects on the rebirth button: ShowOpen hides both, ShowOpening lights the lock
 * effect, and ShowNew plays the unlock effect with its sound before it passes on to Show.
 */
namespace HotFix.Kestrav;

/// <summary>Rebirth springs open by itself and then beckons until the first touch. Its effects lie on the button and are no templates.</summary>
internal sealed class RebirthLock(FunctionButton button) : FunctionLock(button)
{
    private const int EffectTime = 600;

    protected override void ShowOpen()
    {
        EXTool.TrySetActive(Button.LockEffect, false);
        EXTool.TrySetActive(Button.UnlockEffect, false);
    }

    protected override async Task ShowNew()
    {
        Widget.SetActive(true);
        HotFixMode.Audio.PlayUISound(Sound);
        EXTool.TrySetActive(Button.UnlockEffect, true);
        await GameEngine.Current.Scheduler.Delay(EffectTime);
        // The widget may be gone after the delay; then the flag below isn't set either.
        if (!Widget.Exists())
            return;
        EXTool.TrySetActive(Button.UnlockEffect, false);
        EXTool.SetFunctionFlag(Button.Row.ID, EXTool.EffectWaits);
        // Show gets a copy without the unlock effect, which has just been played; Button itself
        // keeps it.
        await Show(Button with { UnlockEffect = null });
    }

    protected override Task ShowOpening()
    {
        var player = HotFixMode.GameModel.GetModel<PlayerModel>();
        if (player.isFirstUnlock == 0)
            player.isFirstUnlock = 1;
        EXTool.TrySetActive(Button.LockEffect, true);
        return Task.CompletedTask;
    }
}
