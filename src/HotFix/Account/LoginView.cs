namespace HotFix.Kestrav;

/// <summary>The login screen.</summary>
[UIView("Login")]
public sealed class LoginView(SceneObject sceneObject) : UIView(sceneObject);
