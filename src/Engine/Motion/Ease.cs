namespace Engine;

/// <summary>How a tween spends its time.</summary>
public enum Ease
{
    /// <summary>Quick at first, then settling. What moves without being told how moves like this.</summary>
    Out,
    Linear,
    In,
    InOut,

    /// <summary>Goes a little beyond its end and comes back: for windows and whatever pops up.</summary>
    Overshoot,

    /// <summary>Draws back before it leaves: for what closes.</summary>
    Anticipate,

    /// <summary>Falls on its end and bounces there.</summary>
    Bounce,

    /// <summary>Swings around its end like a spring.</summary>
    Spring,
}

public static class Easing
{
    private const float Pull = 1.70158f;

    /// <summary>The share of the way after a share of the time; exactly 0 and 1 at the ends.</summary>
    public static float At(Ease ease, float t)
    {
        if (t <= 0)
            return 0;
        if (t >= 1)
            return 1;
        float left = 1 - t;
        return ease switch
        {
            Ease.Linear => t,
            Ease.In => t * t,
            Ease.InOut => t < 0.5f ? 2 * t * t : 1 - 2 * left * left,
            Ease.Overshoot => 1 - left * left * ((Pull + 1) * left - Pull),
            Ease.Anticipate => t * t * ((Pull + 1) * t - Pull),
            Ease.Bounce => Bounce(t),
            Ease.Spring => 1 - MathF.Exp(-6 * t) * left * MathF.Cos(MathF.PI * 5 * t),
            _ => 1 - left * left,
        };
    }

    // Four parabolas, each a quarter as high as the last.
    private static float Bounce(float t)
    {
        const float Steepness = 7.5625f, Unit = 2.75f;
        if (t < 1 / Unit)
            return Steepness * t * t;
        if (t < 2 / Unit)
            return Steepness * (t -= 1.5f / Unit) * t + 0.75f;
        if (t < 2.5f / Unit)
            return Steepness * (t -= 2.25f / Unit) * t + 0.9375f;
        return Steepness * (t -= 2.625f / Unit) * t + 0.984375f;
    }
}
