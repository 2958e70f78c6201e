using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>A panel that slides up from below and back down. One that a guide opens stands there at once, so that the finger finds it.</summary>
public abstract class SlidingPanel : SubUIView
{
    private const float UpSeconds = 0.45f;
    private const float DownSeconds = 0.3f;

    private Tween? leaving;

    private Vector2 Below => new(0, -sceneObject.Transform.Height);

    /// <summary>Shows a panel that is hidden or on its way down, and closes one that stands.</summary>
    public override void OnRepeat()
    {
        if (leaving is not null)
            OnExit();
        base.OnRepeat();
    }

    public override void OnExit()
    {
        leaving?.Stop();
        leaving = null;
        if (sceneObject.Exists())
            sceneObject.Transform.AnchoredPosition = Vector2.Zero;
        base.OnExit();
    }

    public override void MoveEffectUp()
    {
        if (guideModel is { isGuide: true })
        {
            guideModel.isGuide = false;
            return;
        }
        if (GuideManager.CheckGuidePlaying())
            return;
        sceneObject.Transform.AnchoredPosition = Below;
        sceneObject.Transform.MoveAnchored(Vector2.Zero, UpSeconds);
    }

    public override void MoveEffectClose()
    {
        if (sceneObject.ActiveSelf && leaving is null)
            leaving = sceneObject.Transform.MoveAnchored(Below, DownSeconds).OnFinished(OnExit);
    }
}
