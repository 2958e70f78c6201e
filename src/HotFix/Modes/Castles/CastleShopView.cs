namespace HotFix.Kestrav;

/// <summary>What chaos coins buy.</summary>
public sealed class CastleShopView : ShopViewBase
{
    public CastleShopView(SceneObject go, ShopType type) : base(go, type) => isExpand = false;
}
