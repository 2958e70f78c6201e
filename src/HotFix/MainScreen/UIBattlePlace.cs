namespace HotFix.Kestrav;

/// <summary>The six battle positions.</summary>
public sealed class UIBattlePlace(UIView parentView) : UIComponent(parentView);
