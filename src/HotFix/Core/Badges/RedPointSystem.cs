namespace HotFix.Kestrav;

/// <summary>The notification badges: counts on a tree of dotted paths.</summary>
public sealed class RedPointSystem
{
    public void Clear() { }
}
