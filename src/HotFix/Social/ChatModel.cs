namespace HotFix.Kestrav;

/// <summary>The chat.</summary>
[GameModel]
public sealed class ChatModel : GameModel
{
    /// <summary>The player's own profile as others see it; null until the server has told it.</summary>
    public ChatViewRoleAck? selfRoleData;

    /// <summary>The player may be in another guild than before: the next news of it bring another guild's lines.</summary>
    public bool resetGuildKey { get; set; } = true;

    public override void OnRoleLogout()
    {
        base.OnRoleLogout();
        selfRoleData = null;
        resetGuildKey = true;
    }
}
