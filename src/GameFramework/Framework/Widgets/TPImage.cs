using System.Numerics;
using SkiaSharp;

namespace GameFramework.Kestrav;

/// <summary>An image that can also show itself as a circle or a part of one: for round icons and round progress.</summary>
[TemplateElement("CircleImage")]
public sealed class TPImage : Image
{
    private SKPath? shape;
    private SKShader? filling;
    private (Sprite Sprite, Rect Area, float Percent, int Segments) built;

    public TPImage() => Type = ImageType.Simple;

    /// <summary>The sprite's and the atlas's name as they were when the template was made; nothing reads them here.</summary>
    public string m_SpriteName { get; set; } = "";

    [TemplateSetting("atlas")]
    public string SpriteAtlas { get; set; } = "";

    [TemplateSetting("circle")]
    public bool m_useCircle { get; set; }

    /// <summary>The part of the circle that is drawn, from the right counter-clockwise; 1 for all of it.</summary>
    public float fillPercent { get; set; } = 1;

    /// <summary>How many corners a full circle has.</summary>
    public int fillNum { get; set; } = 50;

    /// <summary>The corners along the rim, in local space; with the middle they are the whole shape unless the circle is full.</summary>
    public List<Vector2> GetRim()
    {
        var area = Transform.Rect;
        float radius = Math.Min(area.Width, area.Height) / 2;
        int count = (int)(fillPercent * fillNum) + (fillPercent == 1 ? 0 : 1);
        var rim = new List<Vector2>(count);
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / fillNum);
            rim.Add(area.Center + radius * new Vector2(cos, sin));
        }
        return rim;
    }

    public override void Draw(DrawContext context)
    {
        if (Sprite is not { } sprite || !m_useCircle || Type != ImageType.Simple)
        {
            base.Draw(context);
            return;
        }
        var wanted = (sprite, Transform.Rect, fillPercent, fillNum);
        if (built != wanted)
        {
            built = wanted;
            Build(sprite, Transform.Rect);
        }
        context.DrawShape(shape!, filling!, Color);
    }

    protected override void OnDestroyed()
    {
        shape?.Dispose();
        filling?.Dispose();
        base.OnDestroyed();
    }

    private void Build(Sprite sprite, Rect area)
    {
        shape?.Dispose();
        filling?.Dispose();
        var corners = GetRim();
        if (fillPercent != 1)
            corners.Add(area.Center);
        using var builder = new SKPathBuilder();
        builder.AddPoly([.. corners.Select(static c => new SKPoint(c.X, -c.Y))], true);
        shape = builder.Detach();

        float x = area.Width / sprite.Source.Width, y = area.Height / sprite.Source.Height;
        var placed = new SKMatrix(x, 0, area.X - sprite.Source.Left * x, 0, y, -area.Top - sprite.Source.Top * y, 0, 0, 1);
        filling = sprite.Texture.Image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, DrawContext.Smooth, placed);
    }
}
