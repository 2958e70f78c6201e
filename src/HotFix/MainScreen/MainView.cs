namespace HotFix.Kestrav;

/// <summary>The main screen.</summary>
[UIView("Main")]
public sealed class MainView(SceneObject sceneObject) : UIView(sceneObject);
