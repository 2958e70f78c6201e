namespace GameFramework.Kestrav;

/// <summary>Marks the button that leaves a window, or the shade beside which nothing else does. The back key presses the one that the player could click.</summary>
[TemplateElement("WayOut")]
public sealed class WayOut : Component
{
    // Its window lies over the middle of a shade, but not over the screen's corner.
    private bool IsWithinReach => Engine.DrawList.IsWithinReach(Owner) || Engine.DrawList.Pick(System.Numerics.Vector2.One)?.Owner == Owner;

    /// <summary>Presses the way out of what lies on top; false when there is none.</summary>
    public static bool TryTake(SceneObject screen)
    {
        var exit = screen.GetComponentsInChildren<WayOut>(includeInactive: false).FindLast(static exit => exit.IsWithinReach);
        if (exit?.Owner.GetComponent<UIEventListener>() is not { } button)
            return false;
        button.Click();
        return true;
    }
}
