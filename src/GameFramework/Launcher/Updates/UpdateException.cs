namespace GameFramework.Kestrav;

/// <summary>What keeps an update from coming; most have a sentence of their own for the player.</summary>
public enum UpdateFault
{
    /// <summary>The server can't be reached or answers nonsense.</summary>
    Network,

    /// <summary>The server lets nobody in now.</summary>
    Refused,

    /// <summary>The player's disk is full or can't be written.</summary>
    Disk,

    /// <summary>What came isn't what the server announced, or isn't the maker's.</summary>
    Pack,

    /// <summary>The pack is good, but the player's copy isn't the build that it continues: a repair may help.</summary>
    Copy,

    /// <summary>The player has read what is wrong with the update, and plays the version that he has.</summary>
    GivenUp,

    /// <summary>Another game plays on the same files.</summary>
    Running,
}

/// <summary>A step of the update failed; what the player has installed is as it was.</summary>
public sealed class UpdateException(UpdateFault fault, string message, Exception? inner = null) : Exception(message, inner)
{
    public UpdateFault Fault { get; } = fault;
}
