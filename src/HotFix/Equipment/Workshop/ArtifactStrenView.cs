/*
 * Compares an artifact with itself one level higher and leads on to the question before the blow.
 * ShowArtifact reckons the gain and the costs, ShowPrices draws the costs against the player's
 * money, and OnClickStren passes the gain on. The artifact is redrawn only when
 * ArtifactStrenResultView has shown its result, or on other artifact news while that window is
 * absent.
 */
namespace HotFix.Kestrav;

/// <summary>Strengthens an artifact. It shows the artifact now and a level higher, the chance and the price, and is opened with the artifact.</summary>
[UIView("Artifact")]
public sealed class ArtifactStrenView : UIView
{
    /// <summary>
    /// The order counts: the same index picks the entry in strenCost, the cost asked of
    /// ArtifactStrenCost, and coin1 or coin2 on the screen.
    /// </summary>
    private static readonly int[] coinID = [(int)CoinEnum.Magina, (int)CoinEnum.ArtifactStrenStone];

    private readonly ArtifactModel artifactModel = HotFixMode.GameModel.GetModel<ArtifactModel>();
    private readonly PlayerModel playerModel = HotFixMode.GameModel.GetModel<PlayerModel>();
    private readonly double[] strenCost = new double[coinID.Length];
    private readonly SceneObject top;
    private readonly SceneObject bottom;

    private ArtifactData artiData = new();
    private double addValue;

    public ArtifactStrenView(SceneObject sceneObject) : base(sceneObject)
    {
        (top, bottom) = (Find("top")!, Find("bottom")!);
        OnClick(EXTool.GetReferceKey(bottom, "strenbtn"), OnClickStren);
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        artiData = (ArtifactData)parameters[0]!;
        EXTool.SetText(Find("Win"), "title", artiData.name);
        // A change of money needs only the prices drawn again; the costs in strenCost stay valid.
        OnMoney(ShowPrices);
        ArtifactCoins.Show(this, Find("coins"));
        ShowArtifact();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        switch ((arg as UINotifyEventArg)?.notifyEvnet)
        {
            // Until the blow has been shown, everything here stays as it was. After a broken line there may be nothing to show.
            case UINotifyEventArg.UINotifyEvent.ArtifactStrenResult:
            // The condition belongs to ArtifactNotify alone. ArtifactStrenResult passes even
            // though the result window that sends it is still open.
            case UINotifyEventArg.UINotifyEvent.ArtifactNotify when HotFixMode.UI.GetUIView<ArtifactStrenResultView>() is null:
                if (artiData.item.IsBroken == 1 || artiData.isStrongest)
                    OnClickClose(sceneObject);
                else
                    ShowArtifact();
                break;
        }
    }

    private void ShowArtifact()
    {
        int level = artiData.strenLv + 1;
        EXTool.ShowArtifactItem(EXTool.GetReferceKey(top, "Cell"), artiData, 1);
        EXTool.ShowArtifactItem(EXTool.GetReferceKey(bottom, "Cell"), artiData.At(level), 1);
        // A level worth 120 after one worth 100 gives 20. It is kept from before the blow, because
        // afterwards strenLv may have moved and the difference would be that of another step.
        addValue = artifactModel.GetFinalValue(artiData, level) - artifactModel.GetFinalValue(artiData, artiData.strenLv);

        EXTool.SetText(EXTool.GetReferceKey(bottom, "strenbtn"), "num", artiData.strenRate);
        for (int i = 0; i < coinID.Length; i++)
            strenCost[i] = artifactModel.ArtifactStrenCost(artiData, i);
        ShowPrices();
    }

    private void ShowPrices()
    {
        bool isEnough = true;
        for (int i = 0; i < coinID.Length; i++)
        {
            var coin = EXTool.GetReferceKey(bottom, i == 0 ? "coin1" : "coin2");
            EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(coin, "icon"), coinID[i]);
            // The &= doesn't stop at the first coin that is short, so both prices are written.
            isEnough &= EXTool.ShowPrice(EXTool.GetReferceKey<Text>(coin, "num"), playerModel.GetCoinNumber(coinID[i]), strenCost[i]);
        }
        ButtonFace.Show(EXTool.GetReferceKey(bottom, "strenbtn"), "yellow", isEnough);
    }

    private void OnClickStren()
    {
        // Stops at the first coin that is short, after its window has opened; the question comes
        // only when both costs can be paid.
        for (int i = 0; i < coinID.Length; i++)
            if (EXTool.OpenGetWayView(coinID[i], strenCost[i]))
                return;
        HotFixMode.UI.Open<ArtifactStrenPopupView>(artiData, addValue);
    }
}
