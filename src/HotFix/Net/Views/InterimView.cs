namespace HotFix.Kestrav;

/// <summary>Covers the game while an answer is awaited.</summary>
[UIView("Interim")]
public sealed class InterimView(SceneObject sceneObject) : UIView(sceneObject)
{
    /// <summary>Asks the overlay to go as soon as it has been seen.</summary>
    public void SentenceDeath() => HotFixMode.UI.RemoveUI(this, isDestroy: true);
}
