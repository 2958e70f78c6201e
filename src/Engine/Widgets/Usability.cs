namespace Engine;

public static class Usability
{
    /// <summary>Greys a widget out and stops its reactions, or wakes it again. Touches still don't go through it.</summary>
    public static void SetUsable(this SceneObject widget, bool usable)
    {
        var group = widget.GetOrAddComponent<CanvasGroup>();
        group.Interactable = usable;
        group.Grey = !usable;
    }
}
