using System.Numerics;

namespace GameFramework.Kestrav;

/// <summary>Marks the button that leaves a window. The back key presses the one that the player could click.</summary>
[TemplateElement("WayOut")]
public sealed class WayOut : Component
{
    /// <summary>Presses the way out of what lies on top; false when there is none.</summary>
    public static bool TryTake(SceneObject screen)
    {
        var exit = screen.GetComponentsInChildren<WayOut>(includeInactive: false).FindLast(static exit => exit.IsReachable());
        if (exit?.Owner.GetComponent<UIEventListener>() is not { } button)
            return false;
        button.Click();
        return true;
    }

    private bool IsReachable()
    {
        if (Engine.DrawList.GetCamera(Owner) is not { } camera)
            return false;
        var middle = camera.WorldToScreen(new Vector3(Transform.TransformPoint(Transform.Rect.Center), Transform.WorldDepth));
        for (var touched = Engine.DrawList.Pick(middle)?.Owner; touched is not null; touched = touched.Parent)
            if (touched == Owner)
                return true;
        return false;
    }
}
