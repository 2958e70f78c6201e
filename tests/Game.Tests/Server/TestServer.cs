using System.Net;
using System.Net.Sockets;
using LocalServer;
using LocalServer.Player;
using LocalServer.Requests;
using LocalServer.Roles;

namespace GameTests.Server;

/// <summary>A server of its own for a test, on free ports and a clock that the test moves. It can be stopped and started again.</summary>
internal sealed class TestServer : IAsyncDisposable
{
    /// <summary>Files that keep the ports from the servers of other tests, whichever process runs them, also while this one is stopped.</summary>
    private readonly List<FileStream> claims = [];

    private GameServer? server;
    private BoundPorts? lastPorts;

    private TestServer(string folder) => Folder = folder;

    public string Folder { get; }

    public ManualClock Clock { get; } = new();

    public BoundPorts Ports => server!.Ports;

    public GameTables Tables => Part<GameTables>();

    public Rewards Rewards => Part<Rewards>();

    public double LongestSilence { get; private init; }

    public int PasswordRounds { get; private init; }

    public int Luck { get; private init; }

    /// <summary>Its clock stands still while a test plays, so it asks for no pace unless told to.</summary>
    public bool ChecksPace { get; set; }

    /// <summary>Whether invented players do things of their own accord.</summary>
    public bool HasNews { get; set; }

    /// <summary>A part of the running server, for those who look behind the protocol.</summary>
    public T Part<T>() where T : class, IServerPart => server!.Part<T>();

    /// <param name="luck">Chance is the same in every run with the same number.</param>
    public static async Task<TestServer> StartAsync(double longestSilence = 60, int passwordRounds = 1000, int luck = 1)
    {
        var test = new TestServer(Directory.CreateTempSubdirectory("kestrav-server-").FullName)
        {
            LongestSilence = longestSilence, PasswordRounds = passwordRounds, Luck = luck,
        };
        await test.StartAgainAsync();
        return test;
    }

    public ServerSettings Settings() => new()
    {
        LoginPort = lastPorts?.Login ?? FindPort(), GamePort = lastPorts?.Game ?? FindPort(), HttpPort = lastPorts?.Http ?? FindPort(),
        DataFolder = Folder, TableFolder = Path.Combine(AppContext.BaseDirectory, "Tables"), LongestSilence = LongestSilence, TestCommands = true, WaitsForDisk = false,
        ChecksPace = ChecksPace, HasNews = HasNews, PasswordRounds = PasswordRounds,
    };

    public async Task StopAsync()
    {
        if (server is null)
            return;
        lastPorts = server.Ports;
        await server.DisposeAsync();
        server = null;
    }

    /// <summary>Stops it between two frames of a game that the test's thread plays.</summary>
    public void StopNow() => Task.Run(StopAsync).GetAwaiter().GetResult();

    /// <summary>Starts it again between two frames.</summary>
    public void StartNow() => Task.Run(StartAgainAsync).GetAwaiter().GetResult();

    /// <summary>
    /// A free port below those that the system gives to clients: one of these might have it when the server wants to come back.
    /// </summary>
    private int FindPort()
    {
        while (true)
        {
            int port = Random.Shared.Next(12_000, 32_000);
            using var probe = new TcpListener(IPAddress.Loopback, port);
            try
            {
                claims.Add(new FileStream(Path.Combine(Path.GetTempPath(), $"kestrav-port-{port}"), new FileStreamOptions
                {
                    Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, Share = FileShare.None, Options = FileOptions.DeleteOnClose,
                }));
                probe.Start();
                return port;
            }
            catch (Exception error) when (error is IOException or SocketException)
            {
                // Somebody has it; the next one.
            }
        }
    }

    /// <summary>Runs the real program on this server's data. Stop the server first.</summary>
    public Task<ServerProgram> RunProgramAsync() => ServerProgram.StartAsync(Settings());

    /// <summary>Starts at the ports that players know.</summary>
    public async Task StartAgainAsync()
    {
        await StopAsync();
        for (int tries = 1; server is null; tries++)
            try
            {
                server = await GameServer.StartAsync(Settings(), Clock, new Random(Luck));
            }
            catch (ServerException fault) when (fault.MayPass && tries < 5)
            {
                // Another run of the tests, with a folder of its own for such files, has just taken a port. The first start finds others.
                await Task.Delay(100);
            }
    }

