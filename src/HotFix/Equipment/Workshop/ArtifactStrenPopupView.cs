namespace HotFix.Kestrav;

/// <summary>Tells the chances of a blow on an artifact and asks for the last time. It is opened with the artifact and what its bonus would gain.</summary>
[UIView("Artifact")]
public sealed class ArtifactStrenPopupView : UIView
{
    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();

    private ArtifactData artiData = new();
    private double addVlalue;
    private int level;

    public ArtifactStrenPopupView(SceneObject sceneObject) : base(sceneObject) => OnClick("confrimbtn", () => artifactModel.SendArtifactStren(new Msg_EquipStrengthReq { guid = artiData.Guid }));

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        (artiData, addVlalue) = ((ArtifactData)parameters[0]!, (double)parameters[1]!);
        level = artiData.strenLv;
        var step = artifactModel.artifactIntensifyDic.GetValueOrDefault(level);
        var texts = HotFixMode.Localization;
        SetText("desc1", $"{texts.Get("Artifact_Desc31")}<color=#40D896>{Percent(step?.success_rate)}</color>");
        SetText("desc2", $"{texts.Get("Artifact_Desc32")}<color=#C85353>{Percent(step?.broken_rate)}</color>");
        SetText("desc3", texts.Get("Artifact_Desc33") + EXTool.GetBigLongNumber(artifactModel.ArtifactRepairCost(artiData, 1)));
        // The sign of the currency stands right behind the number.
        if (Find("desc3") is { } price)
            price.Transform.SetSize(MathF.Min(EXTool.GetTextLen(price) + 2, price.Transform.Width), price.Transform.Height);
    }

    /// <summary>A refusal tells nothing here: the question stays. It goes when a broken line has swallowed the answer.</summary>
    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch (arg)
        {
            case not null when ViewNews.ArtifactStren.TryRead(arg, out int result):
                OnClickClose(sceneObject);
                HotFixMode.UI.Open<ArtifactStrenResultView>(artiData, result, addVlalue);
                break;
            case UINotifyEventArg { notifyEvnet: UINotifyEventArg.UINotifyEvent.ArtifactNotify } when artiData.strenLv != level || artiData.item.IsBroken == 1:
                OnClickClose(sceneObject);
                break;
        }
    }

    /// <summary>Once the blow is on its way, there is no way back: its result belongs to the player.</summary>
    protected override void OnClickClose(SceneObject go)
    {
        if (!artifactModel.IsWorking)
            base.OnClickClose(go);
    }

    private static string Percent(int? rate) => EXTool.GetFloatValue((rate ?? 0) / 100f, 1) + "%";
}
