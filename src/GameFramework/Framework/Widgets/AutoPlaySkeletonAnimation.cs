namespace GameFramework.Kestrav;

/// <summary>Plays a clip of the object's figure as soon as both are there, and can end the object with the clip.</summary>
[TemplateElement("AutoPlay")]
public sealed class AutoPlaySkeletonAnimation : Component, IUpdate
{
    [TemplateSetting("clip")] public string clipName = "animation";
    [TemplateSetting("loop")] public bool loop;
    [TemplateSetting("destroy")] public bool autoDestroy = true;

    private SkeletonPlayer? playing;

    // The figure may be loaded after the object.
    public void OnUpdate()
    {
        if (GetComponent<ISkeletonHolder>()?.Player is not { } player || player == playing)
            return;
        playing = player;
        player.SetAnimation(0, clipName, loop);
        if (autoDestroy)
            player.Completed += _ => Owner.Destroy();
    }
}
