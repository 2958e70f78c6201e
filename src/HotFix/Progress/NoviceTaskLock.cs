/*
 * Plays the entrance of the button that a FunctionLock controls. Enter is one asynchronous
 * sequence: it puts the button at the lower edge, waits while it dances, sends it to its place and
 * tidies up after landing. The button may vanish during either wait, so each is followed by a
 * check before anything on it is touched.
 */
using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>The novice tasks' button comes up from the lower edge, dances, and flies to its place.</summary>
internal sealed class NoviceTaskLock(FunctionButton button) : FunctionLock(button)
{
    private const int DanceTime = 1800;
    private const float FlightTime = 0.5f;
    private const int AboveAll = 5000;

    protected override async Task Enter()
    {
        var button = Widget;
        var scheduler = GameEngine.Current.Scheduler;
        // Read before the button is moved, because this is where the flight ends.
        var place = button.Transform.LocalPosition;
        button.Transform.LocalPosition = new Vector3(place.X, -GlobalVariable.screenHeightHalf, 0);
        var dance = button.GetComponent<ClipAnimation>();
        if (dance is not null)
            dance.Enabled = true;
        ShowBadge(button, 0);
        button.SetActive(true);
        // The canvas of its own lifts the button above the rest while it moves; it is removed
        // after landing.
        var canvas = button.GetOrAddComponent<Canvas>();
        (canvas.OverrideSorting, canvas.SortingOrder) = (true, AboveAll);

        await scheduler.Delay(DanceTime);
        if (!button.Exists())
            return;
        if (dance is not null)
            button.RemoveComponent(dance);
        button.Transform.LocalScale = Vector3.One;
        // Not awaited; the delay below lasts as long, 0.5 s or 500 ms.
        _ = button.Transform.MoveLocal(place, FlightTime);
        EXTool.TrySetActive(button.Find("UI_xinshourenwu"), false);

        await scheduler.Delay((int)(FlightTime * 1000));
        if (!button.Exists())
            return;
        button.RemoveComponent(canvas);
        ShowGlow(button.Find("UI_xinshourenwu1"));
        ShowBadge(button, 1);
    }

    /// <summary>The glow behind the button takes its order from the main screen again.</summary>
    private static void ShowGlow(SceneObject? glow)
    {
        if (glow is null)
            return;
        if (glow.GetComponent<UIEffectLayer>() is { } layer)
            layer.canvas = HotFixMode.UI.GetUIView<MainView>()?.sceneObject.GetComponent<Canvas>();
        // Off and on again only after the layer has its canvas, so that the glow starts anew with
        // it.
        glow.SetActive(false);
        glow.SetActive(true);
    }

    private static void ShowBadge(SceneObject button, float alpha)
    {
        if (EXTool.GetReferceKey<Image>(button, "novicetaskred") is { } badge)
            badge.Color = badge.Color.WithAlpha(alpha);
    }
}
