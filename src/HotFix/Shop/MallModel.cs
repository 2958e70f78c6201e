namespace HotFix.Kestrav;

/// <summary>The mall. So far it knows which wares the player can pay.</summary>
[GameModel]
public sealed class MallModel : GameModel
{
    public readonly MallRed mallRed = new();

    /// <summary>Lights the badges of the exchange mall.</summary>
    public void HandleMallRed2() { }
}
