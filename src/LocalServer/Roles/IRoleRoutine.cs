namespace LocalServer.Roles;

/// <summary>Something that has to happen by itself while a role is played, such as a new day. Roles are visited every ten seconds.</summary>
public interface IRoleRoutine : IServerPart
{
    void Visit(Role role);
}
