namespace HotFix.Kestrav;

/// <summary>The veil over goods that are gone.</summary>
internal static class SoldOut
{
    /// <summary>Lays the veil under that key over a cell, or takes it away. Its stamp speaks the player's language.</summary>
    public static void Show(SceneObject cell, string key, bool isSoldOut)
    {
        var veil = EXTool.GetReferceKey(cell, key);
        EXTool.TrySetActive(veil, isSoldOut);
        if (isSoldOut && EXTool.GetReferceKey<Image>(veil, "SellOut") is { } stamp)
            stamp.Sprite = LocalizationSprite.LoadSprite("shop_pic4") ?? stamp.Sprite;
    }
}
