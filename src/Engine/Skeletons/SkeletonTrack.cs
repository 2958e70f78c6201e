namespace Engine;

/// <summary>One clip that plays, or has played to its end, on a track of a <see cref="SkeletonPlayer"/>.</summary>
public sealed class SkeletonTrack(int index, SkeletonClip clip, bool loop)
{
    public int Index { get; } = index;

    public SkeletonClip Clip { get; } = clip;

    public bool Loop { get; } = loop;

    /// <summary>Seconds since the start of the clip, or of its present round.</summary>
    public float Time { get; internal set; }

    /// <summary>A clip that is not looped has reached its end; its last pose stays.</summary>
    public bool IsComplete { get; internal set; }
}
