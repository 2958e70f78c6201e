using System.Numerics;

namespace Engine;

public enum EmitterShape
{
    /// <summary>Anywhere in an ellipse.</summary>
    Circle,

    /// <summary>On the rim of an ellipse.</summary>
    Ring,

    /// <summary>Anywhere in a rectangle.</summary>
    Box,
}

/// <summary>
/// One kind of particle in an effect. Pairs of numbers are the least and the greatest value that a particle may get; lists are
/// values over its life, evenly spaced. Units are screen units, seconds and degrees, with y upwards.
/// </summary>
public sealed class EmitterData
{
    /// <summary>The sprite as bundle and name, like "atlas/effects/star".</summary>
    public string Sprite { get; set; } = "";

    /// <summary>How many particles appear in each run of the effect.</summary>
    public int Count { get; set; } = 1;

    /// <summary>When the first one appears.</summary>
    public float At { get; set; }

    /// <summary>In how much time all of them appear: 0 for one burst.</summary>
    public float Over { get; set; }

    public Vector2 Life { get; set; } = Vector2.One;

    public EmitterShape Shape { get; set; }

    /// <summary>Half the width and half the height of the shape.</summary>
    public Vector2 Extent { get; set; }

    /// <summary>The shape's middle relative to the object.</summary>
    public Vector2 Place { get; set; }

    /// <summary>The middle direction: 90 is up.</summary>
    public float Angle { get; set; } = 90;

    /// <summary>How far directions may differ: 360 for all.</summary>
    public float Spread { get; set; } = 360;

    /// <summary>Each particle flies away from the shape's middle, or with a negative speed towards it.</summary>
    public bool Outward { get; set; }

    public Vector2 Speed { get; set; }

    /// <summary>Pulls upwards, or downwards when negative.</summary>
    public float Gravity { get; set; }

    /// <summary>How fast particles lose their speed: about the share in each second.</summary>
    public float Drag { get; set; }

    /// <summary>The length of a particle's longer side.</summary>
    public Vector2 Size { get; set; } = new(30);

    public float[] SizeOverLife { get; set; } = [1];

    public Vector2 Turn { get; set; }

    /// <summary>Turned degrees a second.</summary>
    public Vector2 Spin { get; set; }

    /// <summary>Turns each particle into the direction that it flies in.</summary>
    public bool Follow { get; set; }

    public Color[] Colors { get; set; } = [Color.White];

    public float[] AlphaOverLife { get; set; } = [1, 0];

    /// <summary>Each particle takes one of these and multiplies its colour by it.</summary>
    public Color[] Tints { get; set; } = [Color.White];

    /// <summary>Brightens what lies behind in place of covering it.</summary>
    public bool Additive { get; set; }

    /// <summary>Particles stay where they appeared when the object moves on.</summary>
    public bool Trail { get; set; }

    /// <summary>What is wrong with the settings, or null.</summary>
    internal string? FindFault()
    {
        if (Sprite.Length == 0)
            return "an emitter needs a sprite";
        if (Count < 1)
            return "the count must be at least 1";
        if (Life.X <= 0 || Life.Y < Life.X)
            return "the life needs a least and a greatest time above 0";
        if (At < 0 || Over < 0)
            return "times can't be negative";
        bool isComplete = SizeOverLife.Length > 0 && AlphaOverLife.Length > 0 && Colors.Length > 0 && Tints.Length > 0;
        return isComplete ? null : "a list needs at least one value";
    }
}
