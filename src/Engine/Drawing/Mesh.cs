using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Triangles with a place in a texture and a colour at each corner. Filled once and drawn often: only a change costs anything.
/// Places have y upwards; texture places are pixels from the texture's upper left corner.
/// </summary>
public sealed class Mesh : IDisposable
{
    private readonly List<SKPoint> places = [];
    private readonly List<SKPoint> texels = [];
    private readonly List<SKColor> colors = [];
    private readonly List<ushort> corners = [];
    private readonly List<(SKRect Source, SKRect Target)> quads = [];
    private static long changes;
    private SKVertices? built;

    /// <summary>Another number after each change, and for each mesh.</summary>
    internal long Version { get; private set; }

    public int VertexCount => places.Count;

    public int TriangleCount => corners.Count / 3;

    /// <summary>The rectangles that the mesh consists of, when it has nothing else: as plain pictures they cost a fifth.</summary>
    internal ReadOnlySpan<(SKRect Source, SKRect Target)> Quads =>
        quads.Count * 4 == places.Count && quads.Count * 6 == corners.Count ? CollectionsMarshal.AsSpan(quads) : default;

    public Vector2 GetPlace(int vertex) => new(places[vertex].X, -places[vertex].Y);

    public Vector2 GetTexel(int vertex) => new(texels[vertex].X, texels[vertex].Y);

    public void Clear()
    {
        places.Clear();
        texels.Clear();
        colors.Clear();
        corners.Clear();
        quads.Clear();
        Forget();
    }

    /// <summary>Adds a corner and returns its number.</summary>
    public int AddVertex(Vector2 place, Vector2 texel, Color color)
    {
        places.Add(new SKPoint(place.X, -place.Y));
        texels.Add(new SKPoint(texel.X, texel.Y));
        colors.Add(color.ToSkia());
        Forget();
        return places.Count - 1;
    }

    public int AddVertex(Vector2 place, Vector2 texel) => AddVertex(place, texel, Color.White);

    public void AddTriangle(int a, int b, int c)
    {
        corners.Add((ushort)a);
        corners.Add((ushort)b);
        corners.Add((ushort)c);
        Forget();
    }

    /// <summary>Adds a rectangle that shows a part of the texture: corners from the lower left one clockwise.</summary>
    public void AddQuad(Rect area, SKRect source)
    {
        int first = AddVertex(new Vector2(area.X, area.Y), new Vector2(source.Left, source.Bottom));
        AddVertex(new Vector2(area.X, area.Top), new Vector2(source.Left, source.Top));
        AddVertex(new Vector2(area.Right, area.Top), new Vector2(source.Right, source.Top));
        AddVertex(new Vector2(area.Right, area.Y), new Vector2(source.Right, source.Bottom));
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
        quads.Add((source, DrawContext.ToSkia(area)));
    }

    public void Dispose() => Forget();

    internal SKVertices? GetVertices()
    {
        if (built is not null || corners.Count == 0)
            return built;
        bool isPlain = !CollectionsMarshal.AsSpan(colors).ContainsAnyExcept(SKColors.White);
        return built = SKVertices.CreateCopy(SKVertexMode.Triangles, places.ToArray(), texels.ToArray(), isPlain ? null : colors.ToArray(), corners.ToArray());
    }

    private void Forget()
    {
        Version = ++changes;
        built?.Dispose();
        built = null;
    }
}
