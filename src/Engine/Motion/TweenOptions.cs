namespace Engine;

/// <summary>What can be said about a tween right after making it, each giving the tween back.</summary>
public static class TweenOptions
{
    /// <summary>Waits before it starts.</summary>
    public static T After<T>(this T tween, float seconds) where T : Tween
    {
        tween.Delay = seconds;
        return tween;
    }

    /// <summary>Runs in real time, also while game time stands still.</summary>
    public static T InRealTime<T>(this T tween) where T : Tween => tween.At(Pace.Real);

    /// <summary>Runs on that clock. Steps of a sequence follow the sequence.</summary>
    public static T At<T>(this T tween, Pace pace) where T : Tween
    {
        tween.Pace = pace;
        return tween;
    }

    /// <summary>Calls back at its end; not when it was replaced, stopped or lost its object.</summary>
    public static T OnFinished<T>(this T tween, Action action) where T : Tween
    {
        tween.Finished += action;
        return tween;
    }

    /// <summary>Plays that often from the start, or for ever.</summary>
    public static T Repeat<T>(this T tween, int times = 0) where T : Tween
    {
        tween.Passes = times;
        return tween;
    }

    public static T With<T>(this T tween, Ease ease) where T : PropertyTween
    {
        tween.Ease = ease;
        return tween;
    }

    /// <summary>Goes there and back again that often, or for ever.</summary>
    public static T Swing<T>(this T tween, int times = 0) where T : PropertyTween
    {
        tween.Swings = true;
        tween.Passes = times * 2;
        return tween;
    }
}
