using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Something that changes over time and belongs to an object: it ends quietly when the object goes. It plays from the frame in
/// which it is made, in game time unless told otherwise. Awaiting it gives true when it came to its end, false when it was
/// replaced, stopped or lost its object.
/// </summary>
public abstract class Tween(SceneObject owner, EngineObject target)
{
    /// <summary>
    /// What the first step counts at most. The frame in which a view opens takes long, and its tweens would start half done.
    /// </summary>
    private const float LongestFirstStep = 1 / 30f;

    private readonly long bornInFrame = owner.Scene.Engine.Clock.FrameCount;
    private double elapsed;
    private TaskCompletionSource<bool>? completion;

    /// <summary>The object that the tween belongs to and ends with.</summary>
    public SceneObject Owner { get; } = owner;

    /// <summary>What the tween changes: the object itself or one of its components.</summary>
    public EngineObject Target { get; } = target;

    /// <summary>Seconds of one pass, without the delay.</summary>
    public abstract float Length { get; }

    /// <summary>False once the tween came to its end or was stopped.</summary>
    public bool IsAlive { get; private set; } = true;

    internal Sequence? Parent { get; set; }

    internal float Delay { get; set; }

    internal Pace Pace { get; set; }

    /// <summary>How often it plays; 0 for ever.</summary>
    internal int Passes { get; set; } = 1;

    internal Action? Finished { get; set; }

    internal bool HasBegun { get; private set; }

    internal double TotalLength => Passes == 0 ? double.PositiveInfinity : Delay + (double)Length * Passes;

    public void Stop() => End(false);

    public TaskAwaiter<bool> GetAwaiter()
    {
        if (!IsAlive && completion is null)
            return Task.FromResult(HasFinished).GetAwaiter();
        completion ??= new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        return completion.Task.GetAwaiter();
    }

    internal bool HasFinished { get; private set; }

    internal void Tick(EngineClock clock)
    {
        float step = clock.GetDeltaTime(Pace);
        if (elapsed == 0)
            step = Math.Min(step, LongestFirstStep);
        // The time of the frame in which a tween is made passed before it.
        if (clock.FrameCount > bornInFrame)
            elapsed += step;
        MoveTo(elapsed);
    }

    /// <summary>Brings everything to its state at that time after the start; time never runs backwards.</summary>
    internal void MoveTo(double time)
    {
        if (!IsAlive)
            return;
        if (!Target.Exists())
        {
            End(false);
            return;
        }
        double played = time - Delay;
        if (played < 0)
            return;
        if (!HasBegun)
        {
            HasBegun = true;
            Begin();
        }
        if (Length <= 0 || time >= TotalLength)
        {
            Play(Math.Max(Passes, 1) - 1, Length);
            End(true);
            return;
        }
        int pass = (int)(played / Length);
        Play(pass, (float)(played - (double)pass * Length));
    }

    /// <summary>Makes a step of a repeated sequence ready for its next pass.</summary>
    internal virtual void Rewind()
    {
        IsAlive = true;
        HasBegun = HasFinished = false;
    }

    /// <summary>Called when the first pass starts, after the delay.</summary>
    internal abstract void Begin();

    internal abstract void Play(int pass, float time);

    /// <summary>Gives up what the successor takes over.</summary>
    internal abstract void Yield(PropertyTween successor);

    internal virtual bool Concerns(SceneObject owner) => Owner == owner;

    internal virtual void StopFor(SceneObject owner)
    {
        if (Owner == owner)
            Stop();
    }

    internal void End(bool finished)
    {
        if (!IsAlive)
            return;
        IsAlive = false;
        HasFinished = finished;
        if (finished && Finished is not null)
            Guard.Run(Finished, static f => f());
        completion?.TrySetResult(finished);
    }
}
