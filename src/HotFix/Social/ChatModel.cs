namespace HotFix.Kestrav;

/// <summary>The chat.</summary>
[GameModel]
public sealed class ChatModel : GameModel
{
    /// <summary>The player's own profile as others see it; null until the server has told it.</summary>
    public ChatViewRoleAck? selfRoleData;

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        selfRoleData = null;
    }
}
