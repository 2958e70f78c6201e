namespace HotFix.Kestrav;

/// <summary>Who may hang a banner into the sky over the fight, the most urgent first.</summary>
public enum SkyBanner
{
    /// <summary>How a stage has ended.</summary>
    Show = 0,

    /// <summary>A button has come, and calls for the player's eyes.</summary>
    Unlock = 1,

    Boss = 2,

    /// <summary>What makes stronger, after defeats.</summary>
    Help = 3,

    /// <summary>Something was achieved.</summary>
    Done = 4,
}

/// <summary>
/// The sky over the fight holds one banner at a time. Whoever wants to speak there asks in each frame whether he may; a more urgent
/// one makes him step aside for a while.
/// </summary>
public sealed class Sky
{
    private readonly HashSet<SkyBanner> shown = [];

    /// <summary>Some banner hangs there.</summary>
    public bool IsTaken => shown.Count > 0;

    /// <summary>The player looks at the fight: no window, show or guide has his attention.</summary>
    public static bool IsSeen => !GuideManager.CheckGuidePlaying() && HotFixMode.UI.IsFightSeen;

    public bool IsFree(SkyBanner banner)
    {
        foreach (var other in shown)
            if (other < banner)
                return false;
        return IsSeen;
    }

    public void Take(SkyBanner banner) => shown.Add(banner);

    public void Leave(SkyBanner banner) => shown.Remove(banner);

    /// <summary>The screen below it is left, with all that hangs there.</summary>
    public void Clear() => shown.Clear();
}
