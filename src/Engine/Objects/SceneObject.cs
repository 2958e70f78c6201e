namespace Engine;

/// <summary>
/// A node of the scene: a name, a parent, children in an order that counts, an own active flag and an inherited one,
/// a render layer and components. Every object has a rectangle (<see cref="Transform"/>), also those of the world.
/// </summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<SceneObject> children = [];
    private readonly List<Component> components = [];
    private bool activeSelf = true;

    /// <summary>Creates an active object as the last child of <paramref name="parent"/>, or as a root of the current scene.</summary>
    public SceneObject(string name, SceneObject? parent = null)
        : this(name, parent?.Scene ?? GameEngine.Current.Scene, parent, active: true) { }

    internal SceneObject(string name, Scene scene, SceneObject? parent, bool active)
    {
        Name = name;
        Scene = scene;
        activeSelf = active;
        Transform = new Transform(this);
        Layer = parent?.Layer ?? RenderLayers.UI;
        Parent = parent;
        (parent?.children ?? Scene.RootList).Add(this);
        ActiveInHierarchy = active && (parent?.ActiveInHierarchy ?? true);
        Scene.MarkStructureChanged();
    }

    public Scene Scene { get; }

    public Transform Transform { get; }

    public SceneObject? Parent { get; private set; }

    public ObjectList<SceneObject> Children => new(children);

    public int ChildCount => children.Count;

    public ObjectList<Component> Components => new(components);

    /// <summary>The object's own flag, which the game reads back as state.</summary>
    public bool ActiveSelf => activeSelf;

    /// <summary>True when the object and all its ancestors are active.</summary>
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>The render layer, which decides the camera that shows the object: see <see cref="RenderLayers"/>.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Scene.MarkStructureChanged();
        }
    }

    /// <summary>The place among the siblings. Setting it clamps to the ends.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Scene.MarkStructureChanged();
        }
    }

    private List<SceneObject> Siblings => Parent?.children ?? Scene.RootList;

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public void SetActive(bool active)
    {
        if (activeSelf == active || IsDestroyed)
            return;
        activeSelf = active;
        RefreshActive(Parent?.ActiveInHierarchy ?? true);
        Scene.MarkStructureChanged();
    }

    /// <summary>Moves the object to the end of another parent's children. Without <paramref name="keepWorld"/> it keeps its local values.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = false)
    {
        for (var ancestor = parent; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor == this)
                throw new InvalidOperationException($"\"{Name}\" can't become a child of itself");
        var position = Transform.Position;
        Siblings.Remove(this);
        Parent = parent;
        Siblings.Add(this);
        Transform.MarkMoved();
        if (keepWorld)
            Transform.Position = position;
        RefreshActive(parent?.ActiveInHierarchy ?? true);
        Scene.MarkStructureChanged();
    }

    public SceneObject GetChild(int index) => children[index];

    /// <summary>The direct child of that exact name, or with a path like "a/b/c" a descendant; null when there is none.</summary>
    public SceneObject? Find(string path)
    {
        var current = this;
        foreach (var range in path.AsSpan().Split('/'))
        {
            current = current.FindDirect(path.AsSpan()[range]);
            if (current is null)
                return null;
        }
        return current;
    }

    private SceneObject? FindDirect(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
            if (name.SequenceEqual(child.Name))
                return child;
        return null;
    }

    public T AddComponent<T>() where T : Component, new() => (T)AddComponent(new T());

    /// <summary>Adds a component that was made elsewhere and tells it of its creation at once.</summary>
    public Component AddComponent(Component component)
    {
        Attach(component);
        component.Create();
        return component;
    }

    /// <summary>Adds without telling: a template builds its whole tree first and then calls <see cref="CreateTree"/>.</summary>
    internal void Attach(Component component)
    {
        component.Owner = this;
        if (component.Name.Length == 0)
            component.Name = Name;
        components.Add(component);
        Scene.MarkStructureChanged();
    }

    /// <summary>Tells all components of the tree that it is complete, parents first.</summary>
    internal void CreateTree()
    {
        for (int i = 0; i < components.Count; i++)
            components[i].Create();
        for (int i = 0; i < children.Count; i++)
            children[i].CreateTree();
    }

    public T? GetComponent<T>() where T : class
    {
        foreach (var component in components)
            if (component is T match)
                return match;
        return null;
    }

    public T GetOrAddComponent<T>() where T : Component, new() => GetComponent<T>() ?? AddComponent<T>();

    /// <summary>Looks on this object and then on its ancestors.</summary>
    public T? GetComponentInParent<T>() where T : class
    {
        for (var current = this; current is not null; current = current.Parent)
            if (current.GetComponent<T>() is { } match)
                return match;
        return null;
    }

    /// <summary>All components of the kind on this object and below, parents before children, hidden ones too unless told otherwise.</summary>
    public List<T> GetComponentsInChildren<T>(bool includeInactive = true) where T : class
    {
        var found = new List<T>();
        Collect(this, includeInactive, found);
        return found;

        static void Collect(SceneObject from, bool includeInactive, List<T> found)
        {
            if (!includeInactive && !from.activeSelf)
                return;
            foreach (var component in from.components)
                if (component is T match)
                    found.Add(match);
            foreach (var child in from.children)
                Collect(child, includeInactive, found);
        }
    }

    public T? GetComponentInChildren<T>(bool includeInactive = true) where T : class =>
        GetComponentsInChildren<T>(includeInactive).FirstOrDefault();

    public void RemoveComponent(Component component)
    {
        if (!components.Remove(component))
            return;
        component.Destroy();
        Scene.MarkStructureChanged();
    }

    /// <summary>Copies the whole tree as the last child of the same parent; the copy's name gets the suffix "(Clone)".</summary>
    public SceneObject Clone() => Clone(Parent);

    /// <summary>
    /// Copies the whole tree with all settings as the last child of <paramref name="parent"/>, or as a root. Place, active flag
    /// and layer are the original's; references from the tree into itself point into the copy.
    /// </summary>
    public SceneObject Clone(SceneObject? parent)
    {
        var copy = TreeCopy.Copy(this, parent?.Scene ?? GameEngine.Current.Scene, parent);
        copy.Name = Name + "(Clone)";
        return copy;
    }

    /// <summary>Sets the render layer of this object and everything below it.</summary>
    public void SetLayerRecursively(int layer)
    {
        Layer = layer;
        foreach (var child in children)
            child.SetLayerRecursively(layer);
        Scene.MarkStructureChanged();
    }

    /// <summary>Destroys the tree at the end of the frame; until then it is still found.</summary>
    public void Destroy() => Scene.DestroyLater(this);

    /// <summary>Destroys the tree at once: its name is free and its place among the siblings closed in the same call.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed)
            return;
        Siblings.Remove(this);
        DestroyTree();
        Scene.MarkStructureChanged();
    }

    private void DestroyTree()
    {
        for (int i = children.Count - 1; i >= 0; i--)
            if (i < children.Count)
                children[i].DestroyTree();
        for (int i = components.Count - 1; i >= 0; i--)
            if (i < components.Count)
                components[i].Destroy();
        ActiveInHierarchy = false;
        IsDestroyed = true;
    }

    private void RefreshActive(bool parentActive)
    {
        bool active = parentActive && activeSelf;
        if (active == ActiveInHierarchy)
            return;
        ActiveInHierarchy = active;
        for (int i = 0; i < components.Count; i++)
            components[i].Refresh();
        // A component may hide or destroy its own object while it is told.
        for (int i = 0; i < children.Count && ActiveInHierarchy == active; i++)
            children[i].RefreshActive(active);
    }
}
