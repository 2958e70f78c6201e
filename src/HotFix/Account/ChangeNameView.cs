namespace HotFix.Kestrav;

/// <summary>Changes the player's name and portrait.</summary>
[UIView("Information")]
public sealed class ChangeNameView(SceneObject sceneObject) : UIView(sceneObject);
