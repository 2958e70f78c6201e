/*
 * Shows a buff as an animated object attached to its owner's body and tells when its time is over.
 * BuffCollect starts OnInit without waiting for it, so OnUpdate and OnDestroy can run while the
 * template is still loading. The time counts from the creation of the sign, not from the end of
 * the loading.
 */
namespace HotFix.Kestrav.Battle;

/// <summary>The sign by which one sees a buff on its owner.</summary>
public sealed class BuffShow(Character owner, BuffConfig config, float during)
{
    private const string buffShowPath = "Assets/Game/Bundle/Template/Buff";
    private const string Clip = "animation";
    private const int Layer = 100;

    private SceneObject? showObject;
    private bool isEnded;
    private float tick;

    public int buffId => config.ID;

    public async Task OnInit()
    {
        var template = await HotFixMode.Resource.LoadAsset<SceneObject>(buffShowPath, config.art_id + TemplateFormat.Extension);
        // The buff may have ended or the body gone during the loading; a clone made then would
        // have nobody left to destroy it.
        if (template is null || isEnded || !owner.body.Exists())
            return;
        showObject = template.Clone(owner.body);
        showObject.Transform.ResetLocal();
        showObject.SetLayerRecursively(RenderLayers.Battle);
        if (showObject.GetComponent<SkeletonAnimation>() is not { } animation)
            return;
        animation.Pace = Pace.Battle;
        animation.SortingOrder = Layer;
        animation.Player?.SetAnimation(0, Clip, config.loop == 1);
    }

    /// <summary>Lets the sign stay longer, counted from when it appeared.</summary>
    public void SetDuring(float seconds) => during = MathF.Max(during, seconds);

    /// <summary>True when the time is over.</summary>
    public bool OnUpdate()
    {
        tick += GlobalVariable.battleDeltaTime;
        return tick >= during;
    }

    public void OnDestroy()
    {
        // Tells an OnInit that is still loading to make no object.
        isEnded = true;
        if (showObject.Exists())
            showObject.Destroy();
    }
}
