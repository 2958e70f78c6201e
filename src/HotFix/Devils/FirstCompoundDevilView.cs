namespace HotFix.Kestrav;

/// <summary>Shows the first devil that the player has merged.</summary>
[UIView("Devil")]
public sealed class FirstCompoundDevilView(SceneObject sceneObject) : UIView(sceneObject);
