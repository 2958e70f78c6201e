namespace LocalServer;

/// <summary>Where the running server can be reached.</summary>
public sealed class BoundPorts : IServerPart
{
    public string Address { get; internal set; } = "";

    public int Login { get; internal set; }

    public int Game { get; internal set; }

    public int Http { get; internal set; }
}
