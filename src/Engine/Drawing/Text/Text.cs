using System.Numerics;
using SkiaSharp;

namespace Engine;

public enum TextAlign
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}

/// <summary>
/// Writes a text into its rectangle. The tags &lt;color=#RRGGBB&gt;, &lt;size=30&gt; and &lt;b&gt; change parts of it. What
/// <see cref="PreferredWidth"/> and <see cref="PreferredHeight"/> tell is exactly what is drawn. Layout is done once for a change.
/// Touches go through a text unless it is told otherwise.
/// </summary>
[TemplateElement("Text")]
public sealed class Text : Graphic
{
    /// <summary>The plum of every outline in the game.</summary>
    public static readonly Color Plum = Color.Parse("#2A0F24");

    private readonly TextLayout layout = new();
    private TextSettings settings = TextSettings.Default;
    private TextAlign align = TextAlign.MiddleCenter;

    public Text() => Touchable = false;

    /// <summary>The text with its tags.</summary>
    [TemplateSetting("text")]
    public string Value { get => settings.Source; set => settings = settings with { Source = value ?? "" }; }

    /// <summary>When off, tags are shown as they stand: for what players wrote.</summary>
    public bool Rich { get => settings.Rich; set => settings = settings with { Rich = value }; }

    public float FontSize { get => settings.Size; set => settings = settings with { Size = Math.Max(1, value) }; }

    public bool Bold { get => settings.Bold; set => settings = settings with { Bold = value }; }

    /// <summary>What is added between letters, in units.</summary>
    public float LetterSpacing { get => settings.LetterSpacing; set => settings = settings with { LetterSpacing = value }; }

    /// <summary>The distance of lines, as a multiple of the usual one.</summary>
    public float LineSpacing { get => settings.LineSpacing; set => settings = settings with { LineSpacing = value }; }

    /// <summary>Whether lines that are wider than the rectangle go on in the next line.</summary>
    public bool Wrap { get => settings.Wrap; set => settings = settings with { Wrap = value }; }

    /// <summary>Whether the lines of a short text get much the same width. When off, each line is as full as it can be.</summary>
    public bool EvenLines { get => settings.EvenLines; set => settings = settings with { EvenLines = value }; }

    /// <summary>Shrinks a text that doesn't fit its rectangle, down to <see cref="SmallestSize"/>.</summary>
    public bool Fit { get => settings.Fit; set => settings = settings with { Fit = value }; }

    public float SmallestSize { get => settings.SmallestSize; set => settings = settings with { SmallestSize = value }; }

    public TextAlign Align
    {
        get => align;
        set
        {
            align = value;
            settings = settings with { Side = (int)value % 3 / 2f };
        }
    }

    /// <summary>How many letters are shown, for texts that are typed: the others keep their place. Negative for all.</summary>
    public int VisibleLetters { get => settings.VisibleLetters; set => settings = settings with { VisibleLetters = value }; }

    /// <summary>The width of the outline as a share of the letters' size, half of it outside of them; 0 for none.</summary>
    public float Outline { get; set; } = 0.2f;

    public Color OutlineColor { get; set; } = Plum;

    /// <summary>Invisible unless it is given a colour.</summary>
    public Color ShadowColor { get; set; } = Color.Clear;

    public Vector2 ShadowOffset { get; set; } = new(0, -4);

    /// <summary>The text without its tags.</summary>
    public string PlainText => GetLayout().Letters.ToString();

    /// <summary>The width that the text needs when only its own line feeds end lines.</summary>
    public float PreferredWidth => GetLayout().PreferredWidth;

    /// <summary>The height that the text needs in the width that its rectangle has now.</summary>
    public float PreferredHeight => GetLayout().PreferredHeight;

    /// <summary>How many lines the text takes in its rectangle.</summary>
    public int LineCount => GetLayout().LineCount;

    /// <summary>Whether a part of the text lies outside of its rectangle.</summary>
    public bool IsOverflowing => GetLayout().IsOverflowing;

    /// <summary>The size that letters without a size of their own are drawn in: smaller than <see cref="FontSize"/> when shrunk to fit.</summary>
    public float DrawnSize => FontSize * GetLayout().Scale;

    /// <summary>Where a caret before that letter of the plain text stands, in local space: no width, and the height of the line.</summary>
    public Rect GetCaret(int letter)
    {
        var caret = GetLayout().GetCaret(letter);
        var origin = GetOrigin();
        return caret with { X = origin.X + caret.X, Y = origin.Y - caret.Y - caret.Height };
    }

    /// <summary>The letter before which a caret would stand that is set at that point of the local space.</summary>
    public int GetLetterAt(Vector2 local)
    {
        var origin = GetOrigin();
        return GetLayout().GetLetterAt(local.X - origin.X, origin.Y - local.Y);
    }

    public override Rect? GetBounds()
    {
        var shown = GetLayout();
        var origin = GetOrigin();
        float margin = FontSize * (Outline + 0.3f) + ShadowOffset.Length();
        return new Rect(origin.X - shown.Width * settings.Side - margin, origin.Y - shown.Height - margin, shown.Width + 2 * margin, shown.Height + 2 * margin);
    }

    public override void Draw(DrawContext context)
    {
        var parts = GetLayout().Parts;
        if (parts.Count == 0)
            return;
        bool isFaded = Color.A * context.Alpha < 1 && (Outline > 0 || ShadowColor.A > 0);
        float outer = isFaded ? context.BeginLayer(GetBounds()!.Value, Color.A) : 1;
        DrawParts(context, parts, isFaded ? 1 : Color.A);
        if (isFaded)
            context.EndLayer(outer);
    }

    private void DrawParts(DrawContext context, List<(Color? Color, SKTextBlob Blob)> parts, float alpha)
    {
        var origin = GetOrigin();
        float line = Outline * DrawnSize;
        if (ShadowColor.A > 0)
            foreach (var (_, blob) in parts)
                context.DrawText(blob, origin + ShadowOffset, ShadowColor, line);
        // All outlines lie below all letters, or a letter's outline would cover the one before it.
        if (line > 0)
            foreach (var (_, blob) in parts)
                context.DrawText(blob, origin, OutlineColor, line);
        foreach (var (color, blob) in parts)
        {
            var own = color ?? Color;
            context.DrawText(blob, origin, own.WithAlpha((color?.A ?? 1) * alpha));
        }
    }

    protected override void OnDestroyed() => layout.Dispose();

    private TextLayout GetLayout()
    {
        layout.Update(settings, Transform.Rect.Size);
        return layout;
    }

    /// <summary>The top of the text at the side that it is aligned to.</summary>
    private Vector2 GetOrigin()
    {
        var area = Transform.Rect;
        float fromTop = (int)align / 3 / 2f;
        return new Vector2(area.X + area.Width * settings.Side, area.Top - (area.Height - GetLayout().Height) * fromTop);
    }
}
