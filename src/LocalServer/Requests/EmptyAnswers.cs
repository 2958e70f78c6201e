namespace LocalServer.Requests;

/// <summary>What a request gets whose feature isn't built: an answer with every field at its default.</summary>
public sealed class EmptyAnswers : IServerPart
{
    private sealed class Nothing;

    /// <summary>Nothing at all for what is no request, or has no answer that follows it.</summary>
    public object? For(MessageID request)
    {
        string? name = Enum.GetName(request);
        if (name is null || !name.EndsWith("_REQ", StringComparison.Ordinal) || Enum.GetName(request + 1) != name[..^4] + "_ACK")
            return null;
        return new Nothing();
    }
}
