namespace HotFix.Kestrav;

/// <summary>The guides that lead a new player.</summary>
[GameModel]
public sealed class GuideModel : GameModel;
