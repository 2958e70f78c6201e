namespace LocalServer.Player;

/// <summary>A feature that knows what to do when a role is given a certain kind of item.</summary>
public interface IItemKeeper : IServerPart
{
    bool Keeps(TypeObjectConfig item);

    /// <summary>Puts it among what the role has and tells the player.</summary>
    void Keep(Role role, TypeObjectConfig item, double count);
}
