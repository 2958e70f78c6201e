namespace HotFix.Kestrav;

/// <summary>A tip in the colours of a feature.</summary>
[UIView("Dialog")]
public sealed class SpecialTipView(SceneObject sceneObject) : UIView(sceneObject);
