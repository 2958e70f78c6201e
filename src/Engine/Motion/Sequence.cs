namespace Engine;

/// <summary>
/// Tweens, waits and calls, one after the other or at given times. It runs as a whole: options like delay, real time and repeats
/// belong on the sequence. A step whose object goes is left out; the rest goes on as long as the sequence's owner exists.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly List<Step> steps = [];
    private double length;
    private double lastStart;
    private int pass;

    internal Sequence(SceneObject owner) : base(owner, owner) { }

    public override float Length => (float)length;

    /// <summary>Adds a tween that starts when everything so far has ended.</summary>
    public Sequence Append(Tween tween) => Add(length, tween);

    /// <summary>Adds a tween that starts together with the tween added last.</summary>
    public Sequence Join(Tween tween) => Add(lastStart, tween);

    /// <summary>Adds a tween that starts that many seconds after the sequence.</summary>
    public Sequence Insert(float time, Tween tween) => Add(time, tween);

    /// <summary>Makes the sequence longer by a pause.</summary>
    public Sequence Wait(float seconds)
    {
        length += seconds;
        lastStart = length;
        return this;
    }

    /// <summary>Calls when everything so far has ended.</summary>
    public Sequence Call(Action action) => AddStep(new Step(length, length, null, action));

    /// <summary>Calls that many seconds after the start.</summary>
    public Sequence CallAt(float time, Action action)
    {
        length = Math.Max(length, time);
        return AddStep(new Step(time, time, null, action));
    }

    internal override void Begin() { }

    internal override void Play(int newPass, float time)
    {
        while (pass < newPass)
        {
            PlaySteps(double.PositiveInfinity);
            if (!IsAlive)
                return;
            pass++;
            foreach (var step in steps)
                step.Rewind();
        }
        PlaySteps(time >= Length ? double.PositiveInfinity : time);
    }

    internal override void Rewind()
    {
        base.Rewind();
        pass = 0;
        foreach (var step in steps)
            step.Rewind();
    }

    internal override void Yield(PropertyTween successor)
    {
        foreach (var step in steps)
            (step.Tween as Sequence)?.Yield(successor);
        if (!steps.Exists(s => s.IsRunningOn(successor)))
            return;
        bool isOwn = Contains(successor);
        // A tween from outside takes the property for good; a step of its own only follows the last one.
        foreach (var step in steps)
        {
            if (step.Tween is not PropertyTween tween || tween == successor || !tween.SharesPropertyWith(successor))
                continue;
            if (isOwn && !tween.HasBegun)
                continue;
            step.IsGivenUp |= !isOwn;
            tween.Stop();
        }
    }

    internal override bool Concerns(SceneObject owner) =>
        Owner == owner || steps.Exists(s => s.Tween is { IsAlive: true } tween && tween.Concerns(owner));

    internal override void StopFor(SceneObject owner)
    {
        base.StopFor(owner);
        if (!IsAlive)
            return;
        foreach (var step in steps)
        {
            if (step.Tween?.Concerns(owner) != true)
                continue;
            step.IsGivenUp = true;
            step.Tween.StopFor(owner);
        }
    }

    private Sequence Add(double start, Tween tween)
    {
        if (double.IsPositiveInfinity(tween.TotalLength))
            throw new ArgumentException("A tween without an end can't be a step of a sequence", nameof(tween));
        tween.Parent = this;
        lastStart = start;
        length = Math.Max(length, start + tween.TotalLength);
        return AddStep(new Step(start, start + tween.TotalLength, tween, null));
    }

    private bool Contains(Tween tween)
    {
        for (var around = tween.Parent; around is not null; around = around.Parent)
            if (around == this)
                return true;
        return false;
    }

    private Sequence AddStep(Step step)
    {
        int place = steps.Count;
        while (place > 0 && steps[place - 1].Start > step.Start)
            place--;
        steps.Insert(place, step);
        return this;
    }

    private void PlaySteps(double time)
    {
        for (int i = 0; i < steps.Count && steps[i].Start <= time && IsAlive; i++)
            steps[i].MoveTo(time);
    }

    private sealed class Step(double start, double end, Tween? tween, Action? call)
    {
        private bool isCalled;

        public double Start { get; } = start;

        public Tween? Tween { get; } = tween;

        public bool IsGivenUp { get; set; }

        public void MoveTo(double time)
        {
            // At its end the step is over whatever the rounding says, so the next one finds the final value.
            if (Tween is not null)
                Tween.MoveTo(time >= end ? double.PositiveInfinity : time - Start);
            else if (!isCalled)
            {
                isCalled = true;
                Guard.Run(call!, static c => c());
            }
        }

        public void Rewind()
        {
            isCalled = false;
            if (!IsGivenUp)
                Tween?.Rewind();
        }

        public bool IsRunningOn(PropertyTween successor) =>
            Tween is PropertyTween { IsAlive: true, HasBegun: true } running && running != successor && running.SharesPropertyWith(successor);
    }
}
