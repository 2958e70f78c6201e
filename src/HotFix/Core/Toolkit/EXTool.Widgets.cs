using System.Globalization;
using System.Numerics;

namespace HotFix.Kestrav;

using Framework = global::GameFramework.Kestrav.EXTool;

/// <summary>Widgets by their key, and small changes to objects. A missing widget is no error: it reads as null and is passed over.</summary>
public static partial class EXTool
{
    /// <summary>The object under a key of another's reference table, or null.</summary>
    public static SceneObject? GetReferceKey(SceneObject? go, string key) => Framework.GetReferceKey(go, key);

    /// <summary>The component of the object under a key, or null.</summary>
    public static T? GetReferceKey<T>(SceneObject? go, string key) where T : class => GetReferceKey(go, key)?.GetComponent<T>();

    /// <summary>The name of the template that an object was made from.</summary>
    public static string GetTemplateName(SceneObject go) => go.Name.Replace("(Clone)", "", StringComparison.Ordinal);

    /// <summary>The object under a key of the scene's root object "Battle".</summary>
    public static SceneObject? GetBattleCollectorObj(string key) => GetReferceKey(GameEngine.Current.Scene.Find("Battle"), key);

    public static T? GetOrAddComponent<T>(SceneObject? go) where T : Component, new() => go?.GetOrAddComponent<T>();

    public static void TrySetActive(SceneObject? obj, bool active)
    {
        if (obj.Exists())
            obj.SetActive(active);
    }

    /// <summary>Sets the text of the widget under a key, if it is there.</summary>
    public static void SetText(SceneObject? go, string key, string text)
    {
        if (GetReferceKey<Text>(go, key) is { } widget)
            widget.Value = text;
    }

    /// <summary>Local position 0, scale 1, no rotation.</summary>
    public static void SetDefaultState(SceneObject go) => go.Transform.ResetLocal();

    /// <summary>Takes over the place and the turn of another object.</summary>
    public static void SetTargetState(SceneObject go, SceneObject target)
    {
        go.Transform.Position = target.Transform.Position;
        go.Transform.LocalEulerAngles = target.Transform.LocalEulerAngles;
    }

    public static void SetLayerRecursively(SceneObject? obj, int layer) => obj?.SetLayerRecursively(layer);

    /// <summary>Copies an object beside itself: appended last, with its place and size, named and shown; the original is shown or hidden as asked.</summary>
    public static SceneObject Clone(SceneObject template, string name, bool show)
    {
        template.SetActive(show);
        var copy = template.Clone(template.Parent);
        copy.Name = name;
        copy.SetActive(true);
        return copy;
    }

    public static SceneObject Clone(SceneObject template, int name, bool show) =>
        Clone(template, name.ToString(CultureInfo.InvariantCulture), show);

    /// <summary>Destroys every child at once, so that their names are free.</summary>
    public static void DestroyChildren(SceneObject parent)
    {
        for (int left = parent.ChildCount; left > 0; left--)
            parent.GetChild(0).DestroyNow();
    }

    /// <summary>Makes the object fill its parent.</summary>
    public static void SetRectTransformStretch(SceneObject? obj) => obj?.Transform.Stretch();

    /// <summary>Makes an object as high as its shown children together and returns that height.</summary>
    public static float SetChildrenTotalHeigh(SceneObject obj)
    {
        float total = 0;
        foreach (var child in obj.Children)
            if (child.ActiveSelf)
                total += child.Transform.Height;
        obj.Transform.OffsetMax = new Vector2(obj.Transform.OffsetMax.X, total);
        return total;
    }

    /// <summary>The width that the object's text wants; 0 without one.</summary>
    public static float GetTextLen(SceneObject? go) => go?.GetComponent<Text>()?.PreferredWidth ?? 0;
}
