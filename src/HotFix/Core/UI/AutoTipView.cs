namespace HotFix.Kestrav;

/// <summary>A short tip that goes by itself.</summary>
[UIView("Dialog")]
public sealed class AutoTipView(SceneObject sceneObject) : UIView(sceneObject);
