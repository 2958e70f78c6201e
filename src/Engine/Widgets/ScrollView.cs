using System.Numerics;

namespace Engine;

/// <summary>
/// Scrolls its content inside a clipped window by dragging and by the wheel, with inertia and elastic ends. Whatever moves the
/// content, also a tween or a plain position, raises <see cref="ValueChanged"/> in the same frame, before it is drawn.
/// It goes on while game time stands still. It can be touched everywhere, also where its content leaves gaps.
/// </summary>
[TemplateElement("ScrollView")]
public sealed class ScrollView : Component, ILateUpdate, IPointerDrag, IPointerScroll
{
    private const float WheelStep = 160;
    private const float WheelPull = 18;
    private const float SpringPull = 16;
    private const float RestSpeed = 4;
    private const float Tolerance = 0.01f;

    [TemplateSetting("content")] private SceneObject? content;
    private Vector2 velocity;
    private Vector2 wheelRest;
    private Vector2 dragStart;
    private Vector2 contentStart;
    private Vector2 lastPosition;
    private Vector2 lastSizes;
    private bool isDragging;

    /// <summary>Raised when the content or its size moved, with the normalized position.</summary>
    public event Action<Vector2>? ValueChanged;

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    /// <summary>Whether the content may be pulled beyond its ends and springs back.</summary>
    public bool Elastic { get; set; } = true;

    /// <summary>The share of the speed that is left one second after letting go; 0 for no inertia.</summary>
    public float Inertia { get; set; } = 0.1f;

    /// <summary>What is scrolled: unless set, the object "Content" in the window "Viewport" or right below this one.</summary>
    [RuntimeState]
    public SceneObject Content
    {
        get => content ??= Owner.Find("Viewport/Content") ?? Owner.Find("Content")
            ?? throw new InvalidOperationException($"The scroll view \"{Owner.Name}\" has no content");
        set => content = value;
    }

    /// <summary>The window onto the content.</summary>
    public Transform Viewport => Content.Parent!.Transform;

    /// <summary>The content's anchored position. Setting it stops the inertia.</summary>
    [RuntimeState]
    public Vector2 ContentPosition
    {
        get => Content.Transform.AnchoredPosition;
        set
        {
            Halt();
            Content.Transform.AnchoredPosition = value;
        }
    }

    /// <summary>From (0, 0) at the left and the bottom to (1, 1) at the right and the top; 0 and 1 where all fits.</summary>
    [RuntimeState]
    public Vector2 NormalizedPosition
    {
        get
        {
            var (min, max) = GetContentEdges();
            var view = Viewport.Rect;
            var hidden = max - min - view.Size;
            return new Vector2(
                hidden.X <= 0 ? 0 : (view.X - min.X) / hidden.X,
                hidden.Y <= 0 ? 1 : (view.Y - min.Y) / hidden.Y);
        }
        set
        {
            var (min, max) = GetContentEdges();
            var view = Viewport.Rect;
            var hidden = Vector2.Max(max - min - view.Size, Vector2.Zero);
            ContentPosition += Only(view.Min - hidden * value - min) + GetOverrunWhereAllFits(hidden);
        }
    }

    public void OnBeginDrag(PointerEventData data)
    {
        if (!IsRunning)
            return;
        Halt();
        isDragging = true;
        dragStart = ToViewport(data.Position);
        contentStart = Content.Transform.AnchoredPosition;
    }

    public void OnDrag(PointerEventData data)
    {
        if (!isDragging)
            return;
        Content.Transform.AnchoredPosition = contentStart + Only(ToViewport(data.Position) - dragStart);
        var overrun = GetOverrun();
        Content.Transform.AnchoredPosition -= Elastic ? overrun - Soften(overrun) : overrun;
    }

    public void OnEndDrag(PointerEventData data) => isDragging = false;

    public void OnScroll(PointerEventData data)
    {
        velocity = Vector2.Zero;
        wheelRest += Vertical ? new Vector2(0, -data.Scroll * WheelStep) : new Vector2(data.Scroll * WheelStep, 0);
    }

    public void OnLateUpdate()
    {
        float seconds = Engine.Clock.UnscaledDeltaTime;
        var transform = Content.Transform;
        if (isDragging)
            Follow(transform.AnchoredPosition, seconds);
        else
            Drift(transform, seconds);
        var sizes = transform.Rect.Size - Viewport.Rect.Size;
        if (transform.AnchoredPosition == lastPosition && sizes == lastSizes)
            return;
        lastPosition = transform.AnchoredPosition;
        lastSizes = sizes;
        ValueChanged?.Invoke(NormalizedPosition);
    }

    /// <summary>Removes whoever listens to <see cref="ValueChanged"/>.</summary>
    public void ClearListeners() => ValueChanged = null;

