namespace HotFix.Kestrav;

/// <summary>The small shops, by the id of their row.</summary>
public enum ShopType
{
    None = 0, Contract, Castle, Knockout,
}
