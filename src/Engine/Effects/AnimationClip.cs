using System.Numerics;

namespace Engine;

public enum ClipChange
{
    /// <summary>Moves the object from where it stands.</summary>
    Position,

    /// <summary>Multiplies its scale.</summary>
    Scale,

    /// <summary>Turns it, in degrees, from how it stands.</summary>
    Rotation,

    /// <summary>Multiplies the alpha of its canvas group or, without one, of what it draws.</summary>
    Alpha,
}

public readonly record struct ClipKey(float Time, Vector2 Value);

/// <summary>One change of one object over a clip's time; <paramref name="Target"/> is its path below the animated object, empty for that itself.</summary>
public sealed record ClipTrack(string Target, ClipChange Change, IReadOnlyList<ClipKey> Keys, Ease Ease = Ease.InOut)
{
    public Vector2 GetValue(float time)
    {
        int next = 0;
        while (next < Keys.Count && Keys[next].Time <= time)
            next++;
        if (next == 0)
            return Keys[0].Value;
        if (next == Keys.Count)
            return Keys[^1].Value;
        var (from, to) = (Keys[next - 1], Keys[next]);
        return Vector2.Lerp(from.Value, to.Value, Easing.At(Ease, (time - from.Time) / (to.Time - from.Time)));
    }
}

/// <summary>A named animation of an object and what lies below it.</summary>
public sealed record AnimationClip(string Name, float Length, bool Loop, IReadOnlyList<ClipTrack> Tracks);
