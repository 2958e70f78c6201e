namespace HotFix.Kestrav;

/// <summary>The road from the account to a role in the game.</summary>
[GameModel]
public sealed class AccountModel : GameModel
{
    public int serverId;
}
