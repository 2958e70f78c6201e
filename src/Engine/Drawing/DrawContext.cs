using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// What a renderer draws with. The canvas is placed in the object's local space, but with y downwards as Skia has it:
/// <see cref="ToSkia(Rect)"/> converts. Every method multiplies the colour's alpha by that of the groups around the renderer.
/// </summary>
public sealed class DrawContext
{
    // The edges of pictures are smooth in themselves; smoothing them again costs a fifth of a frame.
    private readonly SKPaint paint = new();
    private readonly SKPaint meshPaint = new();
    private readonly SKPaint shapePaint = new() { IsAntialias = true };
    private readonly SKPaint solidPaint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private readonly TintCache tints = new();
    private readonly FigurePictures figures = new();

    private readonly SKNoDrawCanvas blind = new(1, 1);
    private SKCanvas canvas = null!;
    private Look look;
    private SKMatrix place;
    private bool isLooking;

    /// <summary>Whoever draws on it without the methods here counts as moving all the time.</summary>
    public SKCanvas Canvas
    {
        get
        {
            look.IsKnown = false;
            if (!isLooking)
                return canvas;
            blind.SetMatrix(place);
            return blind;
        }
        internal set => canvas = value;
    }

    /// <summary>The product of the alphas of all groups around the renderer.</summary>
    public float Alpha { get; internal set; } = 1;

    /// <summary>How many pixels one local unit covers; for choices of detail.</summary>
    public float PixelScale { get; internal set; } = 1;

    public static SKSamplingOptions Smooth { get; } = new(SKFilterMode.Linear, SKMipmapMode.None);

    /// <summary>For pictures that are drawn at less than half their size: without it they would flicker when they move.</summary>
    public static SKSamplingOptions Shrunk { get; } = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    /// <summary>To be called before each picture of the scene.</summary>
    internal void StartFrame() => figures.StartFrame();

    /// <summary>Finds out what the renderer would draw at that place, without drawing it.</summary>
    internal Look LookAt(Renderer renderer, SKMatrix at)
    {
        place = at;
        look = new Look();
        look.Add(Alpha);
        isLooking = true;
        Guard.Run((renderer, this), static e => e.renderer.Draw(e.Item2));
        isLooking = false;
        return look;
    }

    public static SKRect ToSkia(Rect area) => new(area.X, -area.Top, area.Right, -area.Y);

    /// <summary>Draws a part of a picture into a rectangle (y downwards), multiplied by the colour.</summary>
    public void DrawImage(SKImage image, SKRect source, SKRect target, Color color)
    {
        if (isLooking)
        {
            look.Add(image.UniqueId);
            look.Add(source);
            look.Add(target);
            look.Add(color);
            return;
        }
        canvas.DrawImage(image, source, target, target.Width * PixelScale < source.Width * 0.5f ? Shrunk : Smooth, GetPaint(color));
    }

    /// <summary>The same with a sprite; one whose picture is still unpacked isn't seen yet.</summary>
    public void DrawSprite(Sprite sprite, Rect target, Color color)
    {
        var area = ToSkia(target);
        if (sprite.Texture.GetFor(area.Width * PixelScale / sprite.Source.Width, out float size) is { } image)
            DrawImage(image, Scale(sprite.Source, size), area, color);
    }

    /// <summary>Draws triangles that show a texture, or without one their own colours.</summary>
    public void DrawMesh(Mesh mesh, Texture? texture, Color color)
    {
        // An empty bar needs no picture, and would wake a whole atlas.
        if (mesh.TriangleCount == 0)
            return;
        var quads = texture is null ? default : mesh.Quads;
        float size = 1;
        var image = texture?.GetFor(PixelScale / texture.Density, out size);
        if (texture is not null && image is null)
            return;
        if (isLooking)
        {
            look.Add((ulong)mesh.Version);
            look.Add(image?.UniqueId ?? 0);
            look.Add(color);
            return;
        }
        if (quads.Length > 0)
        {
            var shared = GetPaint(color);
            foreach (var (source, target) in quads)
                canvas.DrawImage(image, Scale(source, size), target, Smooth, shared);
            return;
        }
        if (mesh.GetVertices() is not { } vertices)
            return;
        meshPaint.Shader = image is null ? null : texture!.GetFilling(image, size);
        meshPaint.Color = FadeWhite(color);
        meshPaint.ColorFilter = tints.Get(color);
        canvas.DrawVertices(vertices, SKBlendMode.Modulate, meshPaint);
    }

