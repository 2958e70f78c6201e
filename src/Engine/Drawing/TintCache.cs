using SkiaSharp;

namespace Engine;

/// <summary>The filters that multiply a picture by a colour, kept because most frames use the same few.</summary>
internal sealed class TintCache
{
    /// <summary>Fading tints would fill the store with colours that never come back.</summary>
    private const int Capacity = 256;

    private readonly Dictionary<(uint Color, bool Grey), SKColorFilter> filters = [];

    /// <summary>Null when there is nothing to change. Alpha is left to the paint.</summary>
    public SKColorFilter? Get(Color color, bool grey)
    {
        if (!grey && color is { R: >= 1, G: >= 1, B: >= 1 })
            return null;
        var opaque = color.WithAlpha(1).ToSkia();
        var key = ((uint)opaque, grey);
        if (filters.TryGetValue(key, out var filter))
            return filter;
        if (filters.Count >= Capacity)
            Clear();
        return filters[key] = grey ? CreateGrey(color) : SKColorFilter.CreateBlendMode(opaque, SKBlendMode.Modulate);
    }

    private static SKColorFilter CreateGrey(Color tint)
    {
        const float r = Color.RedLight, g = Color.GreenLight, b = Color.BlueLight;
        return SKColorFilter.CreateColorMatrix(
        [
            r * tint.R, g * tint.R, b * tint.R, 0, 0,
            r * tint.G, g * tint.G, b * tint.G, 0, 0,
            r * tint.B, g * tint.B, b * tint.B, 0, 0,
            0, 0, 0, 1, 0,
        ]);
    }

    private void Clear()
    {
        foreach (var filter in filters.Values)
            filter.Dispose();
        filters.Clear();
    }
}
