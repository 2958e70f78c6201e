/*
 * Cuts a rectangle and a sprite's part of the texture along matching border lines into three
 * columns and three rows, and adds quads for the cells to a mesh. Build finds the lines, has Fit
 * shrink borders that are too wide, and passes cells to Tile when the sprite repeats. Nothing is
 * kept between calls; quads go after whatever the mesh already holds.
 */
using SkiaSharp;

namespace Engine;

/// <summary>Stretches or repeats a sprite over a rectangle while its borders keep their size.</summary>
internal static class NineSlice
{
    /// <summary>More repetitions than this would only show that a sprite is far too small for its place.</summary>
    private const int MostTiles = 64;

    public static void Build(Mesh mesh, Rect area, Sprite sprite, bool fillCenter, bool tiled)
    {
        var border = Fit(sprite.Border, area);
        ReadOnlySpan<float> x = [area.X, area.X + border.Left, area.Right - border.Right, area.Right];
        ReadOnlySpan<float> y = [area.Y, area.Y + border.Bottom, area.Top - border.Top, area.Top];
        // Texture pixels for one unit of the sprite: 200 pixels shown 100 units wide give 2, so a
        // border of 10 units takes 20 pixels.
        float densityX = sprite.Source.Width / sprite.Width, densityY = sprite.Source.Height / sprite.Height;
        var source = sprite.Source;
        // Cut with the sprite's own borders, not the fitted ones, so a border that had to shrink
        // still shows its whole picture.
        ReadOnlySpan<float> u = [source.Left, source.Left + sprite.Border.Left * densityX, source.Right - sprite.Border.Right * densityX, source.Right];
        ReadOnlySpan<float> v = [source.Bottom, source.Bottom - sprite.Border.Bottom * densityY, source.Top + sprite.Border.Top * densityY, source.Top];
        for (int column = 0; column < 3; column++)
        {
            for (int row = 0; row < 3; row++)
            {
                bool isCenter = column == 1 && row == 1;
                if (isCenter && !fillCenter)
                    continue;
                var cell = new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
                if (cell.Width <= 0 || cell.Height <= 0)
                    continue;
                var part = new SKRect(u[column], v[row + 1], u[column + 1], v[row]);
                if (!tiled)
                    mesh.AddQuad(cell, part);
                else
                    Tile(mesh, cell, part, column == 1 ? part.Width / densityX : cell.Width, row == 1 ? part.Height / densityY : cell.Height);
            }
        }
    }

    /// <summary>Borders that would overlap shrink so that they meet.</summary>
    private static Border Fit(Border border, Rect area)
    {
        // Borders of 30 and 30 in a width of 40 shrink by 40 / 60 to 20 each, which leaves the
        // middle no width.
        float across = border.Left + border.Right, up = border.Bottom + border.Top;
        float shrinkX = across > area.Width ? Math.Max(0, area.Width) / across : 1;
        float shrinkY = up > area.Height ? Math.Max(0, area.Height) / up : 1;
        return new Border(border.Left * shrinkX, border.Bottom * shrinkY, border.Right * shrinkX, border.Top * shrinkY);
    }

    private static void Tile(Mesh mesh, Rect cell, SKRect part, float width, float height)
    {
        // Also keeps the step above zero when the borders leave the sprite no middle; the loops
        // would never end otherwise.
        width = Math.Max(width, cell.Width / MostTiles);
        height = Math.Max(height, cell.Height / MostTiles);
        for (float x = 0; x < cell.Width - 0.01f; x += width)
        {
            // In a cell of 100, tiles of 40 start at 0, 40 and 80; the last shows 20 / 40, the
            // left half of its picture.
            float shownX = Math.Min(1, (cell.Width - x) / width);
            for (float y = 0; y < cell.Height - 0.01f; y += height)
            {
                float shownY = Math.Min(1, (cell.Height - y) / height);
                mesh.AddQuad(new Rect(cell.X + x, cell.Y + y, width * shownX, height * shownY),
                    new SKRect(part.Left, part.Bottom - part.Height * shownY, part.Left + part.Width * shownX, part.Bottom));
            }
        }
    }
}