    /// <summary>Starts again with what is on the disk at this moment, as after a power cut.</summary>
    public async Task PullThePlugAsync()
    {
        string[] Files() => Directory.GetFiles(Folder, "players.db*");
        var left = Files().Select(file => (Name: file, Content: Read(file))).ToArray();
        await StopAsync();
        Array.ForEach(Files(), File.Delete);
        foreach (var (name, content) in left)
            File.WriteAllBytes(name, content);
        await StartAgainAsync();

        // The server still writes there, which Windows takes as a reason to refuse whoever doesn't allow it.
        static byte[] Read(string file)
        {
            using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            byte[] content = new byte[stream.Length];
            stream.ReadExactly(content);
            return content;
        }
    }

    /// <summary>Changes a role behind the protocol, to spare a test the way there.</summary>
    public void Change(ulong role, Action<Role> change) =>
        Task.Run(() => server!.Part<Turns>().RunAsync(() => change(server.Part<RoleDirectory>().Find(role)!))).GetAwaiter().GetResult();

    /// <summary>Everybody waits for his answers until the outcome is disposed.</summary>
    public IDisposable FallSilent()
    {
        ManualResetEventSlim isSilent = new(), isOver = new();
        _ = Task.Run(() => Part<Turns>().RunAsync(() =>
        {
            isSilent.Set();
            isOver.Wait();
        }));
        isSilent.Wait();
        return new Silence(isOver);
    }

    /// <summary>Makes the role that a game logs in, and changes it before the game knows it. Returns its number.</summary>
    public ulong Prepare(Action<Role> change)
    {
        var (client, login) = Play("Nan");
        client.Dispose();
        Change(login.RoleID, change);
        return login.RoleID;
    }

    /// <summary>Walks the login server's road and returns a line to the game server, with the account's number and code.</summary>
    public (TestClient Client, SelectServerAck Choice) ChooseServer(string account, string password = "secret", int serverId = 0)
    {
        using var login = new TestClient(Ports.Login);
        login.Ask<AccountRegAck>(MessageID.MSG_ACCOUNT_REG_REQ, new AccountRegReq { AccountName = account, Password = password });
        var proven = login.Ask<AccountLoginAck>(MessageID.MSG_ACCOUNT_LOGIN_REQ, new AccountLoginReq { AccountName = account, Password = password });
        if (proven.RetCode != 0)
            throw new InvalidOperationException($"{account} isn't let in: {proven.RetCode}");
        var choice = login.Ask<SelectServerAck>(MessageID.MSG_SELECT_SERVER_REQ, new SelectServerReq { AccountID = proven.AccountID, ServerID = serverId });
        return (new TestClient(choice.ServerPort), choice);
    }

    /// <summary>Logs the account's role in; makes account and role the first time.</summary>
    public (TestClient Client, RoleLoginAck Role) Play(string name)
    {
        var (client, choice) = ChooseServer(name);
        var list = client.Ask<RoleListAck>(MessageID.MSG_ROLE_LIST_REQ, new RoleListReq
        {
            AccountID = choice.AccountID, LoginCode = choice.LoginCode, ServerID = (uint)choice.ServerID,
        });
        ulong role = list.RoleLists.Count > 0 ? list.RoleLists[0].RoleID : client.Ask<RoleCreateAck>(
            MessageID.MSG_ROLE_CREATE_REQ, new RoleCreateReq { AccountID = choice.AccountID, Name = name, HeadID = 10002 }).RoleID;
        return (client, client.Ask<RoleLoginAck>(MessageID.MSG_ROLE_LOGIN_REQ, new RoleLoginReq { AccountID = choice.AccountID, RoleID = role }));
    }

    public async ValueTask DisposeAsync()
    {
        await StopAsync();
        claims.ForEach(static claim => claim.Dispose());
        Directory.Delete(Folder, recursive: true);
    }

    private sealed class Silence(ManualResetEventSlim isOver) : IDisposable
    {
        public void Dispose() => isOver.Set();
    }
}

internal sealed class ManualClock : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;
}
