/*
 * Plays a short scene over a result that is already known. OnEnter fills the panel for that result
 * behind the hammer, swaps the hammer for a cloud and hands the panel to Begin of GainView.
 * OnOpened then clears the cloud, plays the music and sends ArtifactStrenResult, on which
 * ArtifactStrenView redraws or closes.
 */
namespace HotFix.Kestrav;

/// <summary>
/// The blow on an artifact and what comes of it. It is opened with the artifact, the result (0 stronger, 1 as before, 2 broken) and what
/// the bonus has gained. The windows below hear of the result when the player sees it.
/// </summary>
[UIView("Artifact")]
public sealed class ArtifactStrenResultView(SceneObject sceneObject) : GainView(sceneObject)
{
    private const int Stronger = 0;
    private const int Broken = 2;

    /// <summary>How long the hammer is seen, and then the cloud that hides the result.</summary>
    private const float playTime = 0.83f;
    private const float baipingTime = 1;

    private const int UntilBlow = 500;
    private const int UntilMusic = 300;

    private ArtifactData artiData = new();
    private int resultType;

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        (artiData, resultType) = ((ArtifactData)parameters[0]!, (int)parameters[1]!);
        ShowIcon("hammerroot");
        // The gain is read for a success only; results 1 and 2 share the other panel.
        if (resultType == Stronger)
            InitSuccessRoot((double)parameters[2]!);
        else
            InitFailRoot();

        Show("hammerroot", isShown: true);
        // Isn't awaited, so the scene goes on. The sound falls at 0.5 s, while the hammer is still
        // seen until 0.83 s.
        PlayLater("fix.wav", UntilBlow).Forget();
        sceneObject.Sequence().CallAt(playTime, () =>
        {
            Show("hammerroot", isShown: false);
            Show("Effect_baiping", isShown: true);
        });
        // The panel is due after 0.83 + 1 = 1.83 s, when the cloud has had its full second.
        Begin(resultType == Stronger ? "successroot" : "failroot", playTime + baipingTime);
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // Only a broken result waits for a repair. The state is checked too, because the news
        // alone doesn't say that this artifact is whole again.
        if (resultType == Broken && artiData.item.IsBroken == 0 && arg is UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.ArtifactRepair or UINotifyEventArg.UINotifyEvent.ArtifactNotify })
            OnClickClose(sceneObject);
    }

    protected override void OnOpened()
    {
        Show("Effect_baiping", isShown: false);
        PlayLater(resultType == Stronger ? "success.wav" : "fail.wav", UntilMusic).Forget();
        // Sent here and not in OnEnter: ArtifactStrenView redraws on it at once and would give the
        // result away before the panel is seen.
        SendViewEvent(UINotifyEventArg.UINotifyEvent.ArtifactStrenResult);
    }

    /// <summary>Plays a sound that belongs to the moment, also when the player has left it already.</summary>
    private static async Task PlayLater(string sound, int milliseconds)
    {
        await GameEngine.Current.Scheduler.Delay(milliseconds);
        HotFixMode.Audio.PlayUISound(sound);
    }

    /// <summary>
    /// The gain comes from the caller, reckoned before the blow; by now the artifact may already
    /// carry its new level.
    /// </summary>
    private void InitSuccessRoot(double gain)
    {
        var root = Find("successroot")!;
        ShowBanner(root, "qianghua1");
        EXTool.ShowArtifactItem(root, artiData);
        EXTool.SetText(root, "name", artiData.name);
        EXTool.SetText(root, "levelval", FormattableString.Invariant($"{HotFixMode.Localization.Get("Artifact_Desc38")}<color=#FFC320>{artiData.strenLv}</color>"));
        Write(EXTool.GetReferceKey(root, "attr"), "value", artiData.description, "+" + EXTool.GetTypeExplainValueStr(artiData.config.property, (float)gain));
    }

    /// <summary>
    /// One panel serves both failures: the first list of keys is seen only when the artifact broke,
    /// the second only when it stayed as before.
    /// </summary>
    private void InitFailRoot()
    {
        var root = Find("failroot")!;
        bool isBroken = resultType == Broken;
        ShowBanner(root, isBroken ? "qianghua2" : "qianghua3");
        ShowIcon("failroot");
        EXTool.SetText(root, "name", artiData.name);
        EXTool.SetText(root, "levelval", FormattableString.Invariant($"{HotFixMode.Localization.Get("Artifact_Desc39")}{artiData.strenLv}"));
        foreach (string key in (string[])["tips", "closebtn", "repairbtn1", "repairbtn2", "crack", "smoke", "hurt"])
            EXTool.TrySetActive(EXTool.GetReferceKey(root, key), isBroken);
        foreach (string key in (string[])["confrimbtn", "calm"])
            EXTool.TrySetActive(EXTool.GetReferceKey(root, key), !isBroken);
        // The diamond button opens the repair window without the anima choice, and only if the
        // price can be paid, since OfferRepair checks that first. The anima button has no
        // replacement and sends the repair directly.
        ArtifactPrice.OfferRepair(EXTool.GetReferceKey(root, "repairbtn1"), artiData, 0, () => HotFixMode.UI.Open<ArtifactRepairPopupView>(artiData, false));
        ArtifactPrice.OfferRepair(EXTool.GetReferceKey(root, "repairbtn2"), artiData, 1);
    }

    private void ShowIcon(string root) => EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(Find(root), "icon"), artiData.icon).Forget();

    private static void ShowBanner(SceneObject root, string name) => EXTool.GetReferceKey<Image>(root, "bg1")!.Sprite = LocalizationSprite.LoadSprite(name);
}
