using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>What lies on a body's skin, and where.</summary>
public sealed record SkinMarkings(PartDrawing Drawing, SKPoint At, float Scale);

/// <summary>How a figure wears a part: its size, its colours, and for a body what is painted on it.</summary>
public sealed record PartLook(float Scale, Palette Skin, Palette Accent, SkinMarkings? Markings = null);
