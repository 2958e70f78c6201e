using System.Numerics;

namespace Engine;

/// <summary>Places the active children of an object, in their order, and can fit the object's size to them.</summary>
public abstract class LayoutGroup : Component, ILateUpdate
{
    public float Spacing { get; set; }

    public float Padding { get; set; }

    /// <summary>Makes the object as large as its content along the group's direction.</summary>
    public bool FitContent { get; set; }

    /// <summary>Where the children stand in the room that is left: 0 at the start, 1 at the end.</summary>
    public float Align { get; set; } = 0.5f;

    public void OnLateUpdate() => Arrange();

    /// <summary>Places the children now.</summary>
    public abstract void Arrange();

    /// <summary>Places everything below an object now, innermost first, so that sizes are right within the same call.</summary>
    public static void RebuildNow(SceneObject root)
    {
        foreach (var child in root.Children)
            RebuildNow(child);
        if (root.ActiveSelf)
            root.GetComponent<LayoutGroup>()?.Arrange();
    }

    protected static void Place(SceneObject child, Vector2 cornerFromUpperLeft)
    {
        var transform = child.Transform;
        var size = transform.Rect.Size;
        transform.AnchorMin = transform.AnchorMax = new Vector2(0, 1);
        transform.AnchoredPosition = new Vector2(
            cornerFromUpperLeft.X + size.X * transform.Pivot.X,
            -cornerFromUpperLeft.Y - size.Y * (1 - transform.Pivot.Y));
    }
}

/// <summary>Places children from left to right.</summary>
[TemplateElement("HorizontalGroup")]
public sealed class HorizontalGroup : LayoutGroup
{
    /// <summary>How much lower those at the ends stand than the middle: more than 0 makes an arc.</summary>
    public float Bow { get; set; }

    public override void Arrange()
    {
        float length = Padding * 2;
        int shown = 0;
        foreach (var child in Owner.Children)
            if (child.ActiveSelf)
                length += child.Transform.Width + (shown++ > 0 ? Spacing : 0);
        if (FitContent)
            Transform.SetSize(length, Transform.Height);
        float x = Padding + (Transform.Width - length) * Align;
        foreach (var child in Owner.Children)
        {
            if (!child.ActiveSelf)
                continue;
            float side = Bow == 0 ? 0 : 2 * (x + child.Transform.Width / 2) / Transform.Width - 1;
            Place(child, new Vector2(x, (Transform.Height - child.Transform.Height) / 2 + Bow * side * side));
            x += child.Transform.Width + Spacing;
        }
    }
}

/// <summary>Places children from top to bottom.</summary>
[TemplateElement("VerticalGroup")]
public sealed class VerticalGroup : LayoutGroup
{
    public override void Arrange()
    {
        float length = Padding * 2;
        int shown = 0;
        foreach (var child in Owner.Children)
            if (child.ActiveSelf)
                length += child.Transform.Height + (shown++ > 0 ? Spacing : 0);
        if (FitContent)
            Transform.SetSize(Transform.Width, length);
        float y = Padding + (Transform.Height - length) * Align;
        foreach (var child in Owner.Children)
        {
            if (!child.ActiveSelf)
                continue;
            Place(child, new Vector2((Transform.Width - child.Transform.Width) / 2, y));
            y += child.Transform.Height + Spacing;
        }
    }
}

/// <summary>Places children in rows of equal cells.</summary>
[TemplateElement("GridGroup")]
public sealed class GridGroup : LayoutGroup
{
    public Vector2 CellSize { get; set; } = new(100, 100);

    /// <summary>The gaps between columns and rows; <see cref="LayoutGroup.Spacing"/> is added to both.</summary>
    public Vector2 CellSpacing { get; set; }

    /// <summary>Cells in a row; 0 for as many as fit.</summary>
    public int Columns { get; set; }

    /// <summary>Where the cells of a row that isn't full stand: 0 from the left, 0.5 in its middle.</summary>
    public float RowAlign { get; set; }

    /// <summary>How many will come, so that the first ones needn't move for them.</summary>
    [RuntimeState]
    public int Expected { get; set; }

    public override void Arrange()
    {
        var gap = CellSpacing + new Vector2(Spacing);
        int fitting = (int)((Transform.Width - 2 * Padding + gap.X) / (CellSize.X + gap.X));
        int columns = Math.Max(1, Columns > 0 ? Columns : fitting);
        int shown = 0;
        foreach (var child in Owner.Children)
            if (child.ActiveSelf)
                shown++;
        int rows = (shown + columns - 1) / columns;
        int widest = Math.Min(Math.Max(shown, Expected), columns);
        float left = Padding + (Transform.Width - 2 * Padding - (widest * (CellSize.X + gap.X) - gap.X)) * Align;
        int index = 0;
        foreach (var child in Owner.Children)
        {
            if (!child.ActiveSelf)
                continue;
            child.Transform.SizeDelta = CellSize;
            var (row, column) = Math.DivRem(index, columns);
            float free = widest - Math.Min(columns, shown - row * columns);
            Place(child, new Vector2(left + (column + free * RowAlign) * (CellSize.X + gap.X), Padding + row * (CellSize.Y + gap.Y)));
            index++;
        }
        if (FitContent)
            Transform.SetSize(Transform.Width, Math.Max(0, rows * (CellSize.Y + gap.Y) - gap.Y + 2 * Padding));
    }
}
