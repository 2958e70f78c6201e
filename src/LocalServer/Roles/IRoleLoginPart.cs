namespace LocalServer.Roles;

/// <summary>A feature that has something to say when a role is logged in: it fills its own fields of the answer.</summary>
public interface IRoleLoginPart : IServerPart
{
    /// <summary>The player has started the game anew. Whoever only comes back over another line goes on where he was.</summary>
    void Begin(Role role)
    {
    }

    void Fill(Role role, RoleLoginAck answer);
}
