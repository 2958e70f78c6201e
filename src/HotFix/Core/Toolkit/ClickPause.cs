namespace HotFix.Kestrav;

/// <summary>Keeps an impatient second click from counting.</summary>
/// <param name="seconds">The real time that must lie between two clicks.</param>
public sealed class ClickPause(double seconds)
{
    private double last = double.MinValue;

    /// <summary>To be asked at each click: true when it counts.</summary>
    public bool IsOver()
    {
        double now = GameEngine.Current.Clock.RealTime;
        if (now - last < seconds)
            return false;
        last = now;
        return true;
    }
}
