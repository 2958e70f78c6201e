namespace HotFix.Kestrav;

/// <summary>Portrait, frame and experience, as every screen shows them.</summary>
public static class PlayerWidgets
{
    private const uint UsualHead = 10001;

    /// <summary>0 stands for the head that everybody begins with.</summary>
    public static uint GetHead(uint id) => id == 0 ? UsualHead : id;

    public static void ShowHead(Image? image, uint id) => EXTool.SetRoleHeadTexture(image, (int)GetHead(id));

    public static void ShowFrame(Image? image, PlayerModel player) => ShowFrame(image, player, player.playerLevel);

    /// <summary>The frame that a player level wears.</summary>
    public static void ShowFrame(Image? image, PlayerModel player, int level)
    {
        if (!image.Exists() || !player.awardConfigs.TryGetValue(PlayerLevelAwardConfig.RowOf(level, player.awardConfigs.Count), out var row))
            return;
        if (AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, FormattableString.Invariant($"{row.frame}")) is { } frame)
            image.Sprite = frame;
    }

    /// <summary>What it takes to come from the player's level to the next.</summary>
    public static double GetNeededExperience(PlayerModel player) =>
        PlayerLevelFormulas.ExperienceToNext(player.playerLevel, player.playerLevelList, player.defaultParam);

    public static void ShowProgress(UISlicedFilledImage? bar, PlayerModel player)
    {
        if (bar.Exists())
            bar.fillAmount = (float)(player.serverRoleLoginAck?.Exp ?? 0) / (float)GetNeededExperience(player);
    }
}
