namespace HotFix.Kestrav;

/// <summary>Tells a view that ticks each frame when so many seconds of game time have passed. The first time is at once.</summary>
public sealed class Every
{
    private readonly float seconds;
    private float time;

    public Every(float seconds) => this.seconds = time = seconds;

    /// <summary>To be asked once a frame.</summary>
    public bool HasPassed()
    {
        bool hasPassed = time >= seconds;
        if (hasPassed)
            time -= seconds;
        time += GameEngine.Current.Clock.DeltaTime;
        return hasPassed;
    }
}
