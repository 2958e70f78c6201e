namespace HotFix.Kestrav;

/// <summary>The contracts that cost diamonds.</summary>
public sealed class ContractDiamondView() : ContractChildViewBase(classes: 2);
