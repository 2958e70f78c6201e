using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// All visible renderers in the order in which they are drawn: by camera, sorting layer, sorting order and place in the tree.
/// The list is kept until the tree changes, so a steady frame only walks it.
/// </summary>
public sealed class DrawList(Scene scene)
{
    private readonly ScenePainter painter = new();
    private readonly List<Camera> cameras = [];
    private Entry[] entries = new Entry[256];
    private ulong[] keys = new ulong[256];
    private int count;
    private int builtVersion = -1;

    internal readonly record struct Entry(Renderer Renderer, Camera Camera, CanvasGroup? Group, ClipArea? Clip);

    public int Count => count;

    /// <summary>The letterboxed placement of the virtual screen in a surface: scale and left and top margin in pixels.</summary>
    public static (float Scale, float Left, float Top) Fit(int pixelWidth, int pixelHeight)
    {
        float scale = Math.Min(pixelWidth / (float)Screen.Width, pixelHeight / (float)Screen.Height);
        return (scale, (pixelWidth - Screen.Width * scale) / 2, (pixelHeight - Screen.Height * scale) / 2);
    }

    public void Draw(SKCanvas canvas, int pixelWidth, int pixelHeight)
    {
        Refresh();
        painter.Draw(entries.AsSpan(0, count), canvas, pixelWidth, pixelHeight);
    }

    /// <summary>The same for a surface that keeps what stands still.</summary>
    public void Draw(IStillKeeper keeper, int pixelWidth, int pixelHeight)
    {
        Refresh();
        painter.Draw(entries.AsSpan(0, count), keeper, pixelWidth, pixelHeight);
    }

    /// <summary>The topmost graphic that takes touches at the screen point, or null.</summary>
    /// <param name="held">Is met wherever it is, unless something lies over the point.</param>
    public Graphic? Pick(Vector2 screenPoint, Graphic? held = null)
    {
        Refresh();
        for (int i = count - 1; i >= 0; i--)
        {
            ref var entry = ref entries[i];
            if (entry.Renderer is not Graphic { Touchable: true } graphic)
                continue;
            if (entry.Group is { IsBlocking: false })
                continue;
            if (!IsInside(entry.Clip, entry.Camera, screenPoint))
                continue;
            if (graphic == held || (!graphic.Transform.IsNothing && graphic.HitTest(ToLocal(graphic.Transform, entry.Camera, screenPoint))))
                return graphic;
        }
        return null;
    }

    /// <summary>Whether a touch on the object's middle would meet it, so that nothing lies over it.</summary>
    public bool IsWithinReach(SceneObject target)
    {
        if (GetCamera(target) is not { } camera)
            return false;
        var middle = camera.WorldToScreen(new Vector3(target.Transform.TransformPoint(target.Transform.Rect.Center), target.Transform.WorldDepth));
        for (var touched = Pick(middle)?.Owner; touched is not null; touched = touched.Parent)
            if (touched == target)
                return true;
        return false;
    }

    /// <summary>The camera that shows the object: of those whose mask has its layer the one that draws last.</summary>
    public Camera? GetCamera(SceneObject target)
    {
        Refresh();
        return FindCamera(target.Layer);
    }

    public static Vector2 ToLocal(Transform transform, Camera camera, Vector2 screenPoint)
    {
        var world = camera.ScreenToWorld(screenPoint, transform.WorldDepth);
        return transform.InverseTransformPoint(new Vector2(world.X, world.Y));
    }

    private void Refresh()
    {
        if (builtVersion == scene.StructureVersion)
            return;
        builtVersion = scene.StructureVersion;
        Array.Clear(entries, 0, count);
        count = 0;
        cameras.Clear();
        foreach (var root in scene.Roots)
            FindCameras(root);
        cameras.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        foreach (var root in scene.Roots)
            Collect(root, null, null, 0, 0);
        Array.Sort(keys, entries, 0, count);
    }

    private void FindCameras(SceneObject from)
    {
        if (!from.ActiveInHierarchy)
            return;
        if (from.GetComponent<Camera>() is { IsRunning: true } camera)
            cameras.Add(camera);
        foreach (var child in from.Children)
            FindCameras(child);
    }

    private Camera? FindCamera(int layer)
    {
        for (int i = cameras.Count - 1; i >= 0; i--)
            if (cameras[i].Shows(layer))
                return cameras[i];
        return null;
    }

    private void Collect(SceneObject from, CanvasGroup? group, ClipArea? clip, int layer, int order)
    {
        if (!from.ActiveInHierarchy)
            return;
        foreach (var component in from.Components)
        {
            if (!component.IsRunning)
                continue;
            if (component is Canvas { OverrideSorting: true } canvas)
                (layer, order) = (canvas.SortingLayer, canvas.SortingOrder);
            else if (component is CanvasGroup inner)
                group = inner;
        }
        foreach (var component in from.Components)
            if (component is Renderer { IsRunning: true } renderer)
                Add(renderer, group, clip, renderer.SortingLayer ?? layer, renderer.SortingOrder ?? order);
        if (from.GetComponent<ClipArea>() is { IsRunning: true } area)
            clip = area;
        foreach (var child in from.Children)
            Collect(child, group, clip, layer, order);
    }

    private void Add(Renderer renderer, CanvasGroup? group, ClipArea? clip, int layer, int order)
    {
        if (FindCamera(renderer.Owner.Layer) is not { } camera)
            return;
        if (count == entries.Length)
        {
            Array.Resize(ref entries, count * 2);
            Array.Resize(ref keys, count * 2);
        }
        entries[count] = new Entry(renderer, camera, group, clip);
        ulong cameraPlace = (uint)cameras.IndexOf(camera);
        ulong layerPlace = (uint)(layer + 128) & 0xFF;
        ulong orderPlace = (uint)(order + (1 << 23)) & 0xFFFFFF;
        keys[count] = cameraPlace << 56 | layerPlace << 48 | orderPlace << 24 | (uint)count;
        count++;
    }

    private static bool IsInside(ClipArea? area, Camera camera, Vector2 screenPoint)
    {
        for (; area is not null; area = area.Outer)
            if (area.IsRunning && !area.Transform.Rect.Contains(ToLocal(area.Transform, camera, screenPoint)))
                return false;
        return true;
    }
}
