namespace HotFix.Kestrav;

/// <summary>Changes the language in the game.</summary>
[UIView("Information")]
public sealed class LanguageSelectView(SceneObject sceneObject) : UIView(sceneObject);
