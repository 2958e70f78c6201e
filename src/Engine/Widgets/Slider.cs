using System.Numerics;

namespace Engine;

/// <summary>
/// Sets a number by dragging its child "Handle" or touching the bar. The child "Fill" covers the bar up to the handle. The handle
/// moves between the bar's ends, along its longer side.
/// </summary>
[TemplateElement("Slider")]
public sealed class Slider : Component, IPointerPress, IPointerDrag
{
    private float value;

    /// <summary>Raised when the value changed, by the player or by code.</summary>
    public event Action<float>? ValueChanged;

    [TemplateSetting("min")] public float Min { get; set; }

    [TemplateSetting("max")] public float Max { get; set; } = 1;

    /// <summary>The distance of the values that can be chosen; 0 for any.</summary>
    public float Step { get; set; }

    public float Value
    {
        get => value;
        set
        {
            // Its limits may still be to come.
            if (!IsCreated)
            {
                this.value = value;
                return;
            }
            if (Step > 0)
                value = Min + MathF.Round((value - Min) / Step) * Step;
            value = Math.Clamp(value, Min, Math.Max(Min, Max));
            if (this.value == value)
                return;
            this.value = value;
            ShowValue();
            ValueChanged?.Invoke(value);
        }
    }

    private bool IsUpright => Transform.Height > Transform.Width;

    public void OnPointerDown(PointerEventData data) => MoveTo(data.Position);

    public void OnPointerUp(PointerEventData data) { }

    public void OnBeginDrag(PointerEventData data) { }

    public void OnDrag(PointerEventData data) => MoveTo(data.Position);

    public void OnEndDrag(PointerEventData data) { }

    protected override void OnCreated()
    {
        value = Math.Clamp(value, Min, Math.Max(Min, Max));
        ShowValue();
    }

    private void MoveTo(Vector2 screenPoint)
    {
        if (Engine.DrawList.GetCamera(Owner) is not { } camera)
            return;
        var place = (DrawList.ToLocal(Transform, camera, screenPoint) - Transform.Rect.Min) / Transform.Rect.Size;
        Value = Min + (IsUpright ? place.Y : place.X) * (Max - Min);
    }

    private void ShowValue()
    {
        float part = Max > Min ? (value - Min) / (Max - Min) : 0;
        if (Owner.Find("Fill")?.Transform is { } fill)
        {
            fill.AnchorMin = Vector2.Zero;
            fill.AnchorMax = IsUpright ? new Vector2(1, part) : new Vector2(part, 1);
        }
        if (Owner.Find("Handle")?.Transform is { } handle)
            handle.AnchorMin = handle.AnchorMax = IsUpright ? new Vector2(0.5f, part) : new Vector2(part, 0.5f);
    }
}
