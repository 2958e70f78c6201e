namespace GameFramework.Kestrav;

/// <summary>What an event carries; <see cref="Id"/> is the same for all arguments of one class.</summary>
public interface IEventArgs
{
    int Id { get; }
}

/// <summary>The base of every argument class X, which derives from GameEventArgs&lt;X&gt;.</summary>
public abstract class GameEventArgs<T> : IEventArgs
{
    public int Id => EventId<T>.Value;
}
