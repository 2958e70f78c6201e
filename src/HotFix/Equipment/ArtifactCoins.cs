namespace HotFix.Kestrav;

/// <summary>The shared piece "ArtifactCoins": how many strengthening stones and how much artifact anima the player has.</summary>
public static class ArtifactCoins
{
    /// <param name="owner">The screen on which the piece lies, and which keeps the amounts right.</param>
    public static void Show(UIPart owner, SceneObject? bar)
    {
        owner.ShowAmount(EXTool.GetReferceKey<Text>(EXTool.GetReferceKey(bar, "StrenStone"), "num"), CoinEnum.ArtifactStrenStone);
        owner.ShowAmount(EXTool.GetReferceKey<Text>(EXTool.GetReferceKey(bar, "Anima"), "num"), CoinEnum.ArtifactAnima);
    }
}
