namespace HotFix.Kestrav;

/// <summary>Celebrates the first devil of a new player; a guide opens and closes it.</summary>
[UIView("Main")]
public sealed class FirstCompoundDevilView(SceneObject sceneObject) : UIView(sceneObject);
