using System.Buffers.Binary;
using System.Security.Cryptography;

namespace LocalServer.Login;

/// <summary>Lets accounts register and prove themselves.</summary>
public sealed class AccountFeature(Database database, ServerList servers, ServerSettings settings) : IFeature
{
    private const int LongestName = 64;
    private const int LongestPassword = 128;

    /// <summary>
    /// Names share these. Whoever registers holds the name's, so that a login over another line waits for a registration that is
    /// under way.
    /// </summary>
    private readonly Lock[] names = [.. Enumerable.Range(0, 61).Select(_ => new Lock())];

    /// <summary>Every version of the game is welcome: it came with this server.</summary>
    [Request(MessageID.MSG_CHECK_VERSION_REQ)]
    public CheckVersionAck CheckVersion(Connection connection, CheckVersionReq request) => new() { ClientVerion = request.ClientVerion };

    [Request(MessageID.MSG_ACCOUNT_REG_REQ, IsSlow = true)]
    public AccountRegAck Register(Connection connection, AccountRegReq request)
    {
        bool isSound = request.AccountName.Length is > 0 and <= LongestName && !request.AccountName.Any(char.IsControl)
            && request.AccountName.Trim() == request.AccountName && request.Password.Length is > 0 and <= LongestPassword;
        Refusal.Unless(isSound, MessageRetCode.MRC_ACCOUNT_NAME_ERR_FMT);
        lock (LockOf(request.AccountName))
        {
            // Who lost the line before the answer came asks again. Whoever finds a role there is somebody else: many have the usual password.
            if (FindAccount(request.AccountName) is var (known, hash, _))
            {
                Refusal.Unless(PasswordHash.Fits(request.Password, hash) && !HasRole(known), MessageRetCode.MRC_ACCOUNT_NAME_EXIST);
                return new AccountRegAck { AccountID = known };
            }

            // A client that lost its line comes back with this number instead of the password, so nobody may guess it. Its last
            // digits are no secret: clients propose them as a part of the role's name.
            long id = BinaryPrimitives.ReadInt64LittleEndian(RandomNumberGenerator.GetBytes(sizeof(long))) & long.MaxValue;
            string password = PasswordHash.Make(request.Password, settings.PasswordRounds);
            database.Execute($"INSERT INTO account (id, name, password) VALUES ({id}, {request.AccountName}, {password})");
            return new AccountRegAck { AccountID = (ulong)id };
        }
    }

    [Request(MessageID.MSG_ACCOUNT_LOGIN_REQ, IsSlow = true)]
    public AccountLoginAck Login(Connection connection, AccountLoginReq request)
    {
        if (request.Password.Length > LongestPassword || FindAccount(request.AccountName) is not var (id, hash, lastServer))
            throw new Refusal(MessageRetCode.MRC_ACCOUNT_NAME_NOT_EXIST);
        Refusal.Unless(PasswordHash.Fits(request.Password, hash), MessageRetCode.MRC_INCRRECT_PASSWORD);

        connection.AccountId = id;
        var last = servers.Find(lastServer) ?? servers.Default;
        return new AccountLoginAck { AccountID = id, LastSvrID = last.Id, LastSvrName = last.Name, Channel = request.Channel };
    }

    private (ulong Id, string Hash, int LastServer)? FindAccount(string name)
    {
        lock (LockOf(name))
            return database.Query(
                $"SELECT id, password, last_server FROM account WHERE name = {name}",
                row => ((ulong, string, int)?)((ulong)row.GetInt64(0), row.GetString(1), row.GetInt32(2))).FirstOrDefault();
    }

    private bool HasRole(ulong account) => database.Query($"SELECT 1 FROM role WHERE account = {account}", static _ => true).Count > 0;

    private Lock LockOf(string name) => names[(uint)name.GetHashCode(StringComparison.OrdinalIgnoreCase) % names.Length];
}
