/*
 * Builds the objects of a template in two passes. BuildObjects creates each object with its
 * placement and bare components; BuildParts then walks the same nodes again and fills in the
 * settings. The split lets a setting refer to an object or component that comes later in the tree.
 * Both passes go parents first, and the shared list of objects ties them together.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>
/// Makes the object tree of a template, from which all its instances are copied. It lives in a scene of its own, which is
/// neither drawn nor ticked, and its components are never told of anything.
/// </summary>
public sealed class TemplatePrototype
{
    /// <summary>
    /// In the order of creation, parents first, so that an object's position here is the number
    /// that stands after "#" in a reference. A root with children A and B, where A has a child C,
    /// gives root 0, A 1, C 2, B 3.
    /// </summary>
    private readonly List<SceneObject> objects = [];
    private readonly GameEngine engine;

    private TemplatePrototype(GameEngine engine) => this.engine = engine;

    /// <summary>Throws <see cref="InvalidDataException"/> when the template asks for something that isn't there.</summary>
    public static SceneObject Build(TemplateNode root, GameEngine engine)
    {
        var prototype = new TemplatePrototype(engine);
        var made = prototype.BuildObjects(root, null);
        // Passed by reference through the recursion, so that the count runs on across siblings and
        // their descendants.
        int index = 0;
        prototype.BuildParts(root, ref index);
        return made;
    }

    private SceneObject BuildObjects(TemplateNode node, SceneObject? parent)
    {
        var target = new SceneObject(node.Name, engine.Prototypes, parent, node.Active) { Layer = node.Layer };
        var transform = target.Transform;
        var placement = node.Placement;
        transform.AnchorMin = placement.AnchorMin;
        transform.AnchorMax = placement.AnchorMax;
        transform.Pivot = placement.Pivot;
        transform.AnchoredPosition = placement.Position;
        transform.SizeDelta = placement.SizeDelta;
        transform.LocalScale = new Vector3(placement.Scale, 1);
        transform.Rotation = placement.Rotation;
        objects.Add(target);
        // All components stand before the first setting is read: settings refer to them.
        foreach (var part in node.Parts)
        {
            var type = TemplateElements.Find(part.Element) ?? throw new InvalidDataException($"no component is called <{part.Element}>");
            target.Attach((Component)Activator.CreateInstance(type)!);
        }
        foreach (var child in node.Children)
            BuildObjects(child, target);
        return target;
    }

    /// <summary>
    /// Needs the objects and components from BuildObjects: node and object are matched by the
    /// running index, part and component by their position i.
    /// </summary>
    private void BuildParts(TemplateNode node, ref int index)
    {
        var target = objects[index++];
        for (int i = 0; i < node.Parts.Count; i++)
        {
            var component = target.Components[i];
            // A table takes any key, so its settings skip the lookup by name, and each value is
            // resolved as a reference.
            if (component is ReferenceCollector table)
            {
                foreach (var (key, value) in node.Parts[i].Settings)
                    table.Add(key, Resolve(typeof(SceneObject), value));
                continue;
            }
            var settings = ComponentSettings.Of(component.GetType());
            foreach (var (name, value) in node.Parts[i].Settings)
            {
                var setting = settings.Find(name) ?? throw new InvalidDataException($"<{node.Parts[i].Element}> has no setting \"{name}\"");
                setting.Set(component, Read(setting.Type, value));
            }
        }
        foreach (var child in node.Children)
            BuildParts(child, ref index);
    }

    private object? Read(Type type, string value)
    {
        if (TemplateValues.IsReference(type))
            return Resolve(type, value);
        if (!TemplateValues.IsReferenceList(type))
            return TemplateValues.Parse(type, value);
        var list = (IList)Activator.CreateInstance(type)!;
        // A list is written like "#1;#3". An entry that can't be resolved is added as null, so the
        // others keep their positions.
        foreach (string one in value.Split(';'))
            list.Add(Resolve(type.GetGenericArguments()[0], one));
        return list;
    }

    /// <summary>
    /// Turns a reference into an object, a component or an asset. A target that isn't found gives
    /// null, whereas an unknown component or setting name throws.
    /// </summary>
    private EngineObject? Resolve(Type type, string value)
    {
        if (value.StartsWith('#'))
        {
            var target = objects[int.Parse(value.AsSpan(1), CultureInfo.InvariantCulture)];
            if (type == typeof(SceneObject))
                return target;
            // The first component that fits the type wins, in the order of the object's
            // components.
            foreach (var component in target.Components)
                if (type.IsInstanceOfType(component))
                    return component;
            return null;
        }
        // In a table the kind of asset stands in front, as nothing else tells it.
        if (value.IndexOf(':') is > 0 and var colon)
        {
            // "sprite:hero" looks for a Sprite called "hero". The prefix replaces the type that
            // was passed in, and one other than the two named here widens the search to Asset. A
            // colon in first position doesn't count as a prefix.
            type = value[..colon] switch { "sprite" => typeof(Sprite), "texture" => typeof(Texture), _ => typeof(Asset) };
            value = value[(colon + 1)..];
        }
        if (engine.Bundles.FindAsset(type, value) is { } asset)
            return asset;
        Log.Warning($"The template \"{objects[0].Name}\" refers to \"{value}\", which isn't loaded");
        return null;
    }
}
