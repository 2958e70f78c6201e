using System.Numerics;

namespace Engine;

/// <summary>Makes an object spring into sight whenever it is shown, from a smaller size and perhaps from beside its place. It runs while game time stands still.</summary>
[TemplateElement("PopIn")]
public sealed class PopIn : Component
{
    private Vector3 size;
    private Vector2 place;

    /// <summary>The part of its size that it begins with.</summary>
    public float From { get; set; } = 0.7f;

    /// <summary>How far from its place it begins.</summary>
    public Vector2 Slide { get; set; }

    public float Seconds { get; set; } = 0.3f;

    protected override void OnCreated()
    {
        size = Transform.LocalScale;
        place = Transform.AnchoredPosition;
    }

    protected override void OnEnabled()
    {
        if (From != 1)
        {
            Transform.LocalScale = size * From;
            Transform.ScaleTo(size, Seconds).With(Ease.Overshoot).InRealTime();
        }
        if (Slide == Vector2.Zero)
            return;
        Transform.AnchoredPosition = place + Slide;
        Transform.MoveAnchored(place, Seconds).With(Ease.Overshoot).InRealTime();
    }

    protected override void OnDisabled()
    {
        Engine.Tweens.Stop(Owner);
        Transform.LocalScale = size;
        if (Slide != Vector2.Zero)
            Transform.AnchoredPosition = place;
    }
}
