using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>
/// Shows on a function's button how far the function is open: hidden or behind a lock, new and waiting for a touch, just opening,
/// or open. The effects are templates; the button gets copies that carry their names, so showing the same state twice adds nothing.
/// A function whose button does more has a class of its own, which its model registers.
/// </summary>
public class FunctionLock(FunctionButton button)
{
    private const int UnlockEffectTime = 1200;
    protected const string Sound = "unlock.wav";

    private static readonly Dictionary<int, Func<FunctionButton, FunctionLock>> Kinds = [];

    protected FunctionButton Button => button;

    protected SceneObject Widget => button.Widget;

    /// <summary>Whether there is anything behind the button. It hides while there isn't.</summary>
    protected virtual bool HasContent => true;

    private SceneObject? Lock => EXTool.GetReferceKey(Widget, "lock");

    /// <summary>Lets a function's button be shown by a class of its own.</summary>
    public static void Register(int function, Func<FunctionButton, FunctionLock> create) => Kinds[function] = create;

    public static Task Show(FunctionButton button) =>
        (Kinds.TryGetValue(button.Row.ID, out var create) ? create(button) : new FunctionLock(button)).Show();

    /// <summary>The function has been opened.</summary>
    protected virtual void ShowOpen()
    {
        if (!HasContent)
        {
            Widget.SetActive(false);
            return;
        }
        Widget.SetActive(true);
        EXTool.TrySetActive(Lock, false);
        RemoveCopies(button.UnlockEffect);
        RemoveCopies(button.LockEffect);
    }

    /// <summary>The function can be entered, but the player doesn't know yet.</summary>
    protected virtual async Task ShowNew()
    {
        var row = button.Row;
        if (row is { isAuto: 0, isShow: 1 })
            EXTool.SetFunctionFlag(row.ID, EXTool.Announced);
        if (row is { effect: 0, isShow: 1 })
        {
            if (!Widget.ActiveSelf && HasContent)
                await Enter();
            return;
        }
        if (row.isShow != 0)
            Widget.SetActive(true);
        // No touch would ever end the beckoning of a function that is neither hidden before nor announced.
        if (button.LockEffect is null || row is { isAuto: 0, isShow: 0 })
            return;
        if (Widget.Find(button.LockEffect.Name) is null)
            AddCopy(button.LockEffect, Vector3.Zero);
        EXTool.TrySetActive(Lock, false);
    }

    /// <summary>The touch has come that opens the function.</summary>
    protected virtual async Task ShowOpening()
    {
        if (button.UnlockEffect is not { } effect)
            return;
        var place = Lock?.Transform.LocalPosition ?? Vector3.Zero;
        EXTool.TrySetActive(Lock, false);
        RemoveCopies(button.LockEffect);
        if (Widget.Find(effect.Name) is { } present)
            present.SetActive(true);
        else
            AddCopy(effect, place);
        HotFixMode.Audio.PlayUISound(Sound);
        EXTool.SetFunctionFlag(button.Row.ID, EXTool.Announced);
        await GameEngine.Current.Scheduler.Delay(UnlockEffectTime);
        if (Widget.Exists())
            await Show(button with { LockEffect = null });
    }

    /// <summary>A button that was hidden comes.</summary>
    protected virtual Task Enter()
    {
        Widget.SetActive(true);
        return Task.CompletedTask;
    }

    private Task Show()
    {
        switch (EXTool.FunctionUnlockState(button.Row.ID))
        {
            case FunctionUnlockEnum.Unlocked:
                ShowOpen();
                return Task.CompletedTask;
            case FunctionUnlockEnum.FirstLock:
                return ShowNew();
            case FunctionUnlockEnum.UnlockEffectPlay:
                return ShowOpening();
            default:
                if (button.Row.isAuto != 0)
                    EXTool.TrySetActive(Lock, true);
                if (button.Row.isShow != 0)
                    Widget.SetActive(false);
                return Task.CompletedTask;
        }
    }

    private void AddCopy(SceneObject template, Vector3 place)
    {
        var copy = template.Clone(Widget);
        copy.Name = template.Name;
        copy.Transform.LocalPosition = place;
        copy.SetActive(true);
    }

    private void RemoveCopies(SceneObject? template)
    {
        while (template is not null && Widget.Find(template.Name) is { } copy)
            copy.DestroyNow();
    }
}
