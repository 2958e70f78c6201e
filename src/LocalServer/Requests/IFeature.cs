namespace LocalServer.Requests;

/// <summary>A part that answers requests, with methods marked by a <see cref="RequestAttribute"/>.</summary>
public interface IFeature : IServerPart;
