/*
 * Starts the game server inside this process, on ports and in a folder of its own, and loads it
 * through real sockets. RunAsync measures heartbeats three times with Measure: against a plain
 * echo, which shows what sockets and clients cost by themselves, then against the server with one
 * and with many connections. MeasureRole then times whole logins and a run of changed settings
 * through LogIn.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using ContentBuilder.Tables;
using LocalServer;

namespace Bench;

/// <summary>How many requests the local server answers in a second, beside a bare socket that sends everything back, and how long a login takes.</summary>
internal static class ServerBench
{
    private const int Lines = 500;
    /// <summary>
    /// How many client threads share the connections at most.
    /// </summary>
    private const int Threads = 8;
    private const int Logins = 20;
    private static readonly TimeSpan Length = TimeSpan.FromSeconds(3);

    public static async Task<int> RunAsync()
    {
        string folder = Directory.CreateTempSubdirectory("kestrav-bench-").FullName;
        try
        {
            string tables = Path.Combine(folder, "Tables");
            // The tables must be written before the server starts, which is given their folder.
            // "content" is relative, so the bench has to be started where that folder lies.
            TableCommands.Write("content", tables);
            // Port 0 lets the system choose free ports; server.Ports tells which. The server is
            // disposed on leaving the try block, before the folder is deleted.
            await using var server = await GameServer.StartAsync(new() { LoginPort = 0, GamePort = 0, HttpPort = 0, DataFolder = folder, TableFolder = tables });

            // The echo accepts a single connection, so this must stay at one line.
            double bare = Measure(StartEcho(), 1, MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
            double one = Measure(server.Ports.Game, 1, MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
            double many = Measure(server.Ports.Game, Lines, MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
            Console.WriteLine($"one connection    {one,8:0} answers a second (a bare socket {bare:0})");
            Console.WriteLine($"{Lines} connections   {many,8:0} answers a second");
            MeasureRole(server.Ports);
            return 0;
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Every line has one question under way at any time.</summary>
    private static double Measure(int port, int lines, MessageID id, object request)
    {
        // Connects before the watch starts, so connecting isn't measured. The array also keeps the
        // query from opening new connections each time it is read.
        var clients = Enumerable.Range(0, lines).Select(_ => new TestClient(port)).ToArray();
        long answers = 0;
        var watch = Stopwatch.StartNew();
        // Rounds the share up: 500 lines on 8 threads give 63 each and 59 for the last, while one
        // line gives one thread. Rounding down would leave a rest for a ninth.
        var threads = clients.Chunk((lines + Threads - 1) / Threads).Select(own => new Thread(() =>
        {
            while (watch.Elapsed < Length)
            {
                // Sends on all its lines before it reads any answer, so the server has up to 63
                // questions from one thread at once.
                foreach (var client in own)
                    client.Send(id, request);
                foreach (var client in own)
                    client.Receive();
                // The threads share this sum; adding once a round keeps them from contending for
                // it at each answer.
                Interlocked.Add(ref answers, own.Length);
            }
        })).ToArray();
        foreach (var thread in threads)
            thread.Start();
        foreach (var thread in threads)
            thread.Join();
        // Read after the last thread has ended, because a round begun just before the limit still
        // finishes and its answers count.
        double seconds = watch.Elapsed.TotalSeconds;
        foreach (var client in clients)
            client.Dispose();
        return answers / seconds;
    }

    private static void MeasureRole(BoundPorts ports)
    {
        using (var registering = new TestClient(ports.Login))
            registering.Ask<AccountRegAck>(MessageID.MSG_ACCOUNT_REG_REQ, new AccountRegReq { AccountName = "bench", Password = "bench" });
        double[] times = new double[Logins];
        // The first pass also creates the role, which the median keeps out of the result. Closing
        // the client comes after its time is taken.
        for (int i = 0; i < Logins; i++)
        {
            long start = Stopwatch.GetTimestamp();
            using var client = LogIn(ports, "bench", "bench", out _);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Console.WriteLine($"login             {times.Order().ElementAt(Logins / 2),8:0} ms from the account to the role");

        using var player = LogIn(ports, "bench", "bench", out _);
        var watch = Stopwatch.StartNew();
        uint changes = 0;
        // Waits for each answer before the next change, and counts the value up so that no request
        // repeats the one before.
        while (watch.Elapsed < Length)
            player.Ask<Msg_ClientSetAck>(MessageID.MSG_CLIENT_SET_REQ, new Msg_ClientSetReq { id = 1, value = ++changes });
        Console.WriteLine($"changes on disk   {changes / watch.Elapsed.TotalSeconds,8:0} a second");
    }

    /// <summary>Logs the account's role in; makes the role the first time.</summary>
    public static TestClient LogIn(BoundPorts ports, string name, string password, out ulong role)
    {
        // Needed only until the game server's port and the login code are known. The game
        // connection stays open and belongs to the caller, who disposes it.
        using var login = new TestClient(ports.Login);
        ulong account = login.Ask<AccountLoginAck>(MessageID.MSG_ACCOUNT_LOGIN_REQ, new AccountLoginReq { AccountName = name, Password = password }).AccountID;
        var choice = login.Ask<SelectServerAck>(MessageID.MSG_SELECT_SERVER_REQ, new SelectServerReq { AccountID = account });
        var game = new TestClient(choice.ServerPort);
        var roles = game.Ask<RoleListAck>(MessageID.MSG_ROLE_LIST_REQ, new RoleListReq { AccountID = account, LoginCode = choice.LoginCode, ServerID = (uint)choice.ServerID }).RoleLists;
        // Takes the first role in the list; only an account without any gets a new one, named like
        // the account.
        role = roles.Count > 0 ? roles[0].RoleID
            : game.Ask<RoleCreateAck>(MessageID.MSG_ROLE_CREATE_REQ, new RoleCreateReq { AccountID = account, Name = name }).RoleID;
        game.Ask<RoleLoginAck>(MessageID.MSG_ROLE_LOGIN_REQ, new RoleLoginReq { AccountID = account, RoleID = role });
        return game;
    }

    private static int StartEcho()
    {
        var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var echo = new Thread(() =>
        {
            using var line = listener.AcceptSocket();
            // Sends small answers at once instead of holding them back to gather more.
            line.NoDelay = true;
            byte[] buffer = new byte[4096];
            // Receive gives 0 when the client closes its side, which ends the loop and the thread.
            for (int read; (read = line.Receive(buffer)) > 0;)
                line.Send(buffer.AsSpan(0, read));
            listener.Dispose();
        });
        // Doesn't keep the process alive if nobody ever connects.
        echo.IsBackground = true;
        echo.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
