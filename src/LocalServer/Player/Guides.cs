/*
 * Keeps the ids of finished guides per role and sends the client the rest, both at login and on
 * request. The two answers come from the same subtraction, guide table minus finished ids, so they
 * can't disagree. The last step reached is only noted and plays no part in that.
 */
namespace LocalServer.Player;

/// <summary>Which guides a role has been through.</summary>
public sealed class Guides : IRoleState
{
    public static string Name => "guides";

    public HashSet<uint> Finished = [];

    /// <summary>The last step that was reached.</summary>
    public uint LastStep;
}

/// <summary>Knows which guides are left to run.</summary>
public sealed class GuideFeature(GameTables tables) : IFeature, IRoleLoginPart
{
    public void Fill(Role role, RoleLoginAck answer) => answer.gids = Left(role);

    [Request(MessageID.MSG_GUIDE_LIST_REQ)]
    public Msg_GuideListAck List(Role role, Msg_Request request) => new() { ids = Left(role) };

    [Request(MessageID.MSG_GUIDE_FINISH_REQ)]
    public Msg_GuideFinishAck Finish(Role role, Msg_GuideFinishReq request)
    {
        // An id outside the table is still answered but not stored, so a client can't grow the
        // saved set with made-up numbers.
        if (tables.Rows<GuideConfig>().Any(guide => guide.ID == request.id))
            role.Get<Guides>().Finished.Add(request.id);
        return new Msg_GuideFinishAck();
    }

    [Request(MessageID.MSG_ROLE_GUIDE_LOG_REQ)]
    public Msg_RoleGuideAck Note(Role role, Msg_RoleGuideReq request)
    {
        role.Get<Guides>().LastStep = request.GuideID;
        return new Msg_RoleGuideAck();
    }

    private uint[] Left(Role role)
    {
        var finished = role.Get<Guides>().Finished;
        return [.. tables.Rows<GuideConfig>().Select(guide => (uint)guide.ID).Where(id => !finished.Contains(id))];
    }
}
