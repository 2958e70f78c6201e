namespace LocalServer.Storage;

/// <summary>Something that a role or a world has stored can't be read any more. Nothing is written over it.</summary>
public sealed class DamagedStateException(string message, Exception cause) : Exception(message, cause);
