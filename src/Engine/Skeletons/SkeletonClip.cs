namespace Engine;

/// <summary>The pictures that a slot shows during a clip, each from its time on.</summary>
public sealed record SkeletonSwitch(int Slot, float[] Times, int[] Pictures)
{
    /// <summary>The picture at a time, or <paramref name="before"/> when the first key is still to come.</summary>
    public int Sample(float time, int before)
    {
        int picture = before;
        for (int i = 0; i < Times.Length && Times[i] <= time; i++)
            picture = Pictures[i];
        return picture;
    }
}

/// <summary>A named movement of a skeleton.</summary>
public sealed record SkeletonClip(string Name, float Length, bool Cyclic, SkeletonCurve[] Curves, SkeletonSwitch[] Switches)
{
    /// <summary>Lays the clip's values at a time over the pose.</summary>
    public void Apply(SkeletonPose pose, float time)
    {
        foreach (var curve in Curves)
            pose.Change(curve.Bone, curve.Property, curve.Sample(time));
        foreach (var change in Switches)
            pose.Show(change.Slot, change.Sample(time, pose.Data.Slots[change.Slot].Picture));
    }
}
