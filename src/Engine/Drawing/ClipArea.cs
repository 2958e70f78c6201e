namespace Engine;

/// <summary>Hides what lies below it in the tree but outside its rectangle, for the eye and for touches: the window of a scroll view.</summary>
[TemplateElement("ClipArea")]
public sealed class ClipArea : Component
{
    internal ClipArea? Outer => Owner.Parent?.GetComponentInParent<ClipArea>();

    protected override void OnEnabled() => Owner.Scene.MarkStructureChanged();

    protected override void OnDisabled() => Owner.Scene.MarkStructureChanged();
}
