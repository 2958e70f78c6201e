namespace HotFix.Kestrav;

/// <summary>The contracts that cost magina.</summary>
public sealed class ContractMagicView() : ContractChildViewBase(classes: 1);
