namespace HotFix.Kestrav;

/// <summary>What belongs to the player's role.</summary>
[GameModel]
public sealed class PlayerModel : GameModel
{
    public ulong roleId;
    public string roleName = "";
}
