namespace HotFix.Kestrav;

/// <summary>Tells which passive skill has just worked.</summary>
[UIView("Dialog")]
public sealed class PassiveActivate(SceneObject sceneObject) : UIView(sceneObject);
