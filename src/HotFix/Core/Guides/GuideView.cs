namespace HotFix.Kestrav;

/// <summary>Shows a step of a guide over everything else.</summary>
[UIView("Guide")]
public sealed class GuideView(SceneObject sceneObject) : UIView(sceneObject);
