namespace HotFix.Kestrav;

/// <summary>A question with two answers.</summary>
[UIView("Dialog")]
public sealed class DialogOKCancelView(SceneObject sceneObject) : UIView(sceneObject);
