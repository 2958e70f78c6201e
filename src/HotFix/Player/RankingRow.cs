namespace HotFix.Kestrav;

/// <summary>A row of a ranking of players. All such rows have the same widgets for who somebody is; the player's own is coloured.</summary>
/// <param name="pattern">The row that all others are copied from; it keeps the ordinary colours.</param>
internal sealed class RankingRow(SceneObject? pattern)
{
    private static readonly Color OwnColor = Color.Parse("#67C1E0");
    private static readonly Color OwnNumberColor = Color.Parse("#8CD288");
    private static readonly Color OwnPercentColor = Color.Parse("#D5D8FF");

    /// <summary>Somebody in a ranking.</summary>
    public readonly record struct Entry(string Name, string Guild, uint Level, uint Head);

    /// <summary>Says who stands there.</summary>
    /// <param name="number">The place, and <paramref name="percent"/> the share of players to which it belongs, as texts.</param>
    public void Introduce(SceneObject row, Entry entry, string number, string percent, bool isOwn)
    {
        Write(row, "PlyerRankName", entry.Name, isOwn);
        Write(row, "PlyerRankUnionName", string.IsNullOrEmpty(entry.Guild) ? HotFixMode.Localization.Get("Information_38") : entry.Guild, isOwn);
        Write(row, "PlyerRankLv", FormattableString.Invariant($"Lv.{entry.Level}"), isOwn);
        Write(row, "PlyerRankPercent", percent, isOwn, OwnPercentColor);
        Write(row, "PlyerRankNumber", number, isOwn, OwnNumberColor);
        PlayerWidgets.ShowHead(EXTool.GetReferceKey<Image>(row, "PlayerRankIcon"), entry.Head);
        var (atlas, sprite) = isOwn ? (AtlasLoader.CommonAtlas, "perdi") : ("Valley", "valley_bg4");
        if (EXTool.GetReferceKey<Image>(row, "TPImage") is { } back && AtlasLoader.LoadSprite(atlas, sprite) is { } picture)
            back.Sprite = picture;
    }

    public void Write(SceneObject row, string key, string text, bool isOwn) => Write(row, key, text, isOwn, OwnColor);

    /// <summary>Nobody is among the best 0 percent.</summary>
    public static string ToPercent(float share) => EXTool.ToPercent(Math.Max(0.01f, share));

    private void Write(SceneObject row, string key, string text, bool isOwn, Color ownColor)
    {
        if (EXTool.GetReferceKey<Text>(row, key) is not { } widget)
            return;
        widget.Value = text;
        widget.Color = isOwn ? ownColor : EXTool.GetReferceKey<Text>(pattern, key)?.Color ?? Color.White;
    }
}
