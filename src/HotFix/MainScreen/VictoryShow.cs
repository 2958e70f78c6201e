namespace HotFix.Kestrav;

/// <summary>
/// What is seen on the black between two stages that were won: whoever fights in front takes one tile more. After a boss his crown
/// falls on him instead.
/// </summary>
internal sealed class VictoryShow(SceneObject pass, SceneObject passBoss)
{
    /// <summary>When the hop begins, after the words have come.</summary>
    private const float HopStart = 0.5f;

    private const float CrownLands = 0.56f;

    private readonly StageWay way = new(EXTool.GetReferceKey(pass, "way")!);

    /// <param name="stage">The stage that was won.</param>
    /// <param name="skip">How many more count as won.</param>
    /// <param name="devil">The figure of who fights in front.</param>
    public async Task Play(int stage, int skip, TimeSpan duration, string devil)
    {
        bool isBoss = HotFixMode.GameModel.GetModel<BattleModel>().IsBossStage(stage);
        var banner = isBoss ? passBoss : pass;
        // Hidden first, so that a victory right after another plays it anew.
        pass.SetActive(false);
        passBoss.SetActive(false);
        if (banner.GetChild(0).GetComponent<Text>() is { } time)
            time.Value = EXTool.Format("MainView_Pass", $"{duration.Minutes:00}", $"{duration.Seconds:00}");
        if (EXTool.GetReferceKey<Image>(banner, "passIcon") is { } icon && LocalizationSprite.LoadSprite("tongguan") is { } words)
            icon.Sprite = words;
        EXTool.TrySetActive(EXTool.GetReferceKey(banner, "skipText"), skip != 0);
        EXTool.SetText(banner, "skipText", FormattableString.Invariant($"stage+{skip}"));
        if (isBoss)
            EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(banner, "devil"), devil);
        banner.SetActive(true);
        if (isBoss)
            _ = banner.Sequence().CallAt(CrownLands, static () => HotFixMode.Audio.PlayUISound("win.wav"));
        else
            Walk(stage, skip, devil);
        float length = banner.GetComponent<ClipAnimation>()?.FirstLength ?? 0;
        await GameEngine.Current.Scheduler.Delay((int)(length * 1000));
        EXTool.TrySetActive(banner, false);
    }

    private void Walk(int stage, int skip, string devil)
    {
        int tile = StageWay.TileOf(stage);
        way.Show(devil, tile - 1);
        way.Hop(tile - 1, Math.Min(tile + skip, StageWay.Tiles - 1)).After(HopStart);
    }
}
