namespace HotFix.Kestrav;
[UIView("Chat")]
public sealed class RoleInfoView(SceneObject sceneObject) : UIView(sceneObject);
