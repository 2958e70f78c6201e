namespace Engine;

/// <summary>
/// The engine's clocks, moved only by <see cref="Advance"/>: the window moves them by measured time, a test by what it likes.
/// </summary>
public sealed class EngineClock
{
    /// <summary>No frame counts for more than this much game time, so that a stall doesn't make everything jump.</summary>
    public const float LongestStep = 0.1f;

    private readonly Func<DateTimeOffset>? wallClock;
    private readonly DateTimeOffset start;
    private readonly Dictionary<object, float> scales = new(ReferenceEqualityComparer.Instance);

    /// <summary>Without a wall clock the date moves with the real time that is handed in, from <paramref name="start"/>.</summary>
    public EngineClock(Func<DateTimeOffset>? wallClock = null, DateTimeOffset start = default)
    {
        this.wallClock = wallClock;
        this.start = start;
    }

    /// <summary>How fast game time runs: the product of what everybody asks for; 0 while the game reconnects.</summary>
    public float TimeScale
    {
        get
        {
            float product = 1;
            foreach (float scale in scales.Values)
                product *= scale;
            return product;
        }
        set => SetTimeScale(this, value);
    }

    /// <summary>Seconds of game time in this frame.</summary>
    public float DeltaTime { get; private set; }

    /// <summary>Seconds of real time in this frame.</summary>
    public float UnscaledDeltaTime { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds of real time since the start.</summary>
    public double RealTime { get; private set; }

    /// <summary>How fast battles run compared with the rest of the game.</summary>
    public float BattleSpeed { get; set; } = 1;

    /// <summary>Seconds of game time in this frame, times the battle's speed.</summary>
    public float BattleDeltaTime { get; private set; }

    /// <summary>Seconds of battle time since the start.</summary>
    public double BattleTime { get; private set; }

    public float FixedDeltaTime { get; set; } = 0.02f;

    public long FrameCount { get; private set; }

    /// <summary>Date and time of the device, with its offset.</summary>
    public DateTimeOffset Now => wallClock?.Invoke() ?? start.AddSeconds(RealTime);

    /// <summary>Seconds of this frame on one of the clocks.</summary>
    public float GetDeltaTime(Pace pace) => pace switch
    {
        Pace.Battle => BattleDeltaTime,
        Pace.Real => UnscaledDeltaTime,
        _ => DeltaTime,
    };

    /// <summary>Seconds since the start on one of the clocks.</summary>
    public double GetTime(Pace pace) => pace switch
    {
        Pace.Battle => BattleTime,
        Pace.Real => RealTime,
        _ => Time,
    };

    /// <summary>Asks for a pace on behalf of an owner, so that two who slow the game don't undo each other. 1 withdraws it.</summary>
    public void SetTimeScale(object owner, float scale)
    {
        if (scale == 1)
            scales.Remove(owner);
        else
            scales[owner] = scale;
    }

    internal void Advance(double seconds)
    {
        FrameCount++;
        RealTime += seconds;
        UnscaledDeltaTime = (float)seconds;
        DeltaTime = Math.Min((float)seconds, LongestStep) * TimeScale;
        Time += DeltaTime;
        BattleDeltaTime = DeltaTime * BattleSpeed;
        BattleTime += BattleDeltaTime;
    }
}
