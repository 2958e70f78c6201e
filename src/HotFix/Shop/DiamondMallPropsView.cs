namespace HotFix.Kestrav;

/// <summary>Books, stones and keys for diamonds.</summary>
public sealed class DiamondMallPropsView() : DiamondMallChildViewBase(storeId: 1);
