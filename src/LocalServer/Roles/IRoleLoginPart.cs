namespace LocalServer.Roles;

/// <summary>A feature that has something to say when a role is logged in: it fills its own fields of the answer.</summary>
public interface IRoleLoginPart : IServerPart
{
    void Fill(Role role, RoleLoginAck answer);
}
