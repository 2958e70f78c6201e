namespace Engine.Desktop;

/// <summary>
/// Decides how many of the window's pixels are drawn where the processor does it. When frames come late for a while, they are drawn
/// smaller and enlarged when they are shown; as soon as there is time again, sharper.
/// </summary>
internal sealed class DrawnSize
{
    /// <summary>A window of this width is always drawn in full.</summary>
    public const int SmallestWidth = 540;

    // A step back to sharper frames costs half as much again, so there is a gap between both limits.
    private const double Late = 0.9;
    private const double Early = 0.45;
    private const double SecondsLate = 1.5;
    private const double SecondsEarly = 8;

    private static readonly float[] Shares = [1, 0.8f, 0.65f, 0.5f];

    private int step;
    private double late;
    private double early;

    /// <summary>The size in which a frame of a window with that many pixels is drawn.</summary>
    public (int Width, int Height) Fit(int width, int height)
    {
        float share = Math.Min(1, Math.Max(Shares[step], SmallestWidth / (float)width));
        return ((int)MathF.Round(width * share), (int)MathF.Round(height * share));
    }

    /// <summary>To be told after each frame how long drawing it took, and how much time there is for one.</summary>
    public void Note(double seconds, double available)
    {
        // Slow frames now and then, as when a view opens, balance out.
        late = Math.Max(0, late + (seconds > available * Late ? available : -available));
        early = seconds < available * Early ? early + available : Math.Max(0, early - 4 * available);
        if (late >= SecondsLate && step < Shares.Length - 1)
            Go(step + 1);
        else if (early >= SecondsEarly && step > 0)
            Go(step - 1);
    }

    private void Go(int next)
    {
        step = next;
        late = early = 0;
    }
}