    /// <summary>
    /// Draws many parts of one picture at once, each with its place and colour. All three lists are as long as each other; what has
    /// a scale of 0 isn't seen.
    /// </summary>
    public void DrawAtlas(SKImage image, SKRect[] sources, SKRotationScaleMatrix[] places, SKColor[] colors, Color color, bool additive)
    {
        if (isLooking)
        {
            look.IsKnown = false;
            return;
        }
        var shared = GetPaint(color);
        if (additive)
            shared.BlendMode = SKBlendMode.Plus;
        canvas.DrawAtlas(image, sources, places, colors, SKBlendMode.Modulate, Smooth, shared);
        if (additive)
            shared.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>Draws a living figure with its feet where the canvas stands: see <see cref="ISkeletonHolder.FromPictures"/>.</summary>
    public void DrawFigure(SkeletonPlayer player, Color color, bool fromPictures)
    {
        if (isLooking)
        {
            look.IsKnown = false;
            return;
        }
        var shared = GetPaint(color);
        if (!fromPictures || !figures.Draw(canvas, player, shared))
            SkeletonPainter.Draw(canvas, player.Pose, shared);
    }

    /// <summary>Fills a shape (y downwards) with what the shader shows, with smooth edges.</summary>
    public void DrawShape(SKPath shape, SKShader filling, Color color)
    {
        if (isLooking)
        {
            look.Add(shape);
            look.Add(filling);
            look.Add(color);
            return;
        }
        shapePaint.Shader = filling;
        shapePaint.Color = FadeWhite(color);
        shapePaint.ColorFilter = tints.Get(color);
        canvas.DrawPath(shape, shapePaint);
    }

    /// <summary>Fills a rectangle (y upwards) with plain colour.</summary>
    public void DrawRect(Rect area, Color color)
    {
        if (isLooking)
        {
            look.Add(ToSkia(area));
            look.Add(color);
            return;
        }
        canvas.DrawRect(ToSkia(area), GetSolidPaint(color));
    }

    /// <summary>
    /// Draws what follows as one thing that is as opaque as told, so that its parts don't show through each other. Ends with
    /// <see cref="EndLayer"/>, which takes what this returns.
    /// </summary>
    public float BeginLayer(Rect area, float alpha)
    {
        float outer = Alpha;
        if (isLooking)
            look.Add(alpha);
        else
            canvas.SaveLayer(ToSkia(area), GetPaint(Color.White.WithAlpha(alpha)));
        Alpha = 1;
        return outer;
    }

    public void EndLayer(float outer)
    {
        if (!isLooking)
            canvas.Restore();
        Alpha = outer;
    }

    /// <summary>Draws shaped letters, widened by an outline of that width when there is one.</summary>
    public void DrawText(SKTextBlob text, Vector2 place, Color color, float outline = 0)
    {
        if (isLooking)
        {
            look.Add(text.UniqueId);
            look.Add(place.X, place.Y);
            look.Add(outline);
            look.Add(color);
            return;
        }
        var solid = GetSolidPaint(color, outline);
        if (outline > 0)
            solid.Style = SKPaintStyle.StrokeAndFill;
        canvas.DrawText(text, place.X, -place.Y, solid);
    }

    /// <summary>A shared paint for pictures: valid until the next call.</summary>
    public SKPaint GetPaint(Color color)
    {
        paint.Color = FadeWhite(color);
        paint.ColorFilter = tints.Get(color);
        return paint;
    }

    /// <summary>A shared paint for shapes and text, which fills or, with a line width, draws lines: valid until the next call.</summary>
    public SKPaint GetSolidPaint(Color color, float lineWidth = 0)
    {
        solidPaint.Color = color.WithAlpha(color.A * Alpha).ToSkia();
        solidPaint.Style = lineWidth > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill;
        solidPaint.StrokeWidth = lineWidth;
        return solidPaint;
    }

    private static SKRect Scale(SKRect area, float size) => new(area.Left * size, area.Top * size, area.Right * size, area.Bottom * size);

    private SKColor FadeWhite(Color color) => Color.White.WithAlpha(color.A * Alpha).ToSkia();
}
