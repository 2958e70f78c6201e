namespace Engine;

/// <summary>Which clock something follows. Each moving thing says so itself; none takes it over from what it belongs to.</summary>
public enum Pace
{
    /// <summary>Game time: it stands still while the game reconnects.</summary>
    Game = 0,

    /// <summary>Game time times the battle's speed.</summary>
    Battle = 1,

    /// <summary>Time as it passes for the player, whatever the game does.</summary>
    Real = 2,
}