    protected override void OnCreated()
    {
        Viewport.Owner.GetOrAddComponent<ClipArea>();
        Viewport.Owner.GetOrAddComponent<TouchArea>();
        lastPosition = Content.Transform.AnchoredPosition;
    }

    protected override void OnDisabled()
    {
        Halt();
        isDragging = false;
    }

    private void Halt() => velocity = wheelRest = Vector2.Zero;

    // The speed at the end of a drag is that of its last moments.
    private void Follow(Vector2 position, float seconds)
    {
        if (seconds <= 0)
            return;
        velocity = Vector2.Lerp(velocity, (position - lastPosition) / seconds, Math.Min(1, seconds * 12));
    }

    private void Drift(Transform transform, float seconds)
    {
        // Touching a list that still glides stops it.
        if (velocity != Vector2.Zero && Engine.Pointer.WasPressed && Viewport.Rect.Contains(ToViewport(Engine.Pointer.Position)))
            Halt();
        if (wheelRest != Vector2.Zero)
            TurnWheel(transform, seconds);
        var overrun = GetOverrun();
        if (velocity == Vector2.Zero && overrun.LengthSquared() < Tolerance * Tolerance)
            return;
        transform.AnchoredPosition += new Vector2(
            Advance(ref velocity.X, overrun.X, seconds),
            Advance(ref velocity.Y, overrun.Y, seconds));
        if (Elastic)
            return;
        overrun = GetOverrun();
        transform.AnchoredPosition -= overrun;
        if (overrun != Vector2.Zero)
            velocity = Vector2.Zero;
    }

    private void TurnWheel(Transform transform, float seconds)
    {
        var step = wheelRest * (1 - MathF.Exp(-WheelPull * seconds));
        if (wheelRest.LengthSquared() < 1)
            step = wheelRest;
        wheelRest -= step;
        transform.AnchoredPosition += step;
        var overrun = GetOverrun();
        if (overrun == Vector2.Zero)
            return;
        transform.AnchoredPosition -= overrun;
        wheelRest = Vector2.Zero;
    }

    /// <summary>The way along one axis in this frame: gliding inside, and beyond an end drawn back by a spring that doesn't swing.</summary>
    private float Advance(ref float speed, float overrun, float seconds)
    {
        if (overrun == 0)
        {
            float way = speed * seconds;
            speed *= MathF.Pow(Inertia, seconds);
            if (MathF.Abs(speed) < RestSpeed)
                speed = 0;
            return way;
        }
        float drive = speed + SpringPull * overrun;
        float fading = MathF.Exp(-SpringPull * seconds);
        float rest = (overrun + drive * seconds) * fading;
        speed = (speed - SpringPull * drive * seconds) * fading;
        if (MathF.Abs(rest) > 0.5f || MathF.Abs(speed) > RestSpeed)
            return rest - overrun;
        speed = 0;
        return -overrun;
    }

    /// <summary>How far the content stands beyond the place where it would have to stop.</summary>
    private Vector2 GetOverrun()
    {
        var (min, max) = GetContentEdges();
        var view = Viewport.Rect;
        var hidden = max - min - view.Size;
        // The upper left corner counts where all fits.
        float x = min.X > view.X || hidden.X <= 0 ? min.X - view.X : Math.Min(0, max.X - view.Right);
        float y = max.Y < view.Top || hidden.Y <= 0 ? max.Y - view.Top : Math.Max(0, min.Y - view.Y);
        return Only(new Vector2(x, y));
    }

    private Vector2 GetOverrunWhereAllFits(Vector2 hidden) =>
        -GetOverrun() * new Vector2(hidden.X <= 0 ? 1 : 0, hidden.Y <= 0 ? 1 : 0);

    private (Vector2 Min, Vector2 Max) GetContentEdges()
    {
        var transform = Content.Transform;
        var place = new Vector2(transform.LocalPosition.X, transform.LocalPosition.Y);
        var scale = new Vector2(transform.LocalScale.X, transform.LocalScale.Y);
        return (place + transform.Rect.Min * scale, place + transform.Rect.Max * scale);
    }

    // The farther it is pulled the less it follows, up to half the window.
    private Vector2 Soften(Vector2 overrun)
    {
        var size = Viewport.Rect.Size;
        return new Vector2(Soften(overrun.X, size.X), Soften(overrun.Y, size.Y));

        static float Soften(float way, float size) =>
            way == 0 || size <= 0 ? 0 : MathF.Sign(way) * (1 - 1 / (MathF.Abs(way) * 0.55f / size + 1)) * size;
    }

    private Vector2 Only(Vector2 way) => new(Horizontal ? way.X : 0, Vertical ? way.Y : 0);

    private Vector2 ToViewport(Vector2 screenPoint) =>
        Engine.DrawList.GetCamera(Owner) is { } camera ? DrawList.ToLocal(Viewport, camera, screenPoint) : screenPoint;
}
