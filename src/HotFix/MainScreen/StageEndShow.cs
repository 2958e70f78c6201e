namespace HotFix.Kestrav;

/// <summary>
/// What is seen on the black between two stages: after a victory whoever fights in front takes one tile more, after a boss his crown
/// falls on him instead, and after a defeat it was only a rehearsal.
/// </summary>
internal sealed class StageEndShow(SceneObject pass, SceneObject passBoss, SceneObject rehearsal)
{
    /// <summary>When the hop begins, after the words have come.</summary>
    private const float HopStart = 0.5f;

    private const float CrownLands = 0.56f;

    /// <summary>A defeat is looked at for a moment before the light goes.</summary>
    private const int DefeatTime = 800;

    private const float MopComes = 0.35f;

    private readonly StageWay way = new(EXTool.GetReferceKey(pass, "way")!);

    /// <param name="stage">The stage that was won.</param>
    /// <param name="skip">How many more count as won.</param>
    /// <param name="devil">The figure of who fights in front.</param>
    public async Task ShowVictory(int stage, int skip, TimeSpan duration, string devil)
    {
        bool isBoss = HotFixMode.GameModel.GetModel<BattleModel>().IsBossStage(stage);
        var banner = isBoss ? passBoss : pass;
        // Hidden first, so that a victory right after another plays it anew.
        Hide();
        if (banner.GetChild(0).GetComponent<Text>() is { } time)
            time.Value = EXTool.Format("MainView_Pass", $"{duration.Minutes:00}", $"{duration.Seconds:00}");
        if (EXTool.GetReferceKey<Image>(banner, "passIcon") is { } icon && LocalizationSprite.LoadSprite("tongguan") is { } words)
            icon.Sprite = words;
        EXTool.TrySetActive(EXTool.GetReferceKey(banner, "skipText"), skip != 0);
        EXTool.SetText(banner, "skipText", EXTool.Format("MainView_PassMore", skip));
        if (isBoss)
            EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(banner, "devil"), devil);
        banner.SetActive(true);
        if (isBoss)
            _ = banner.Sequence().CallAt(CrownLands, static () => HotFixMode.Audio.PlayUISound("win.wav"));
        else
            Walk(stage, skip, devil);
        await End(banner);
    }

    public async Task ShowDefeat(string devil)
    {
        await GameEngine.Current.Scheduler.Delay(DefeatTime);
        if (!rehearsal.Exists())
            return;
        Hide();
        EXTool.LoadSkeletonIcon(EXTool.GetReferceKey(rehearsal, "devil"), devil);
        rehearsal.SetActive(true);
        _ = rehearsal.Sequence().CallAt(MopComes, static () => HotFixMode.Audio.PlayUISound("fail.wav"));
        await End(rehearsal);
    }

    private static async Task End(SceneObject show)
    {
        HotFixMode.UI.Sky.Take(SkyBanner.Show);
        float length = show.GetComponent<ClipAnimation>()?.FirstLength ?? 0;
        await GameEngine.Current.Scheduler.Delay((int)(length * 1000));
        EXTool.TrySetActive(show, false);
        HotFixMode.UI.Sky.Leave(SkyBanner.Show);
    }

    private void Hide()
    {
        foreach (var show in (SceneObject[])[pass, passBoss, rehearsal])
            show.SetActive(false);
    }

    private void Walk(int stage, int skip, string devil)
    {
        int tile = StageWay.TileOf(stage);
        way.Show(devil, tile - 1);
        way.Hop(tile - 1, Math.Min(tile + skip, StageWay.Tiles - 1)).After(HopStart);
    }
}
