namespace HotFix.Kestrav;

/// <summary>Who the player is.</summary>
[UIView("Information")]
public sealed class PersonalInformationView(SceneObject sceneObject) : UIView(sceneObject);
