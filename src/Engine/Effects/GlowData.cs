using System.Numerics;

namespace Engine;

/// <summary>A light of an effect that stands at its place and breathes, for as long as the effect runs. Units are screen units, with y upwards.</summary>
public sealed class GlowData
{
    /// <summary>The sprite as bundle and name, like "atlas/effects/glow".</summary>
    public string Sprite { get; set; } = "";

    /// <summary>The length of its longer side.</summary>
    public float Size { get; set; } = 200;

    /// <summary>Its middle relative to the object.</summary>
    public Vector2 Place { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>How strong it is at the least and at the most.</summary>
    public Vector2 Alpha { get; set; } = Vector2.One;

    /// <summary>Seconds from one breath to the next.</summary>
    public float Period { get; set; } = 2;
}
