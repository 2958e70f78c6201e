using System.Numerics;
using SkiaSharp;

namespace GameFramework.Kestrav;

/// <summary>
/// A bar: its sprite's borders keep their size, and only a part of it is shown, from one side on. Where the part ends it is cut off.
/// Changing <see cref="fillAmount"/> rebuilds the mesh alone.
/// </summary>
[TemplateElement("FilledImage")]
public sealed class UISlicedFilledImage : MeshGraphic, IFilled
{
    /// <summary>Less than this is nothing.</summary>
    private const float SmallestFill = 0.001f;

    private static readonly Vector2[] s_SlicedVertices = new Vector2[4];
    private static readonly Vector2[] s_SlicedUVs = new Vector2[4];

    private Sprite? m_Sprite;
    private Sprite? m_OverrideSprite;
    private FillDirection m_FillDirection;
    private float m_FillAmount = 1;
    private bool m_FillCenter = true;
    private float m_PixelsPerUnitMultiplier = 1;

    public enum FillDirection
    {
        /// <summary>Fills from the left edge towards the right.</summary>
        Right,
        Left,
        Up,
        Down,
    }

    public Sprite? sprite { get => m_Sprite; set => Change(ref m_Sprite, value); }

    /// <summary>Shown in place of <see cref="sprite"/> while it is set; read, it is the sprite that is shown.</summary>
    [RuntimeState]
    public Sprite? overrideSprite { get => activeSprite; set => Change(ref m_OverrideSprite, value); }

    public Sprite? activeSprite => m_OverrideSprite ?? m_Sprite;

    [TemplateSetting("direction")]
    public FillDirection fillDirection { get => m_FillDirection; set => Change(ref m_FillDirection, value); }

    /// <summary>The part that is shown, from 0 to 1; what lies outside is brought inside, and a share of nothing counts as 0.</summary>
    [TemplateSetting("fill")]
    public float fillAmount { get => m_FillAmount; set => Change(ref m_FillAmount, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); }

    float IFilled.FillAmount { get => fillAmount; set => fillAmount = value; }

    public bool fillCenter { get => m_FillCenter; set => Change(ref m_FillCenter, value); }

    /// <summary>Makes the borders thinner by this factor; takes effect with the next rebuild.</summary>
    public float pixelsPerUnitMultiplier { get => m_PixelsPerUnitMultiplier; set => m_PixelsPerUnitMultiplier = Math.Max(0.01f, value); }

    /// <summary>Sprites are measured in screen units already, so only the multiplier counts.</summary>
    public float pixelsPerUnit => m_PixelsPerUnitMultiplier;

    public bool hasBorder => activeSprite is { Border.IsEmpty: false };

    /// <summary>Touches count only where the sprite is at least this opaque; 0 for everywhere, more than 1 for nowhere.</summary>
    public float alphaHitTestMinimumThreshold { get; set; }

    /// <summary>The smallest width in which the sprite's borders don't shrink.</summary>
    public float preferredWidth => activeSprite is { Border: var border } ? (border.Left + border.Right) / pixelsPerUnit : 0;

    public float preferredHeight => activeSprite is { Border: var border } ? (border.Bottom + border.Top) / pixelsPerUnit : 0;

    public override Texture? MainTexture => activeSprite?.Texture;

    public override bool HitTest(Vector2 local) => base.HitTest(local) && IsValidLocation(local);

    /// <summary>Whether a touch at that point of the screen, seen by that camera, meets the shown part of the bar.</summary>
    public bool IsRaycastLocationValid(Vector2 screenPoint, Camera eventCamera) =>
        IsValidLocation(DrawList.ToLocal(Transform, eventCamera, screenPoint));

    /// <summary>The sprite's borders in this bar: as thin as the multiplier makes them, and never overlapping.</summary>
    public Border GetAdjustedBorders(Border border, Rect adjustedRect)
    {
        float x = Shrink(border.Left + border.Right, adjustedRect.Width), y = Shrink(border.Bottom + border.Top, adjustedRect.Height);
        return new Border(border.Left * x, border.Bottom * y, border.Right * x, border.Top * y);

        static float Shrink(float sum, float room) => sum > room && sum != 0 ? room / sum : 1;
    }

    protected override void BuildMesh(Mesh mesh)
    {
        if (activeSprite is { } shown)
            GenerateSlicedFilledSprite(mesh, shown);
        else
            mesh.AddQuad(Transform.Rect, SKRect.Empty);
    }

    protected override void CopyFrom(Component source, TreeCopy copy)
    {
        base.CopyFrom(source, copy);
        m_OverrideSprite = ((UISlicedFilledImage)source).m_OverrideSprite;
    }

