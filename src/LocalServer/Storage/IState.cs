namespace LocalServer.Storage;

/// <summary>
/// What one feature remembers: a plain class whose public fields and properties are stored as JSON. It begins as a new instance.
/// Whatever a request changes in it is stored when the request is done.
/// </summary>
public interface IState
{
    /// <summary>The name it is stored under. Changing it loses what players have.</summary>
    static abstract string Name { get; }
}

/// <summary>What a feature remembers of a role; see <see cref="Roles.Role.Get"/>.</summary>
public interface IRoleState : IState;

/// <summary>What a feature remembers of a whole world; see <see cref="Roles.Worlds.Get"/>.</summary>
public interface IWorldState : IState;
