namespace GameFramework.Kestrav;

/// <summary>
/// Shows sprites one after the other on the object's image, in game time, or on its sprite in the world, in the battle's time.
/// </summary>
[TemplateElement("Sequence")]
public sealed class SequenceImage : Component, IUpdate
{
    private SpriteRenderer? spriteRender;
    private Image? uiImage;
    private float time;
    private int index;

    [TemplateSetting("sprites")] public List<Sprite> sprite { get; set; } = [];

    [TemplateSetting("loop")] public bool isLoop { get; set; }

    /// <summary>Sprites a second.</summary>
    [TemplateSetting("rate")] public int frameUnit { get; set; } = 12;

    /// <summary>Destroys the object after the last sprite, unless the sequence loops.</summary>
    public bool autoDestroy { get; set; }

    public void OnUpdate()
    {
        if (sprite.Count == 0)
            return;
        time += spriteRender is not null ? GlobalVariable.battleDeltaTime : Engine.Clock.DeltaTime;
        float frameTime = 1f / Math.Max(1, frameUnit);
        if (time < frameTime)
            return;
        // A frame that came late doesn't hurry the next ones.
        time = 0;
        if (index + 1 < sprite.Count)
            Show(index + 1);
        else if (isLoop)
            Show(0);
        else if (autoDestroy)
            Owner.DestroyNow();
    }

    protected override void OnCreated()
    {
        spriteRender = GetComponent<SpriteRenderer>();
        uiImage = GetComponent<Image>();
        if (sprite.Count > 0)
            Show(0);
    }

    private void Show(int next)
    {
        index = next;
        if (spriteRender is not null)
            spriteRender.Sprite = sprite[next];
        if (uiImage is null)
            return;
        uiImage.Sprite = sprite[next];
        uiImage.SetNativeSize();
    }
}
