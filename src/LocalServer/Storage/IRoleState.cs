namespace LocalServer.Storage;

/// <summary>
/// What one feature remembers of a role: a plain class whose public fields and properties are stored as JSON. A new role
/// begins with a new instance. Whatever a request changes in it is stored when the request is done.
/// </summary>
public interface IRoleState
{
    /// <summary>The name it is stored under. Changing it loses what players have.</summary>
    static abstract string Name { get; }
}
