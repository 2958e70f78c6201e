namespace LocalServer;

/// <summary>The server's clock. Tests of the game may put it forward.</summary>
public sealed class MovableClock(TimeProvider real) : TimeProvider
{
    public TimeSpan Offset { get; set; }

    public override TimeZoneInfo LocalTimeZone => real.LocalTimeZone;

    public override DateTimeOffset GetUtcNow() => real.GetUtcNow() + Offset;
}
