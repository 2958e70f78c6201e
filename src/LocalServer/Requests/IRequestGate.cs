namespace LocalServer.Requests;

/// <summary>Lets requests of one kind wait before their turn, so that nobody else waits with them.</summary>
public interface IRequestGate
{
    MessageID Id { get; }

    /// <exception cref="Refusal">The request isn't heard at all.</exception>
    Task PassAsync(object request);
}
