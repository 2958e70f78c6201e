namespace HotFix.Kestrav;

/// <summary>How far experience has carried a guild or its chest. The game and its server reckon with the same steps.</summary>
/// <param name="Step">The last threshold that is reached, from 0.</param>
/// <param name="Gained">What was gained since then.</param>
/// <param name="Needed">What lies between that threshold and the next one.</param>
public readonly record struct LevelProgress(int Step, ulong Gained, ulong Needed)
{
    /// <summary>The share of the way to the next threshold, from 0 to 1.</summary>
    public float Share => Needed == 0 ? 1 : (float)Gained / Needed;

    /// <param name="thresholds">Where each level begins, from the lowest on. Behind the last one the way stays complete.</param>
    public static LevelProgress Of(ulong experience, IReadOnlyList<ulong> thresholds)
    {
        int step = Math.Max(0, thresholds.Count(threshold => threshold <= experience) - 1);
        if (step + 1 < thresholds.Count)
            return new LevelProgress(step, experience - thresholds[step], thresholds[step + 1] - thresholds[step]);
        ulong last = step == 0 ? 0 : thresholds[step] - thresholds[step - 1];
        return new LevelProgress(step, last, last);
    }

    public override string ToString() => FormattableString.Invariant($"{Gained}/{Needed}");
}
