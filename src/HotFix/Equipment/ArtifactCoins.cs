namespace HotFix.Kestrav;

/// <summary>The shared piece "ArtifactCoins": how many strengthening stones and how much artifact anima the player has.</summary>
public static class ArtifactCoins
{
    public static void Show(SceneObject? bar)
    {
        var player = HotFixMode.GameModel.GetModel<PlayerModel>();
        EXTool.SetText(EXTool.GetReferceKey(bar, "StrenStone"), "num", EXTool.GetBigLongNumber(player.GetCoinNumber(CoinEnum.ArtifactStrenStone)));
        EXTool.SetText(EXTool.GetReferceKey(bar, "Anima"), "num", EXTool.GetBigLongNumber(player.GetCoinNumber(CoinEnum.ArtifactAnima)));
    }
}
