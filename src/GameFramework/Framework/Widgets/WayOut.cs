namespace GameFramework.Kestrav;

/// <summary>Marks the button that leaves a window. The back key presses the one that the player could click.</summary>
[TemplateElement("WayOut")]
public sealed class WayOut : Component
{
    /// <summary>Presses the way out of what lies on top; false when there is none.</summary>
    public static bool TryTake(SceneObject screen)
    {
        var exit = screen.GetComponentsInChildren<WayOut>(includeInactive: false).FindLast(static exit => exit.Engine.DrawList.IsWithinReach(exit.Owner));
        if (exit?.Owner.GetComponent<UIEventListener>() is not { } button)
            return false;
        button.Click();
        return true;
    }
}
