using System.Collections;

namespace Engine;

/// <summary>
/// Copies a tree of objects with its components and their settings. References from the tree into itself point into the
/// copy, all others stay. The copied components are told of their creation when everything is in place.
/// </summary>
public sealed class TreeCopy
{
    private readonly Dictionary<EngineObject, EngineObject> copies = new(ReferenceEqualityComparer.Instance);
    private readonly List<(Component From, Component To)> components = [];

    private TreeCopy() { }

    /// <summary>What stands for the value in the copy: the copy of an object of the tree, a new list of such, or the value itself.</summary>
    public object? Translate(object? value) => value switch
    {
        SceneObject or Component => copies.GetValueOrDefault((EngineObject)value, (EngineObject)value),
        Transform transform => ((SceneObject)Translate(transform.Owner)!).Transform,
        Array { Rank: 1 } array => CopyArray(array),
        IList { IsFixedSize: false } list when list.GetType().IsGenericType => CopyList(list),
        _ => value,
    };

    internal static SceneObject Copy(SceneObject source, Scene scene, SceneObject? parent)
    {
        var copy = new TreeCopy();
        var root = copy.CopyObjects(source, scene, parent);
        foreach (var (from, to) in copy.components)
        {
            ComponentSettings.Of(from.GetType()).Copy(from, to, copy);
            to.CopyFrom(from, copy);
        }
        root.CreateTree();
        return root;
    }

    private SceneObject CopyObjects(SceneObject source, Scene scene, SceneObject? parent)
    {
        var target = new SceneObject(source.Name, scene, parent, source.ActiveSelf) { Layer = source.Layer };
        target.Transform.CopyFrom(source.Transform);
        copies.Add(source, target);
        foreach (var component in source.Components)
        {
            var twin = (Component)Activator.CreateInstance(component.GetType())!;
            twin.Name = component.Name;
            target.Attach(twin);
            copies.Add(component, twin);
            components.Add((component, twin));
        }
        foreach (var child in source.Children)
            CopyObjects(child, scene, target);
        return target;
    }

    private Array CopyArray(Array source)
    {
        if (source.GetType().GetElementType()!.IsValueType)
            return (Array)source.Clone();
        var target = Array.CreateInstance(source.GetType().GetElementType()!, source.Length);
        for (int i = 0; i < source.Length; i++)
            target.SetValue(Translate(source.GetValue(i)), i);
        return target;
    }

    private IList CopyList(IList source)
    {
        var target = (IList)Activator.CreateInstance(source.GetType())!;
        foreach (object? item in source)
            target.Add(Translate(item));
        return target;
    }
}
