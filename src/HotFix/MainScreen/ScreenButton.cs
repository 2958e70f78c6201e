namespace HotFix.Kestrav;

/// <summary>A button of the main screen.</summary>
/// <param name="Key">Its widget.</param>
/// <param name="Function">The row of <c>a_type_unlock</c> that opens it; until then a click tells the player what is missing. 0 for none.</param>
/// <param name="Open">What a click does; null for one that only shows that it is open.</param>
/// <param name="GuideStep">What guides hear of the click.</param>
internal sealed record ScreenButton(string Key, int Function, Action? Open, string? GuideStep = null)
{
    /// <summary>Whether there is anything behind the button for this player; null when there always is.</summary>
    public Func<bool>? IsOffered { get; init; }

    /// <summary>The opening is shown on the button itself: it beckons, and bursts at the first touch.</summary>
    public bool HasEffects { get; init; }

    /// <summary>It comes with a show of its own.</summary>
    public bool HasEntrance { get; init; }

    /// <summary>The panel that it opens and closes.</summary>
    public MainView.SubUIViewEnum Panel { get; init; } = MainView.SubUIViewEnum.None;
}
