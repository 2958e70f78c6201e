namespace HotFix.Kestrav;

/// <summary>What merge anima buys.</summary>
public sealed class ContractShopView(SceneObject go, ShopType type) : ShopViewBase(go, type);
