namespace HotFix.Kestrav;

/// <summary>Tells what the devils brought home while the player was away. Parameter: the server's notice.</summary>
[UIView("Main")]
public sealed class OfflineView(SceneObject sceneObject) : UIView(sceneObject);
