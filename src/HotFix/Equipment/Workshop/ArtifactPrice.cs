namespace HotFix.Kestrav;

/// <summary>The shared piece "ArtifactPrice": a button that says what work on an artifact costs.</summary>
public static class ArtifactPrice
{
    private static readonly int[] RepairCurrencies = [(int)CoinEnum.Diamond, (int)CoinEnum.ArtifactAnima];

    public static void Show(SceneObject? button, int currency, double price)
    {
        EXTool.SetObjectIconTexture(EXTool.GetReferceKey<Image>(button, "currercy"), currency);
        EXTool.SetText(button, "currercynum", EXTool.GetBigLongNumber(price));
    }

    /// <summary>Lets a broken artifact be repaired with a button. Who can't pay sees where to find more.</summary>
    /// <param name="type">0 for diamonds, 1 for artifact anima.</param>
    /// <param name="instead">What the click does in place of the repair.</param>
    public static void OfferRepair(SceneObject? button, ArtifactData artifact, int type, Action? instead = null)
    {
        var model = HotFixMode.GameModel.GetModel<ArtifactModel>();
        double price = model.ArtifactRepairCost(artifact, type);
        Show(button, RepairCurrencies[type], price);
        if (button is null)
            return;
        instead ??= () => model.SendArtifacRepair(new Msg_EquipRecoverReq { guid = artifact.Guid, type = (uint)type + 1 });
        UIEventListener.Get(button, "button.wav").onClick = _ =>
        {
            if (!EXTool.OpenGetWayView(RepairCurrencies[type], price))
                instead();
        };
    }
}
