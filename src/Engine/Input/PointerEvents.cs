using System.Numerics;

namespace Engine;

/// <summary>What a pointer event tells. Positions are screen points: virtual units from the lower left corner.</summary>
public sealed class PointerEventData
{
    public Vector2 Position { get; internal set; }

    /// <summary>The way since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The wheel's way in notches, for wheel events.</summary>
    public float Scroll { get; internal set; }

    /// <summary>True from the begin of a drag to its end, so also for the click that comes with its release.</summary>
    public bool IsDragging { get; internal set; }

    /// <summary>The graphic that was met.</summary>
    public Graphic? Target { get; internal set; }
}

// Each event goes to the nearest object, from the touched graphic upwards, that has components for it; all of those get it.

public interface IPointerPress
{
    void OnPointerDown(PointerEventData data);

    void OnPointerUp(PointerEventData data);
}

public interface IPointerClick { void OnPointerClick(PointerEventData data); }

public interface IPointerHover
{
    void OnPointerEnter(PointerEventData data);

    void OnPointerExit(PointerEventData data);
}

public interface IPointerDrag
{
    void OnBeginDrag(PointerEventData data);

    void OnDrag(PointerEventData data);

    void OnEndDrag(PointerEventData data);
}

public interface IPointerScroll { void OnScroll(PointerEventData data); }
