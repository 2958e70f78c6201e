namespace GameFramework.Kestrav;

/// <summary>Makes a button shrink a little while it is pressed and spring back when it is let go.</summary>
[TemplateElement("PressEffect")]
public sealed class ButtonScale : Component, IPointerPress
{
    // The way back takes longer, or nobody would see it spring.
    private const float SpringDurations = 3;

    [TemplateSetting("down")] public float Down = 0.88f;
    [TemplateSetting("duration")] public float Duration = 0.07f;
    [TemplateSetting("target")] public SceneObject? Target;

    private float upScale;

    public void OnPointerDown(PointerEventData data) => OnPress(true);

    public void OnPointerUp(PointerEventData data) => OnPress(false);

    public void OnPress(bool isPressed)
    {
        if (!Enabled || !Target.Exists())
            return;
        if (isPressed)
            Target.Transform.ScaleTo(upScale * Down, Duration);
        else
            Target.Transform.ScaleTo(upScale, Duration * SpringDurations).With(Ease.Overshoot);
    }

    protected override void OnCreated()
    {
        Target ??= Owner;
        upScale = Target.Transform.LocalScale.X;
    }

    // A button that is hidden while pressed would come back small.
    protected override void OnDisabled()
    {
        if (!Target.Exists() || Target.Transform.LocalScale.X == upScale)
            return;
        Engine.Tweens.Stop(Target);
        Target.Transform.LocalScale = new System.Numerics.Vector3(upScale);
    }
}
