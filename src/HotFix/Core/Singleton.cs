namespace HotFix.Kestrav;

/// <summary>Gives a class one instance for the whole run, made when it is first asked for, from whatever thread.</summary>
public abstract class Singleton<T> where T : class, new()
{
    private static readonly Lazy<T> Only = new(static () => new T());

    public static T Instance => Only.Value;

    public virtual void OnStart() { }
}
