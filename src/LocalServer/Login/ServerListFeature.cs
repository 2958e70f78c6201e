/*
 * Serves a connection whose account AccountFeature.Login has already set. List collects the worlds
 * and the account's roles; Select remembers the choice and answers with the game port and a code
 * from LoginCodes. That code is tied to the account and the world, and LoginCodes.Take accepts it
 * only with both.
 */
namespace LocalServer.Login;

/// <summary>Shows the worlds, each with the account's role in it, and sends the player to the chosen one. Both lines offer it.</summary>
public sealed class ServerListFeature(Database database, ServerList servers, RoleDirectory roles, LoginCodes codes, BoundPorts ports) : IFeature
{
    private const int Idle = 1;

    [Request(MessageID.MSG_SERVER_LIST_REQ)]
    [Request(MessageID.MSG_RE_SERVER_LIST_REQ)]
    public ClientServerListAck List(Connection connection, ClientServerListReq request)
    {
        RefuseStranger(connection, request.AccountID);
        return new ClientServerListAck
        {
            SvrNodes = [.. servers.All.Select(server => new ClientServerNode
            {
                SvrID = server.Id, SvrName = server.Name, SvrFlag = Idle, CornerMark = server.Corner,
            })],
            RoleLists = [.. servers.All.SelectMany(server => roles.Of(connection.AccountId, server.Id)).Select(id => Describe(roles.Find(id)!))],
        };
    }

    [Request(MessageID.MSG_SELECT_SERVER_REQ)]
    [Request(MessageID.MSG_RE_SELECT_SERVER_REQ)]
    public SelectServerAck Select(Connection connection, SelectServerReq request)
    {
        RefuseStranger(connection, request.AccountID);
        // 0 stands for no choice and gives the list's last entry, now number 3. An unknown number
        // such as 4 finds null and is refused before anything is stored.
        var server = request.ServerID == 0 ? servers.Default : servers.Find(request.ServerID);
        if (server is null)
            throw new Refusal(MessageRetCode.MRC_INVALID_SERVER_ID);

        // AccountFeature.Login reads this to propose the same world next time.
        database.Execute($"UPDATE account SET last_server = {server.Id} WHERE id = {connection.AccountId}");
        return new SelectServerAck
        {
            AccountID = connection.AccountId, ServerID = server.Id, ServerAddr = ports.Address, ServerPort = ports.Game,
            LoginCode = codes.Give(connection.AccountId, server.Id),
        };
    }

    /// <summary>
    /// The test for 0 keeps a connection whose AccountId is 0 from matching a request that also
    /// says 0.
    /// </summary>
    private static void RefuseStranger(Connection connection, ulong account) =>
        Refusal.Unless(account != 0 && connection.AccountId == account, MessageRetCode.MRC_ILLEGAL_LOGIN_REQ);

    private static RoleNode Describe(Role role)
    {
        var profile = role.Get<Profile>();
        return new RoleNode
        {
            SvrID = role.ServerId, RoleLevel = profile.Level, HeadId = profile.Head, RoleName = role.Name,
            LastTime = (ulong)role.LastActive.ToUnixTimeSeconds(),
        };
    }
}
