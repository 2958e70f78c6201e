namespace GameFramework.Kestrav;

public delegate void VoidDelegate(SceneObject go);

public delegate void VoidDelegateDrag(SceneObject go, PointerEventData eventData);

/// <summary>
/// Binds a widget's pointer events to code: <c>UIEventListener.Get(button, "button.wav").onClick = OnClickButton</c>.
/// A handled click sounds; a long press fires once and swallows the click that follows; a repeated press fires in every frame
/// while the pointer stays down. Drags are also given to the scroll views around, so a button in a list doesn't hold the list.
/// </summary>
public sealed class UIEventListener : Component, IUpdate, IPointerPress, IPointerClick, IPointerHover, IPointerDrag
{
    private const double LongPressDelay = 0.8;
    private const double RepeatDelay = 0.5;

    private ScrollView? nearestScroll;

    [TemplateSetting("sound")] public string? mAudioType;

    /// <summary>The scroll views that get this widget's drags; without any it is the nearest one around.</summary>
    [TemplateSetting("scrollViews")] public List<ScrollView?>? anotherScrollRect;

    public VoidDelegate? onClick;
    public VoidDelegate? onDown;
    public VoidDelegate? onEnter;
    public VoidDelegate? onExit;
    public VoidDelegate? onUp;
    public VoidDelegateDrag? onDragStart;
    public VoidDelegateDrag? onDrag;
    public VoidDelegateDrag? onDragEnd;
    public VoidDelegate? onLongPress;
    public VoidDelegate? onLongPressDown;
    public bool isDown;
    public bool isDownFinished;
    public bool isDrag;
    public bool isDragEnable = true;
    public float time;

    /// <summary>Plays the sound of a click by its name; set by whoever has the speakers.</summary>
    public static Action<string>? PlaySound { get; set; }

    /// <summary>The widget's listener, added when it has none. Each call replaces the name of the click sound; empty for none.</summary>
    public static UIEventListener Get(SceneObject go, string? clickAudio = null)
    {
        var listener = go.GetOrAddComponent<UIEventListener>();
        listener.mAudioType = clickAudio;
        return listener;
    }

    public void OnPointerDown(PointerEventData data)
    {
        onDown?.Invoke(Owner);
        time = Now;
        isDown = true;
        isDownFinished = false;
    }

    public void OnPointerUp(PointerEventData data)
    {
        onUp?.Invoke(Owner);
        isDown = false;
        time = Now;
    }

    public void OnPointerEnter(PointerEventData data)
    {
        onEnter?.Invoke(Owner);
        // A quick pointer runs ahead of the list that it drags, and the list brings the button back under it.
        isDrag &= data.IsDragging;
    }

    public void OnPointerExit(PointerEventData data)
    {
        onExit?.Invoke(Owner);
        isDown = false;
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (isDrag)
            return;
        if (isDownFinished)
        {
            isDownFinished = false;
            return;
        }
        Click();
    }

    /// <summary>Does what a click does, for a key that stands for the button.</summary>
    public void Click()
    {
        if (onClick is null)
            return;
        onClick(Owner);
        if (!string.IsNullOrEmpty(mAudioType))
            PlaySound?.Invoke(mAudioType);
    }

    public void OnBeginDrag(PointerEventData data)
    {
        // Looked for with each drag, because a copied widget may move to another list.
        nearestScroll = anotherScrollRect is { Count: > 0 } ? null : Owner.GetComponentInParent<ScrollView>();
        Forward(static (scroll, drag) => scroll.OnBeginDrag(drag), data);
        onDragStart?.Invoke(Owner, data);
        isDrag = true;
    }

    public void OnDrag(PointerEventData data)
    {
        if (!isDragEnable)
            return;
        Forward(static (scroll, drag) => scroll.OnDrag(drag), data);
        onDrag?.Invoke(Owner, data);
        isDrag = true;
    }

    public void OnEndDrag(PointerEventData data)
    {
        Forward(static (scroll, drag) => scroll.OnEndDrag(drag), data);
        onDragEnd?.Invoke(Owner, data);
        isDrag = false;
    }

    public void OnUpdate()
    {
        // Whoever scrolls a list by one of its buttons holds it, but doesn't mean it.
        if (!isDown || (isDrag && isDragEnable && IsInScrollView))
            return;
        float held = Now - time;
        if (onLongPress is not null && held > LongPressDelay)
        {
            onLongPress(Owner);
            isDown = false;
            isDownFinished = true;
        }
        if (onLongPressDown is not null && isDown && held > RepeatDelay)
            onLongPressDown(Owner);
    }

    // A widget that is hidden while it is held never hears of the release.
    protected override void OnDisabled() => isDown = isDrag = false;

    private float Now => (float)Owner.Scene.Engine.Clock.RealTime;

    private bool IsInScrollView => nearestScroll is not null || anotherScrollRect is { Count: > 0 };

    private void Forward(Action<ScrollView, PointerEventData> send, PointerEventData data)
    {
        if (nearestScroll.Exists())
            send(nearestScroll, data);
        if (anotherScrollRect is null)
            return;
        foreach (var scroll in anotherScrollRect)
            if (scroll.Exists())
                send(scroll, data);
    }
}
