namespace GameFramework.Kestrav;

/// <summary>Ends its object after some time, some frames, or whichever comes first.</summary>
[TemplateElement("AutoDestroy")]
public sealed class AutoDestroy : Component, IUpdate
{
    public delegate void OnFinished();

    /// <summary>Destroys the object, or only hides it.</summary>
    [TemplateSetting("destroy")] public bool isDestroy = true;

    /// <summary>Seconds until the end; 0 for no such limit.</summary>
    [TemplateSetting("delay")] public float delayTime;

    /// <summary>Frames until the end; 0 for no such limit.</summary>
    [TemplateSetting("frames")] public int delayFrame;

    /// <summary>The clock that the seconds are counted on.</summary>
    [TemplateSetting("pace")] public Pace pace;

    public float time;
    public int currentFrame;
    public OnFinished? onFinished;

    public void OnUpdate()
    {
        time += Engine.Clock.GetDeltaTime(pace);
        currentFrame++;
        bool isTimeOver = delayTime != 0 && time >= delayTime;
        bool isFrameOver = delayFrame != 0 && currentFrame > delayFrame;
        if (!isTimeOver && !isFrameOver)
            return;
        onFinished?.Invoke();
        if (isDestroy)
            Owner.Destroy();
        else
            Owner.SetActive(false);
    }
}
