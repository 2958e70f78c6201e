namespace HotFix.Kestrav;

/// <summary>The settings in the game.</summary>
[UIView("Information")]
public sealed class MainSetView(SceneObject sceneObject) : UIView(sceneObject);
