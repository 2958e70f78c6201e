using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>Takes the touches of a figure on the merge board. Where neighbours overlap, the nearest gets them, whoever is drawn in front.</summary>
[TemplateElement("FigureTouch")]
public sealed class FigureTouch : Graphic
{
    public override void Draw(DrawContext context)
    {
    }

    public override bool HitTest(Vector2 local)
    {
        if (!base.HitTest(local))
            return false;
        if (Owner.GetComponentInParent<FigureMotion>()?.Owner is not { Parent: { } floor } figure)
            return true;
        var point = Transform.TransformPoint(local);
        float own = GetDistance(point);
        foreach (var other in floor.Children)
            if (other != figure && other.ActiveSelf && other.GetComponent<FigureMotion>()?.Touch is { IsRunning: true } touch && touch.GetDistance(point) < own)
                return false;
        return true;
    }

    /// <summary>From the middle, in parts of the own size: whoever is nearer is also met.</summary>
    private float GetDistance(Vector2 world)
    {
        var area = Transform.Rect;
        var way = Vector2.Abs(Transform.InverseTransformPoint(world) - area.Center) / area.Size;
        return MathF.Max(way.X, way.Y);
    }
}
