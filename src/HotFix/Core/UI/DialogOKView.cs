namespace HotFix.Kestrav;

/// <summary>A message with one button.</summary>
[UIView("Dialog")]
public sealed class DialogOKView(SceneObject sceneObject) : UIView(sceneObject);
