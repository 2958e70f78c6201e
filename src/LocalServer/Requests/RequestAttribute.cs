namespace LocalServer.Requests;

/// <summary>
/// Marks the method of a feature that answers a request. It takes the <see cref="Roles.Role"/> that asks (or the
/// <see cref="Connection"/>, when nobody has to be logged in) and the request, and returns the answer, or nothing.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class RequestAttribute(MessageID id) : Attribute
{
    public MessageID Id => id;

    /// <summary>The method takes long and touches no role: it runs beside the turns and sees to its own transactions.</summary>
    public bool IsSlow { get; init; }
}
