using GameFramework.Kestrav;

namespace LocalServer;

/// <summary>Why the server can't run, in a sentence for whoever started it.</summary>
public sealed class ServerException(string message, Exception? cause = null) : Exception(message, cause)
{
    /// <summary>Another program is in the way. It works when that has ended.</summary>
    public bool MayPass { get; init; }

    /// <summary>What the game tells its player.</summary>
    public OwnServerFault Fault { get; init; } = OwnServerFault.Other;
}