    private void GenerateSlicedFilledSprite(Mesh mesh, Sprite shown)
    {
        if (m_FillAmount < SmallestFill)
            return;
        var rect = Transform.Rect;
        var source = shown.Source;
        if (!hasBorder)
        {
            GenerateFilledSprite(mesh, rect, source, m_FillAmount);
            return;
        }
        SetSlices(shown, rect);
        bool isHorizontal = m_FillDirection is FillDirection.Right or FillDirection.Left;
        bool isReversed = m_FillDirection is FillDirection.Left or FillDirection.Down;
        float min = isHorizontal ? rect.X : rect.Y;
        float length = isHorizontal ? rect.Width : rect.Height;
        float k = length > 0 ? 1 / length : 1;
        for (int column = 0; column < 3; column++)
        {
            for (int row = 0; row < 3; row++)
            {
                if (column == 1 && row == 1 && !m_FillCenter)
                    continue;
                Vector2 low = new(s_SlicedVertices[column].X, s_SlicedVertices[row].Y);
                Vector2 high = new(s_SlicedVertices[column + 1].X, s_SlicedVertices[row + 1].Y);
                float start = ((isHorizontal ? low.X : low.Y) - min) * k, end = ((isHorizontal ? high.X : high.Y) - min) * k;
                if (isReversed)
                    (start, end) = (1 - end, 1 - start);
                // An empty cell would also divide by nothing.
                if (m_FillAmount <= start || end <= start)
                    continue;
                var part = new SKRect(s_SlicedUVs[column].X, s_SlicedUVs[row + 1].Y, s_SlicedUVs[column + 1].X, s_SlicedUVs[row].Y);
                GenerateFilledSprite(mesh, Rect.FromCorners(low, high), part, (m_FillAmount - start) / (end - start));
            }
        }
    }

    /// <summary>Adds a rectangle, cut together with its part of the texture when it is filled less than whole.</summary>
    private void GenerateFilledSprite(Mesh mesh, Rect area, SKRect part, float amount)
    {
        if (amount < 1)
        {
            float x = area.Width * amount, y = area.Height * amount, u = part.Width * amount, v = part.Height * amount;
            (area, part) = m_FillDirection switch
            {
                FillDirection.Right => (area with { Width = x }, part with { Right = part.Left + u }),
                FillDirection.Left => (area with { X = area.Right - x, Width = x }, part with { Left = part.Right - u }),
                FillDirection.Up => (area with { Height = y }, part with { Top = part.Bottom - v }),
                _ => (area with { Y = area.Top - y, Height = y }, part with { Bottom = part.Top + v }),
            };
        }
        mesh.AddQuad(area, part);
    }

    private void SetSlices(Sprite shown, Rect rect)
    {
        var raw = shown.Border;
        var border = GetFittedBorder(shown, rect);
        s_SlicedVertices[0] = rect.Min;
        s_SlicedVertices[1] = rect.Min + new Vector2(border.Left, border.Bottom);
        s_SlicedVertices[2] = rect.Max - new Vector2(border.Right, border.Top);
        s_SlicedVertices[3] = rect.Max;

        var source = shown.Source;
        float densityX = source.Width / shown.Width, densityY = source.Height / shown.Height;
        s_SlicedUVs[0] = new Vector2(source.Left, source.Bottom);
        s_SlicedUVs[1] = new Vector2(source.Left + raw.Left * densityX, source.Bottom - raw.Bottom * densityY);
        s_SlicedUVs[2] = new Vector2(source.Right - raw.Right * densityX, source.Top + raw.Top * densityY);
        s_SlicedUVs[3] = new Vector2(source.Right, source.Top);
    }

    private Border GetFittedBorder(Sprite shown, Rect rect)
    {
        var raw = shown.Border;
        return GetAdjustedBorders(new Border(raw.Left / pixelsPerUnit, raw.Bottom / pixelsPerUnit, raw.Right / pixelsPerUnit, raw.Top / pixelsPerUnit), rect);
    }

    private bool IsValidLocation(Vector2 local)
    {
        if (alphaHitTestMinimumThreshold <= 0)
            return true;
        if (alphaHitTestMinimumThreshold > 1)
            return false;
        if (activeSprite is not { } shown)
            return true;
        var rect = Transform.Rect;
        var border = GetFittedBorder(shown, rect);
        float u = ToSprite(local.X - rect.X, rect.Width, border.Left, border.Right, shown.Width, shown.Border.Left, shown.Border.Right);
        float v = ToSprite(local.Y - rect.Y, rect.Height, border.Bottom, border.Top, shown.Height, shown.Border.Bottom, shown.Border.Top);
        float filled = m_FillDirection switch
        {
            FillDirection.Right => u,
            FillDirection.Left => 1 - u,
            FillDirection.Up => v,
            _ => 1 - v,
        };
        if (m_FillAmount < filled)
            return false;
        var source = shown.Source;
        if (shown.Texture.TryGetAlpha(source.Left + source.Width * u, source.Bottom - source.Height * v, out float alpha))
            return alpha >= alphaHitTestMinimumThreshold;
        Log.Error("Using alphaHitTestMinimumThreshold greater than 0 on Image whose sprite texture cannot be read. "
            + $"{shown.Texture.Name} on {Name}. Also make sure to disable sprite packing for this sprite.");
        return true;
    }

    /// <summary>From a place along the bar to the fraction of the sprite that is shown there.</summary>
    private static float ToSprite(float place, float length, float near, float far, float spriteLength, float rawNear, float rawFar)
    {
        if (place > near)
        {
            if (far >= length - place)
                place -= length - spriteLength;
            else
                place = rawNear + (spriteLength - rawFar - rawNear) * Math.Clamp((place - near) / (length - far - near), 0, 1);
        }
        return Math.Clamp(place / spriteLength, 0, 1);
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkDirty();
    }
}
