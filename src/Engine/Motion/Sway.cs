using System.Numerics;

namespace Engine;

/// <summary>Keeps an object gently alive: it bobs, rocks and breathes about its place, on real time and without an end.</summary>
[TemplateElement("Sway")]
public sealed class Sway : Component, IUpdate
{
    private Vector2 place;
    private Vector3 size;
    private float angle;
    private double seconds;

    /// <summary>How far it moves from its place.</summary>
    public Vector2 Move { get; set; }

    /// <summary>How far it rocks, in degrees.</summary>
    public float Turn { get; set; }

    /// <summary>How much it grows and shrinks, as a part of its size.</summary>
    public float Breathe { get; set; }

    /// <summary>Seconds from one swing to the next.</summary>
    public float Period { get; set; } = 3;

    /// <summary>Where in its swing it begins, from 0 to 1, so that neighbours don't move in step.</summary>
    public float Phase { get; set; }

    public void OnUpdate()
    {
        seconds += Engine.Clock.UnscaledDeltaTime;
        float swing = (float)Math.Sin((seconds / Period + Phase) * Math.Tau);
        if (Move != Vector2.Zero)
            Transform.AnchoredPosition = place + Move * swing;
        if (Turn != 0)
            Transform.Rotation = angle + Turn * swing;
        if (Breathe != 0)
            Transform.LocalScale = size * (1 + Breathe * swing);
    }

    protected override void OnCreated()
    {
        place = Transform.AnchoredPosition;
        size = Transform.LocalScale;
        angle = Transform.Rotation;
    }
}
