using System.Numerics;

namespace Engine;

/// <summary>
/// The one pointer. A host or a test reports moves, presses and releases in screen points; they take effect in the next frame.
/// The topmost graphic gets them. On the release of a drag the order is up, click, end drag. The second half of a double click counts
/// only for what the first half met, and not for what has come to lie there since.
/// </summary>
public sealed class PointerInput(GameEngine engine)
{
    /// <summary>A press becomes a drag after this way.</summary>
    public const float DragThreshold = 12;

    private const double DoubleClickTime = 0.3;

    private readonly Queue<(Kind Kind, Vector2 Position, float Scroll)> pending = new();
    private readonly PointerEventData data = new();
    private SceneObject? hovered;
    private SceneObject? pressed;
    private SceneObject? clicked;
    private SceneObject? dragged;
    private Graphic? held;
    private (SceneObject? Target, Vector2 Position, double Time) lastClick = (null, default, double.NegativeInfinity);

    private enum Kind { Move, Down, Up, Scroll }

    public Vector2 Position { get; private set; }

    public bool IsHeld { get; private set; }

    /// <summary>True in the frame in which the pointer was pressed.</summary>
    public bool WasPressed { get; private set; }

    /// <summary>True in the frame in which the pointer was released.</summary>
    public bool WasReleased { get; private set; }

    public void Move(Vector2 position) => pending.Enqueue((Kind.Move, position, 0));

    public void Press(Vector2 position) => pending.Enqueue((Kind.Down, position, 0));

    public void Release(Vector2 position) => pending.Enqueue((Kind.Up, position, 0));

    public void Scroll(Vector2 position, float notches) => pending.Enqueue((Kind.Scroll, position, notches));

    internal void RunFrame()
    {
        WasPressed = WasReleased = false;
        // A window may have opened over what is held.
        if (IsHeld && pending.Count == 0)
            Hover(FindTouched());
        while (pending.TryDequeue(out var next))
        {
            data.Delta = next.Position - Position;
            data.Position = Position = next.Position;
            data.Scroll = next.Scroll;
            var touched = FindTouched();
            Hover(touched);
            if (next.Kind == Kind.Down)
                Press(touched);
            else if (next.Kind == Kind.Up)
                Release(touched);
            else if (next.Kind == Kind.Scroll)
                Send<IPointerScroll>(FindReceiver<IPointerScroll>(touched), static (c, d) => c.OnScroll(d));
            else
                Drag();
            // A press and its release in one frame would be seen by nobody who looks once a frame.
            if (next.Kind == Kind.Down && pending.TryPeek(out var after) && after.Kind == Kind.Up)
                break;
        }
    }

    private SceneObject? FindTouched()
    {
        // A button that shrinks while it is pressed doesn't slip away from under the finger.
        data.Target = engine.DrawList.Pick(Position, Vector2.Distance(Position, data.PressPosition) < DragThreshold ? held : null);
        return data.Target?.Owner.GetComponentInParent<CanvasGroup>() is not { IsInteractable: false } ? data.Target?.Owner : null;
    }

    private void Hover(SceneObject? touched)
    {
        var receiver = FindReceiver<IPointerHover>(touched);
        if (receiver == hovered)
            return;
        Send<IPointerHover>(hovered, static (c, d) => c.OnPointerExit(d));
        hovered = receiver;
        Send<IPointerHover>(hovered, static (c, d) => c.OnPointerEnter(d));
    }

    private void Press(SceneObject? touched)
    {
        IsHeld = WasPressed = true;
        data.IsDragging = false;
        data.PressPosition = data.Position;
        held = data.Target;
        pressed = FindReceiver<IPointerPress>(touched);
        clicked = FindReceiver<IPointerClick>(touched);
        if (clicked != lastClick.Target && engine.Clock.RealTime - lastClick.Time < DoubleClickTime
            && Vector2.Distance(data.Position, lastClick.Position) < DragThreshold)
            clicked = null;
        dragged = FindReceiver<IPointerDrag>(touched);
        Send<IPointerPress>(pressed, static (c, d) => c.OnPointerDown(d));
    }

    private void Drag()
    {
        if (!IsHeld || !dragged.Exists())
            return;
        if (!data.IsDragging)
        {
            if (Vector2.Distance(data.Position, data.PressPosition) < DragThreshold)
                return;
            data.IsDragging = true;
            Send<IPointerDrag>(dragged, static (c, d) => c.OnBeginDrag(d));
        }
        Send<IPointerDrag>(dragged, static (c, d) => c.OnDrag(d));
    }

    private void Release(SceneObject? touched)
    {
        if (!IsHeld)
            return;
        IsHeld = false;
        WasReleased = true;
        Send<IPointerPress>(pressed, static (c, d) => c.OnPointerUp(d));
        if (clicked.Exists() && FindReceiver<IPointerClick>(touched) == clicked)
        {
            if (!data.IsDragging)
                lastClick = (clicked, data.Position, engine.Clock.RealTime);
            Send<IPointerClick>(clicked, static (c, d) => c.OnPointerClick(d));
        }
        if (data.IsDragging)
            Send<IPointerDrag>(dragged, static (c, d) => c.OnEndDrag(d));
        data.IsDragging = false;
        pressed = clicked = dragged = null;
        held = null;
    }

    private static SceneObject? FindReceiver<T>(SceneObject? from) where T : class
    {
        for (var current = from; current is not null; current = current.Parent)
            foreach (var component in current.Components)
                if (component is T && component.IsRunning)
                    return current;
        return null;
    }

    private void Send<T>(SceneObject? receiver, Action<T, PointerEventData> call) where T : class
    {
        if (!receiver.Exists())
            return;
        for (int i = 0; i < receiver.Components.Count; i++)
            if (receiver.Components[i] is T handler && receiver.Components[i].IsRunning)
                Guard.Run((handler, data, call), static e => e.call(e.handler, e.data));
    }
}
