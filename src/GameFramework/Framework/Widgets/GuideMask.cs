using System.Numerics;

namespace GameFramework.Kestrav;

/// <summary>
/// Darkens the whole screen but for a hole over the widget that the tutorial points at. Touches go through inside the hole only;
/// without a hole the mask takes them all.
/// </summary>
[TemplateElement("GuideMask")]
public sealed class GuideMask : MeshGraphic, ILateUpdate
{
    private SceneObject? targetArea;
    private Vector2 holeMin;
    private Vector2 holeMax;

    /// <summary>The mask that was prepared last.</summary>
    public static GuideMask? Self { get; private set; }

    public override Texture? MainTexture => null;

    /// <summary>Prepares the mask: its child "TargetArea" marks the hole.</summary>
    public void Init()
    {
        targetArea = Owner.Find("TargetArea");
        Self = this;
    }

    /// <summary>Lays the hole over a widget of any view. The hole stays there when the widget moves on.</summary>
    public void Play(Transform target)
    {
        if (targetArea is null || Engine.DrawList.GetCamera(target.Owner) is not { } eye || Engine.DrawList.GetCamera(Owner) is not { } own)
            return;
        var area = target.Rect;
        var pivot = Map(Vector2.Zero);
        var hole = targetArea.Transform;
        targetArea.SetActive(true);
        hole.Pivot = target.Pivot;
        hole.SetSize(Vector2.Distance(Map(new Vector2(area.Width, 0)), pivot), Vector2.Distance(Map(new Vector2(0, area.Height)), pivot));
        hole.LocalPosition = new Vector3(pivot, 0);
        RefreshView();

        Vector2 Map(Vector2 local)
        {
            var point = eye.WorldToScreen(new Vector3(target.TransformPoint(local), target.WorldDepth));
            return DrawList.ToLocal(Transform, own, point);
        }
    }

    /// <summary>Closes the hole: the mask covers everything and takes every touch.</summary>
    public void HideTargetArea() => targetArea?.SetActive(false);

    public void OnLateUpdate() => RefreshView();

    /// <summary>Follows the hole's own rectangle.</summary>
    public void RefreshView()
    {
        var (min, max) = (Vector2.Zero, Vector2.Zero);
        if (targetArea is { ActiveSelf: true } && targetArea.Exists())
        {
            var hole = targetArea.Transform;
            var place = new Vector2(hole.LocalPosition.X, hole.LocalPosition.Y);
            var scale = new Vector2(hole.LocalScale.X, hole.LocalScale.Y);
            (min, max) = (place + hole.Rect.Min * scale, place + hole.Rect.Max * scale);
        }
        if (min == holeMin && max == holeMax)
            return;
        (holeMin, holeMax) = (min, max);
        MarkDirty();
    }

    public override bool HitTest(Vector2 local)
    {
        if (!base.HitTest(local))
            return false;
        return targetArea is not { ActiveSelf: true } || !Rect.FromCorners(holeMin, holeMax).Contains(local);
    }

    /// <summary>Four bands between the outer corners and those of the hole, which meet in the middle when there is none.</summary>
    protected override void BuildMesh(Mesh mesh)
    {
        var area = Transform.Rect;
        ReadOnlySpan<Vector2> corners =
        [
            area.Min, holeMin, new(holeMax.X, holeMin.Y), new(area.Right, area.Y),
            holeMax, area.Max, new(holeMin.X, holeMax.Y), new(area.X, area.Top),
        ];
        ReadOnlySpan<byte> triangles = [0, 1, 2, 2, 3, 0, 3, 2, 4, 4, 5, 3, 6, 7, 5, 5, 4, 6, 7, 6, 1, 1, 0, 7];
        foreach (var corner in corners)
            mesh.AddVertex(corner, Vector2.Zero);
        for (int i = 0; i < triangles.Length; i += 3)
            mesh.AddTriangle(triangles[i], triangles[i + 1], triangles[i + 2]);
    }
}
