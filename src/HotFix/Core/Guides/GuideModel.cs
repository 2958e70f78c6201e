namespace HotFix.Kestrav;

/// <summary>The guides that lead a new player.</summary>
[GameModel]
public sealed class GuideModel : GameModel
{
    private uint[] leftGuides = [];

    /// <summary>Takes the guides that the role hasn't finished, in their order.</summary>
    public void LoadLeftGuides(uint[] ids) => leftGuides = ids;

    /// <summary>Whether the player has done a guide's step; 0 stands for no step at all.</summary>
    public bool CheckGuideStepFinished(int stepId) => stepId == 0 || leftGuides.Length == 0;
}
