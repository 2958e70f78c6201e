namespace GameFramework.Kestrav;

/// <summary>A running load of a scene.</summary>
public sealed class SceneOperation
{
    public bool IsDone { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; internal set; }

    /// <summary>The root of what was loaded; null when the bundle holds no such scene.</summary>
    public SceneObject? Root { get; private set; }

    internal void Finish(SceneObject? root)
    {
        Root = root;
        Progress = 1;
        IsDone = true;
    }
}
