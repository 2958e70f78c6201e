namespace LocalServer.Requests;

/// <summary>
/// What a request gets whose feature isn't built: an answer with every field at its default. Clients take their clock from
/// some answers, so it is filled in.
/// </summary>
public sealed class EmptyAnswers(TimeProvider clock) : IServerPart
{
    private sealed class Nothing;

    /// <summary>Nothing at all for what is no request, or has no answer that follows it.</summary>
    public object? For(MessageID request)
    {
        string? name = Enum.GetName(request);
        if (name is null || !name.EndsWith("_REQ", StringComparison.Ordinal) || Enum.GetName(request + 1) != name[..^4] + "_ACK")
            return null;
        return request == MessageID.MSG_PRIVILEGE_LIST_REQ
            ? new Msg_PrivilegeListAck { current = (ulong)clock.Seconds }
            : new Nothing();
    }
}
