using System.Diagnostics.CodeAnalysis;

namespace HotFix.Kestrav;

using static BattleEventArg;
using static UINotifyEventArg;

/// <summary>
/// A kind of notification and what it carries: who raises it and who reads it can't mean different things. The kinds stand in
/// <see cref="ViewNews"/> and <see cref="BattleNews"/>.
/// </summary>
/// <typeparam name="T">What it carries; several values are a tuple with names.</typeparam>
public sealed class News<T>
{
    private readonly Func<T, IEventArgs> write;

    /// <summary>Finds what news of this kind carry, or null.</summary>
    private readonly Func<IEventArgs?, object?> read;

    public News(UINotifyEvent kind)
    {
        write = values => new UINotifyEventArg { notifyEvnet = kind, param = [values] };
        read = arg => arg is UINotifyEventArg news && news.notifyEvnet == kind ? news.param.FirstOrDefault() : null;
    }

    public News(BattleNotifyEvent kind)
    {
        write = values => new BattleEventArg { notifyEvnet = kind, param = values };
        read = arg => arg is BattleEventArg news && news.notifyEvnet == kind ? news.param : null;
    }

    /// <summary>Tells every listener; they are called before this returns.</summary>
    public void Raise(object? sender, T values) => HotFixMode.Event.Trigger(sender, write(values));

    /// <summary>True for news of this kind, unless they were raised as a mere signal.</summary>
    public bool TryRead(IEventArgs? arg, [MaybeNullWhen(false)] out T values)
    {
        values = default;
        if (read(arg) is not { } carried)
            return false;
        values = carried is T known ? known : throw new VarnokException($"News that carry {typeof(T)} were raised with {carried.GetType()}");
        return true;
    }
}
