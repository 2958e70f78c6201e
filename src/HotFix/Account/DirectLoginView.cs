namespace HotFix.Kestrav;

/// <summary>The login screen when a platform's SDK signs the player in.</summary>
[UIView("Login")]
public sealed class DirectLoginView(SceneObject sceneObject) : UIView(sceneObject);
