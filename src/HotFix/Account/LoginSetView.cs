namespace HotFix.Kestrav;

/// <summary>The settings before the game.</summary>
[UIView("Login")]
public sealed class LoginSetView(SceneObject sceneObject) : UIView(sceneObject);
