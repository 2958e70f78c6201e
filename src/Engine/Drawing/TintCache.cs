using SkiaSharp;

namespace Engine;

/// <summary>The filters that multiply a picture by a colour, kept because most frames use the same few.</summary>
internal sealed class TintCache
{
    /// <summary>Fading tints would fill the store with colours that never come back.</summary>
    private const int Capacity = 256;

    private readonly Dictionary<uint, SKColorFilter> filters = [];

    /// <summary>Null when there is nothing to change. Alpha is left to the paint.</summary>
    public SKColorFilter? Get(Color color)
    {
        if (color is { R: >= 1, G: >= 1, B: >= 1 })
            return null;
        var opaque = color.WithAlpha(1).ToSkia();
        if (filters.TryGetValue((uint)opaque, out var filter))
            return filter;
        if (filters.Count >= Capacity)
            Clear();
        return filters[(uint)opaque] = SKColorFilter.CreateBlendMode(opaque, SKBlendMode.Modulate);
    }

    private void Clear()
    {
        foreach (var filter in filters.Values)
            filter.Dispose();
        filters.Clear();
    }
}
