namespace Engine;

/// <summary>What a tween changes on its target. Two tweens on one target that share a part replace each other.</summary>
[Flags]
internal enum TweenChannels
{
    None = 0,
    X = 1,
    Y = 2,
    Position = X | Y | 4,
    Scale = 8,
    Rotation = 16,
    Alpha = 32,
    Color = Alpha | 64,
    Fill = 128,
    Text = 256,
}

/// <summary>Changes one property of one object from what it is at the start to a new value.</summary>
public abstract class PropertyTween(SceneObject owner, EngineObject target, float seconds) : Tween(owner, target)
{
    public override float Length { get; } = seconds;

    internal Ease Ease { get; set; }

    internal bool Swings { get; set; }

    internal abstract TweenChannels Channels { get; }

    internal override void Play(int pass, float time)
    {
        float part = Length <= 0 ? 1 : time / Length;
        if (Swings && pass % 2 == 1)
            part = 1 - part;
        Apply(Easing.At(Ease, part));
    }

    internal override void Yield(PropertyTween successor)
    {
        if (successor != this && HasBegun && SharesPropertyWith(successor))
            Stop();
    }

    internal bool SharesPropertyWith(PropertyTween other) => other.Target == Target && (other.Channels & Channels) != 0;

    protected abstract void Apply(float part);
}

/// <summary>How a property of a kind of object is read, written and mixed.</summary>
internal sealed record TweenProperty<TObject, TValue>(
    TweenChannels Channels,
    Func<TObject, TValue> Read,
    Action<TObject, TValue> Write,
    Func<TValue, TValue, float, TValue> Mix);

internal sealed class PropertyTween<TObject, TValue>(
    SceneObject owner, EngineObject target, TObject subject, TweenProperty<TObject, TValue> property, TValue to, float seconds)
    : PropertyTween(owner, target, seconds)
{
    private TValue from = default!;
    private bool hasFrom;

    internal override TweenChannels Channels => property.Channels;

    internal override void Begin()
    {
        Owner.Scene.Engine.Tweens.Replace(this);
        // A repeated sequence starts each pass where it started the first.
        if (hasFrom)
            return;
        from = property.Read(subject);
        hasFrom = true;
    }

    protected override void Apply(float part) =>
        property.Write(subject, part == 1 ? to : property.Mix(from, to, part));
}
