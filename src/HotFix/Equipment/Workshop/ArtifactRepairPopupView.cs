/*
 * Shows an artifact with a repair button for each currency; ArtifactPrice sets their prices and
 * clicks. A click leaves the window open until news arrives and the artifact is found whole.
 */
namespace HotFix.Kestrav;

/// <summary>Offers to repair an artifact. It is opened with the artifact, and whether it can be paid with artifact anima too.</summary>
[UIView("Artifact")]
public sealed class ArtifactRepairPopupView(SceneObject sceneObject) : UIView(sceneObject)
{
    private ArtifactData artifactData = new();

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        artifactData = (ArtifactData)parameters[0]!;
        bool showArtifactAnima = parameters[1] is true;
        EXTool.SetObjectIconTexture(Find<Image>("icon"), artifactData.icon).Forget();
        ArtifactPrice.OfferRepair(Find("0"), artifactData, 0);
        ArtifactPrice.OfferRepair(Find("1"), artifactData, 1);
        Show("1", showArtifactAnima);
        // With the anima button hidden, the diamond button moves to X 0.
        if (!showArtifactAnima && Find("0")?.Transform is { } only)
            only.AnchoredPosition = only.AnchoredPosition with { X = 0 };
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // Either news can come while this artifact is still broken, so its own state decides.
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.ArtifactRepair or UINotifyEventArg.UINotifyEvent.ArtifactNotify } && artifactData.item.IsBroken == 0)
            OnClickClose(sceneObject);
    }
}
