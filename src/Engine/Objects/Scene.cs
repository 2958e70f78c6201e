namespace Engine;

/// <summary>The tree of everything that exists, with its root objects in order and the components that want ticks.</summary>
public sealed class Scene(GameEngine engine)
{
    private readonly List<SceneObject> doomed = [];

    public GameEngine Engine { get; } = engine;

    public ObjectList<SceneObject> Roots => new(RootList);

    /// <summary>Grows with every change of the tree, of active flags, of components and of sorting; lists drawn from the tree are kept until then.</summary>
    public int StructureVersion { get; private set; }

    internal List<SceneObject> RootList { get; } = [];

    internal TickLists Ticks { get; } = new();

    /// <summary>The areas that can be found, the ones shown last at the end.</summary>
    internal List<HitArea> HitAreas { get; } = [];

    /// <summary>The root object of that name; with a path like "Battle/map" a descendant of it.</summary>
    public SceneObject? Find(string path)
    {
        int slash = path.IndexOf('/');
        string rootName = slash < 0 ? path : path[..slash];
        foreach (var root in RootList)
            if (root.Name == rootName)
                return slash < 0 ? root : root.Find(path[(slash + 1)..]);
        return null;
    }

    public void MarkStructureChanged() => StructureVersion++;

    internal void DestroyLater(SceneObject target)
    {
        if (!target.IsDestroyed)
            doomed.Add(target);
    }

    internal void DestroyDoomed()
    {
        for (int i = 0; i < doomed.Count; i++)
            doomed[i].DestroyNow();
        doomed.Clear();
    }

    internal void DestroyAll()
    {
        while (RootList.Count > 0)
            RootList[^1].DestroyNow();
        doomed.Clear();
    }
}
