namespace HotFix.Kestrav;

/// <summary>A banner after something succeeded.</summary>
[UIView("Dialog")]
public sealed class SuccessView(SceneObject sceneObject) : UIView(sceneObject);
