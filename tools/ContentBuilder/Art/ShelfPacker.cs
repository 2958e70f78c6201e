using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>Places rectangles side by side in rows, the tallest first, in a texture that is about square.</summary>
public static class ShelfPacker
{
    /// <returns>The texture's size and the place of each rectangle, in the order in which they were given.</returns>
    public static (SKSizeI Size, SKPointI[] Places) Pack(IReadOnlyList<SKSizeI> sizes, int gap = 2)
    {
        long area = sizes.Sum(size => (long)(size.Width + gap) * (size.Height + gap));
        int width = Math.Max((int)Math.Ceiling(Math.Sqrt(area) * 1.06), sizes.Max(size => size.Width) + gap * 2);
        var places = new SKPointI[sizes.Count];
        int x = gap, y = gap, shelf = 0;
        foreach (int index in Enumerable.Range(0, sizes.Count).OrderByDescending(i => sizes[i].Height).ThenBy(i => i))
        {
            if (x + sizes[index].Width + gap > width)
            {
                x = gap;
                y += shelf + gap;
                shelf = 0;
            }
            places[index] = new SKPointI(x, y);
            x += sizes[index].Width + gap;
            shelf = Math.Max(shelf, sizes[index].Height);
        }
        return (new SKSizeI(width, y + shelf + gap), places);
    }
}
