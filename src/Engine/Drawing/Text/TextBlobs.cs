using SkiaSharp;

namespace Engine;

/// <summary>
/// A laid-out text as Skia draws it: one blob for each colour. Its origin is the top of the text at the left, the middle or the
/// right, as it is aligned, so that it needn't be built anew when its box changes.
/// </summary>
internal sealed class TextBlobs : IDisposable
{
    private static readonly SKTextBlobBuilder builder = new();
    private static ushort[] ids = new ushort[64];
    private static SKPoint[] places = new SKPoint[64];

    private readonly List<(Color? Color, SKTextBlob Blob)> parts = [];

    public List<(Color? Color, SKTextBlob Blob)> Parts => parts;

    /// <summary>Builds what is drawn. <paramref name="align"/> is 0 for the left, 1 for the right; letters from <paramref name="shown"/> on stay away.</summary>
    public void Build(ShapedText text, TextLines lines, float scale, float align, int shown)
    {
        Dispose();
        for (int i = 0; i < text.Runs.Count; i++)
        {
            var color = text.Runs[i].Color;
            if (IsBuilt(color))
                continue;
            foreach (var line in lines.Lines)
                AddLine(text, line, scale, align, shown, color);
            if (builder.Build() is { } blob)
                parts.Add((color, blob));
        }
    }

    public void Dispose()
    {
        foreach (var part in parts)
            part.Blob.Dispose();
        parts.Clear();
    }

    private bool IsBuilt(Color? color)
    {
        foreach (var part in parts)
            if (part.Color == color)
                return true;
        return false;
    }

    private static void AddLine(ShapedText text, TextLine line, float scale, float align, int shown, Color? color)
    {
        float x = -line.Width * align;
        int done = line.Start;
        foreach (var run in text.Runs)
        {
            if (run.End <= line.Start || run.Start >= line.End)
                continue;
            x += SkipTabulators(text, done, run.Start, x + line.Width * align);
            done = run.End;
            int count = 0;
            if (ids.Length < run.GlyphCount)
                (ids, places) = (new ushort[run.GlyphCount * 2], new SKPoint[run.GlyphCount * 2]);
            for (int i = run.FirstGlyph; i < run.FirstGlyph + run.GlyphCount; i++)
            {
                var glyph = text.Glyphs[i];
                if (glyph.Letter < line.Start || glyph.Letter >= line.End)
                    continue;
                if (glyph.Letter < shown && run.Color == color)
                {
                    ids[count] = glyph.Id;
                    places[count++] = new SKPoint((x + glyph.OffsetX) * scale, (line.Baseline - glyph.OffsetY) * scale);
                }
                x += glyph.Advance;
            }
            if (count == 0)
                continue;
            run.Face.Drawing.Size = run.Size * scale;
            builder.AddPositionedRun(ids.AsSpan(0, count), run.Face.Drawing, places.AsSpan(0, count));
        }
    }

    private static float SkipTabulators(ShapedText text, int from, int to, float x)
    {
        float start = x;
        for (int i = from; i < to; i++)
            x += text.GetWidth(i, x);
        return x - start;
    }
}
