
/*
 * Takes a connection from its login code to a role and back off it. List checks the code and
 * writes account and server onto the connection; Create and Login then accept only a request for
 * that same account, while Reconnect fills both in from the role itself. Login, Reconnect and
 * ComeToFront settle the time away first and then call Describe, which lets the login parts fill
 * in the state. The handlers change roles, so they have to run within a turn.
 */
namespace LocalServer.Roles;

/// <summary>The road of a role onto a line and off it again.</summary>
public sealed class RoleFeature(
    RoleDirectory roles, LoginCodes codes, ServerList servers, GameTables tables, TimeAway away, ReconnectGate gate, TimeProvider clock, IEnumerable<IRoleLoginPart> parts,
    IEnumerable<IRoleRoutine> routines) : IFeature
{
    [Request(MessageID.MSG_ROLE_LIST_REQ)]
    public RoleListAck List(Connection connection, RoleListReq request)
    {
        Refusal.Unless(codes.Take(request.LoginCode, request.AccountID, (int)request.ServerID), MessageRetCode.MRC_ILLEGAL_LOGIN_REQ);
        // Set only once the code is accepted, because RefuseStranger trusts these two fields in
        // later requests.
        connection.AccountId = request.AccountID;
        connection.ServerId = (int)request.ServerID;
        return new RoleListAck
        {
            AccountID = request.AccountID,
            RoleLists = [.. roles.Of(request.AccountID, connection.ServerId).Select(id => roles.Find(id)!)
                .Select(role => new RoleItem { RoleID = role.Id, Name = role.Name, Level = role.Get<Profile>().Level })],
        };
    }

    [Request(MessageID.MSG_ROLE_CREATE_REQ)]
    public RoleCreateAck Create(Connection connection, RoleCreateReq request)
    {
        // An account may have one role on each server, so any that List would show stops a second.
        RefuseStranger(connection, request.AccountID);
        Refusal.Unless(roles.Of(connection.AccountId, connection.ServerId).Count == 0, MessageRetCode.MRC_ILLEGAL_LOGIN_REQ);
        RoleNames.Check(request.Name);

        // The row exists from here on. Should a later step throw, the failing turn takes back the
        // row and the directory's entry.
        var role = roles.Create(connection.AccountId, connection.ServerId, request.Name);
        Heads.Choose(role, (uint)request.HeadID, tables);
        role.Get<Wallet>().Amounts[(int)EItemType.EIT_MONEY_DIAMOND] = tables.Parameters.GetValueOrDefault(GameParameter.StartDiamonds);
        return new RoleCreateAck { AccountID = connection.AccountId, RoleID = role.Id, Name = request.Name };
    }

    [Request(MessageID.MSG_ROLE_LOGIN_REQ)]
    public RoleLoginAck Login(Connection connection, RoleLoginReq request)
    {
        RefuseStranger(connection, request.AccountID);
        var role = roles.Find(request.RoleID);
        // A missing role, another account's and another server's get the same answer.
        if (role is null || role.AccountId != connection.AccountId || role.ServerId != connection.ServerId)
            throw new Refusal(MessageRetCode.MRC_INVALID_ROLEID);

        role.Get<Profile>().Language = request.LangID;
        // Has to come before the steps below: Push drops a message while the role has no
        // connection.
        roles.Enter(role, connection);
        away.Settle(role, showNow: false);
        // Begin runs for all parts before Describe calls the first Fill, so the answer shows what
        // they changed. Reconnect leaves this out.
        foreach (var part in parts)
            part.Begin(role);
        return Describe(role);
    }

    /// <summary>A line that broke is replaced. The account's number is its secret; no password is asked again.</summary>
    [Request(MessageID.MSG_ROLE_RECONNECT_REQ)]
    public RoleLoginAck Reconnect(Connection connection, RoleReconnectReq request)
    {
        var role = roles.Find(request.RoleID);
        if (role is null || role.AccountId != request.AccountID)
        {
            // The gate keeps this count outside the turn's state, so the refusal below doesn't
            // undo it. From the fifth wrong number on, the role's next tries are spaced a second
            // apart.
            if (role is not null)
                gate.NoteWrong(role);
            throw new Refusal(MessageRetCode.MRC_RECON_NO_ROLE);
        }

        gate.NoteRight(role);
        // Read before Enter, which sets it to true.
        bool wasInPlay = role.IsInPlay;
        // This line may never have asked for the role list, so it gets what List would have set.
        connection.AccountId = role.AccountId;
        connection.ServerId = role.ServerId;
        roles.Enter(role, connection);
        away.Settle(role, showNow: true);
        var answer = Describe(role);
        // 0 means that the role was still in play. After a logout, or when the role had to be
        // loaded from the database again, IsInPlay was false and the client gets MRC_RECON_LOGIN.
        answer.RetCode = wasInPlay ? 0u : (uint)MessageRetCode.MRC_RECON_LOGIN;
        return answer;
    }

    [Request(MessageID.MSG_ROLE_LOGOUT_REQ)]
    public RoleLogoutAck Logout(Connection connection, RoleLogoutReq request)
    {
        // A line without a role is answered just the same.
        if (connection.Role is { } role)
            roles.Leave(role);
        return new RoleLogoutAck();
    }

    [Request(MessageID.MSG_HEART_BEAT_REQ)]
    public Msg_HeartBeatAck Beat(Connection connection, Msg_HeartBeatReq request)
    {
        if (connection.Role is { } role)
        {
            // Stores LastActive as it stands; the beat itself doesn't move it on.
            roles.NoteActivity(role);
            foreach (var routine in routines)
                routine.Visit(role);
            // Goes out after the heartbeat's answer, as pushed messages do.
            role.Push(MessageID.MSG_BROAD_SVRTIME_NTY, new Msg_ServerTimeNtf { servertime = (ulong)clock.Seconds });
        }
        return new Msg_HeartBeatAck();
    }

    [Request(MessageID.MSG_SWITCH_BACK_REQ)]
    public Msg_SwichBackAck GoToBack(Connection connection, Msg_SwichBackReq request) => new();

    /// <summary>The window is looked at again. Clients say so on the login screen too.</summary>
    [Request(MessageID.MSG_SWITCH_FRONT_REQ)]
    public Msg_SwichFrontAck ComeToFront(Connection connection, Msg_SwichFrontReq request)
    {
        if (connection.Role is { } role)
        {
            // Settled before Describe, so that the numbers sent include it. Fill therefore runs
            // here too, not only at login.
            away.Settle(role, showNow: true);
            var state = Describe(role);
            role.Push(MessageID.MSG_SERVER_STATUS_NTY, new Msg_ServerStatusNtf
            {
                Exp = state.Exp, moststageid = state.moststageid, curstageid = state.curstageid, current = state.current,
                gold = state.gold, soul = state.soul, sumgold = state.sumgold, sumsoul = state.sumsoul, relivetimes = state.relivetimes,
                rewardlevel = state.rewardlevel, calltimes = state.calltimes, lastcallrecover = state.lastcallrecover, funclists = state.funclists,
            });
        }
        return new Msg_SwichFrontAck();
    }

    /// <summary>
    /// Account 0 is refused by itself, or a request for 0 would match a connection whose AccountId
    /// is still 0.
    /// </summary>
    private static void RefuseStranger(Connection connection, ulong account) =>
        Refusal.Unless(account != 0 && connection.AccountId == account && connection.ServerId != 0, MessageRetCode.MRC_ILLEGAL_LOGIN_REQ);

    private RoleLoginAck Describe(Role role)
    {
        var answer = new RoleLoginAck
        {
            AccountID = role.AccountId, RoleID = role.Id, Name = role.Name, serverid = role.ServerId,
            servername = servers.Find(role.ServerId)!.Name, createtime = (ulong)role.Created.ToUnixTimeSeconds(),
            current = clock.Seconds,
        };
        // The parts come after the role's own fields, so they can read these, and a later part
        // sees what earlier ones filled in.
        foreach (var part in parts)
            part.Fill(role, answer);
        return answer;
    }
}
