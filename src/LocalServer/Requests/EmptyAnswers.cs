using HotFix.Kestrav.PBMessage;
using LocalServer.Roles;

namespace LocalServer.Requests;

/// <summary>
/// What a request gets whose feature isn't built: an answer with every field at its default. Clients take their clock from
/// some answers, and their own name from one, so these are filled.
/// </summary>
public sealed class EmptyAnswers(TimeProvider clock) : IServerPart
{
    private sealed class Nothing;

    /// <summary>Nothing at all for what is no request, or has no answer that follows it.</summary>
    public object? For(MessageID request, Role? role)
    {
        string? name = Enum.GetName(request);
        if (name is null || !name.EndsWith("_REQ", StringComparison.Ordinal) || Enum.GetName(request + 1) != name[..^4] + "_ACK")
            return null;

        var now = clock.GetUtcNow();
        return request switch
        {
            MessageID.MSG_PRIVILEGE_LIST_REQ => new Msg_PrivilegeListAck { current = (ulong)now.ToUnixTimeSeconds() },
            MessageID.MSG_STORE_DATA_REQ => new Msg_StoreDataAck { current = (ulong)now.ToUnixTimeSeconds() },
            MessageID.MSG_CASTLE_DATA_REQ => new Msg_CastleDataAck { current = (ulong)now.ToUnixTimeMilliseconds() },
            MessageID.MSG_CHAT_VIEW_ROLE_REQ when role is not null => new ChatViewRoleAck { RoleID = role.Id, RoleName = role.Name },
            _ => new Nothing(),
        };
    }
}
