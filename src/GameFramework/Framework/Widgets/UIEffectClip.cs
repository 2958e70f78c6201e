using System.Numerics;

namespace GameFramework.Kestrav;

/// <summary>
/// Hides what its effects draw outside a rectangle of the view. The rectangle is taken once, when the effect is created:
/// one that moves later leaves the area where it was.
/// </summary>
[TemplateElement("EffectClip")]
public sealed class UIEffectClip : Component
{
    private Transform? m_canvas;
    private float m_halfWidth;
    private float m_halfHeight;
    private float m_canvasScale = 1;

    /// <summary>The object whose rectangle clips the effects.</summary>
    [TemplateSetting("area")]
    public SceneObject? m_rectTrans { get; set; }

    /// <summary>The canvas directly below the camera of the views that holds this effect, or null.</summary>
    public Transform? GetCanvas()
    {
        for (var current = Owner.Parent; current is not null; current = current.Parent)
            if (current.Parent?.Name == "UICamera" && current.GetComponent<Canvas>() is not null)
                return current.Transform;
        return null;
    }

    /// <summary>The clipped area in world units when the rectangle's place is there.</summary>
    public Rect CalculateArea(Vector3 position) =>
        new(position.X - m_halfWidth, position.Y - m_halfHeight, m_halfWidth * 2, m_halfHeight * 2);

    protected override void OnCreated()
    {
        m_canvas = GetCanvas();
        if (!m_rectTrans.Exists())
            return;
        if (m_canvas is not null)
            m_canvasScale = m_canvas.LocalScale.X;
        m_halfWidth = m_rectTrans.Transform.Width * 0.5f * m_canvasScale;
        m_halfHeight = m_rectTrans.Transform.Height * 0.5f * m_canvasScale;
        var middle = m_rectTrans.Transform.TransformPoint(m_rectTrans.Transform.Rect.Center);
        var area = CalculateArea(new Vector3(middle, 0));
        foreach (var effect in Owner.GetComponentsInChildren<Renderer>())
            if (effect is not Graphic)
                effect.WorldClip = area;
    }
}
