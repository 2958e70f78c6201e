namespace LocalServer.Web;

/// <summary>A part that answers at addresses of its own on the HTTP port.</summary>
public interface IWebPages : IServerPart
{
    void Map(IEndpointRouteBuilder routes);
}
