namespace HotFix.Kestrav;

/// <summary>The notification badges: counts on a tree of dotted paths.</summary>
public sealed class RedPointSystem
{
    private readonly Dictionary<string, int> counts = [];

    /// <summary>Sets how much waits at a path, as in "Main.Information".</summary>
    public void SetInvoke(string strNode, int rpNum) => counts[strNode] = rpNum;

    public int GetCount(string strNode) => counts.GetValueOrDefault(strNode);

    public void Clear() => counts.Clear();
}
