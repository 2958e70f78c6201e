namespace HotFix.Kestrav;

/// <summary>The strip along the lower edge of the castles' screens that says what can be found there. A touch explains it.</summary>
internal static class CastleRewards
{
    private static readonly int[] Items = [(int)CoinEnum.ArtifactStrenStone, (int)CoinEnum.AwakeningStone, ArtifactConfig.SomeArtifact];

    /// <param name="icons">Its children have the items' numbers in their order as names.</param>
    public static void Bind(SceneObject? icons)
    {
        for (int i = 0; i < Items.Length; i++)
        {
            int item = Items[i];
            if (icons?.Find(FormattableString.Invariant($"{i}")) is { } icon)
                UIEventListener.Get(icon, "button.wav").onClick = _ => EXTool.PushItemExplainView(item, isCurrencyShowView: false);
        }
    }
}
