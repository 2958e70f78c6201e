/*
 * Starts servers on a data folder, stops, kills or damages them, and checks what a later start or
 * the files themselves still hold. A test that needs a server owns its own TestServer: StopAsync
 * frees the folder before its files are touched or another process takes it, and StartAgainAsync
 * then works with whatever lies there. State is reached through a TestClient, which speaks the
 * protocol, or through server.Change, which handles a role directly. RunProgramAsync runs the
 * server as a separate program, for the cases that need a process that can be killed or can end by
 * itself.
 */
using LocalServer;
using LocalServer.Player;
using LocalServer.Progress;
using LocalServer.Storage;
using Microsoft.Data.Sqlite;

namespace GameTests.Server;

/// <summary>What is left on the disk: everything that was answered, and no password.</summary>
public sealed class DurabilityTests
{
    /// <summary>
    /// The role is made and the first server stopped before the program starts, because a program
    /// on the same folder waits until the running server has ended.
    /// </summary>
    [Fact]
    public async Task A_killed_server_loses_nothing_that_it_has_answered()
    {
        await using var server = await TestServer.StartAsync();
        var (client, role) = server.Play("Marrow");
        client.Dispose();
        await server.StopAsync();

        uint answered = 0;
        using (var program = await server.RunProgramAsync())
        {
            using var line = new TestClient(program.GamePort);
            line.Ask<RoleLoginAck>(MessageID.MSG_ROLE_RECONNECT_REQ, new RoleReconnectReq { RoleID = role.RoleID, AccountID = role.AccountID });
            // The kill comes from another task after 300 ms, so that it strikes while the loop
            // below is still asking.
            var killing = Task.Delay(300).ContinueWith(_ => program.Kill(), TaskScheduler.Default);
            try
            {
                // Ask returns only with the answer, so one request at most is open when the kill
                // comes. The request carries answered + 1 and the counter grows after the answer,
                // which makes answered the last confirmed value.
                while (line.Ask<Msg_ClientSetAck>(MessageID.MSG_CLIENT_SET_REQ, new Msg_ClientSetReq { id = 5, value = answered + 1 }).result == 0)
                    answered++;
            }
            catch (Exception error) when (error is IOException or System.Net.Sockets.SocketException)
            {
            }
            await killing;
        }

        await server.StartAgainAsync();
        var (back, _) = server.Play("Marrow");
        // The open request may have been stored without its answer getting out. After 120 answers,
        // both 120 and 121 are right; 119 would be a loss.
        using (back)
            Assert.InRange(back.Ask<Msg_ClientDataAck>(MessageID.MSG_CLIENT_DATA_REQ, new Msg_ClientDataReq { ids = [5] }).lists[0].value, answered, answered + 1);
        // Without a single answer the range above would be 0 to 1, and a server that stored
        // nothing would pass.
        Assert.True(answered > 0);
    }

    [Fact]
    public async Task What_is_being_stored_when_the_server_stops_is_kept()
    {
        await using var server = await TestServer.StartAsync();
        ulong role = server.Prepare(static _ => { });
        using var begun = new ManualResetEventSlim();
        // The value is set before begun is signalled, and the sleep keeps the change open for 200
        // ms, so that StopAsync is called in the middle of it.
        var change = Task.Run(() => server.Change(role, role =>
        {
            role.Get<ClientFlags>().Values[5] = 7;
            begun.Set();
            Thread.Sleep(200);
        }));
        begun.Wait();
        await server.StopAsync();
        // Brings up any exception of the change, which would otherwise go unnoticed in its task.
        await change;

        await server.StartAgainAsync();
        server.Change(role, static role => Assert.Equal(7U, role.Get<ClientFlags>().Values[5]));
    }

    [Fact]
    public async Task No_file_and_no_log_line_holds_a_password()
    {
        const string Password = "correct horse 7";
        var lines = new List<string>();
        void Listen(LogLine line) => lines.Add(line.Message + line.Stack);
        // Attached before the server starts, so that the lines of its start are searched too. It
        // is taken off again at the end, since the event would go on calling this listener.
        Log.Written += Listen;
        await using var server = await TestServer.StartAsync();
        server.ChooseServer("secretive", Password).Client.Dispose();
        // The wrong password contains the right one, so the same search also finds a line that
        // repeats a failed attempt.
        using (var login = new TestClient(server.Ports.Login))
            Assert.Equal((uint)MessageRetCode.MRC_INCRRECT_PASSWORD, login.Ask<AccountLoginAck>(
                MessageID.MSG_ACCOUNT_LOGIN_REQ, new AccountLoginReq { AccountName = "secretive", Password = Password + "!" }).RetCode);
        await server.StopAsync();
        Log.Written -= Listen;

        Assert.DoesNotContain(lines, line => line.Contains(Password));
        Assert.All(Directory.GetFiles(server.Folder), file => Assert.DoesNotContain(Password, File.ReadAllText(file)));
    }

    [Fact]
    public async Task Says_in_a_sentence_why_it_cannot_start_and_harms_nothing()
    {
        await using var server = await TestServer.StartAsync();
        var settings = server.Settings();
        Assert.Contains("running already", (await RefusalAsync(settings)).Message);

        // A folder of its own gets past the refusal above, so that the taken port becomes the
        // reason. The port stays taken for the next step too, where the address must be named
        // instead.
        settings.DataFolder = Path.Combine(server.Folder, "other");
        settings.GamePort = server.Ports.Game;
        Assert.Contains(settings.GamePort.ToString(), (await RefusalAsync(settings)).Message);
        settings.Address = "0.0.0.0";
        Assert.Contains("this machine only", (await RefusalAsync(settings)).Message);

        await server.StopAsync();
        string file = Path.Combine(server.Folder, "players.db");
        byte[] damaged = File.ReadAllBytes(file);
        // Overwrites bytes 4096 to 8191 and leaves the beginning, with SQLite's file header, as it
        // was. The comparison afterwards shows that the refused start wrote nothing into the file.
        Array.Fill<byte>(damaged, 0xAA, 4096, 4096);
        File.WriteAllBytes(file, damaged);
        Assert.Contains("is damaged", (await RefusalAsync(server.Settings())).Message);
        Assert.Equal(damaged, File.ReadAllBytes(file));

        static Task<ServerException> RefusalAsync(ServerSettings settings) => Assert.ThrowsAsync<ServerException>(() => GameServer.StartAsync(settings));
    }

    /// <summary>The player is told, and the next day's copy doesn't take the good one's place.</summary>
    [Fact]
    public async Task A_damaged_role_is_left_as_it_is_and_so_is_the_last_good_copy()
    {
        await using var server = await TestServer.StartAsync();
        var (client, role) = server.Play("Marrow");
        client.Dispose();
        server.Clock.Now += TimeSpan.FromDays(1);
        await server.StartAgainAsync();
        string copy = Path.Combine(server.Folder, "players.db.copy");
        // The copy may come after StartAgainAsync has returned. Its write time must equal the test
        // clock, which tells the copy of this day from an earlier one.
        SpinWait.SpinUntil(() => File.Exists(copy) && File.GetLastWriteTimeUtc(copy) == server.Clock.Now.UtcDateTime, TimeSpan.FromSeconds(20));
        byte[] good = File.ReadAllBytes(copy);
        await server.StopAsync();
        // Without pooling, the connection lets go of the file when it is disposed, before the
        // server opens it again.
        using (var file = new SqliteConnection($"Data Source={Path.Combine(server.Folder, "players.db")};Pooling=False"))
        {
            file.Open();
            using var damage = file.CreateCommand();
            // Turning each colon into a semicolon spoils the stored JSON while the database itself
            // stays sound, so the server starts and only this role is damaged. The count of
            // changed rows proves that the owner was found.
            damage.CommandText = $"UPDATE state SET value = replace(value, ':', ';') WHERE owner = 'role {role.RoleID}'";
            Assert.NotEqual(0, damage.ExecuteNonQuery());
        }

        server.Clock.Now += TimeSpan.FromDays(1);
        await server.StartAgainAsync();
        var (back, choice) = server.ChooseServer("Marrow");
        using (back)
            Assert.Equal((uint)MessageRetCode.MRC_DAMAGED, back.Ask<RoleListAck>(MessageID.MSG_ROLE_LIST_REQ, new RoleListReq
            {
                AccountID = choice.AccountID, LoginCode = choice.LoginCode, ServerID = (uint)choice.ServerID,
            }).RetCode);
        // Called directly, so that the comparison doesn't depend on when the server would make its
        // copy.
        server.Part<DailyCopy>().Keep();

        Assert.Equal(good, File.ReadAllBytes(copy));
    }

    /// <summary>The copy that the next day makes is one of an empty world, and must not take the last good one's place.</summary>
    [Fact]
    public async Task When_the_file_is_gone_the_copy_of_the_old_world_stays()
    {
        await using var server = await TestServer.StartAsync();
        server.Play("Marrow").Client.Dispose();
        server.Part<DailyCopy>().Keep();
        await server.StopAsync();
        string file = Path.Combine(server.Folder, "players.db");
        byte[] good = File.ReadAllBytes(file + ".copy");

        // An empty file counts as damaged, while a missing one, as below, lets the server begin a
        // new world.
        File.WriteAllBytes(file, []);
        Assert.Contains("is damaged", (await Assert.ThrowsAsync<ServerException>(() => GameServer.StartAsync(server.Settings()))).Message);

        File.Delete(file);
        server.Clock.Now += TimeSpan.FromDays(2);
        await server.StartAgainAsync();
        server.Part<DailyCopy>().Keep();

        // The old copy is known by its bytes and not by its exact name, as only the beginning of
        // the name is fixed here.
        Assert.Contains(Directory.GetFiles(server.Folder, "players.db.2*"), kept => File.ReadAllBytes(kept).SequenceEqual(good));
    }

    /// <summary>Keys were stored by their names once, and a name may be gone.</summary>
    [Fact]
    public void A_kind_that_got_another_name_locks_no_role_out()
    {
        var old = (TaskBook)StateBook.Read(typeof(TaskBook), """{ "Points": { "Novice": { "Active": 3 }, "Forgotten": { "Active": 7 } } }""");
        Assert.Equal(3, old.PointsOf(TaskKind.Novice).Active);

        // The names are read but not written: Novice leads to the same entry with 3 active points,
        // and the text that is stored afterwards no longer holds the name.
        string stored = StateBook.Write(old);
        Assert.DoesNotContain("Novice", stored);
        Assert.Equal(3, ((TaskBook)StateBook.Read(typeof(TaskBook), stored)).PointsOf(TaskKind.Novice).Active);
    }

    [Fact]
    public async Task Without_room_for_a_copy_the_game_goes_on()
    {
        await using var server = await TestServer.StartAsync();
        await server.StopAsync();
        string copy = Path.Combine(server.Folder, "players.db.copy");
        File.Delete(copy);
        // A folder in the place of the copy keeps a file from being written there, which stands in
        // for a full disk.
        Directory.CreateDirectory(copy);
        await server.StartAgainAsync();
        server.Play("Squeeze").Client.Dispose();
    }

    [Fact]
    public async Task The_server_of_a_second_game_takes_over_when_the_first_one_ends()
    {
        await using var server = await TestServer.StartAsync();
        // Not awaited yet: the task must still be open after 1.5 seconds, because the first server
        // holds the folder, and it completes once that one has stopped.
        var waiting = server.RunProgramAsync();
        await Task.Delay(1500);
        Assert.False(waiting.IsCompleted);

        await server.StopAsync();
        using var program = await waiting;
        using var player = new TestClient(program.GamePort);
        player.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
    }

    [Fact]
    public async Task The_program_ends_with_the_one_that_started_it()
    {
        await using var server = await TestServer.StartAsync();
        await server.StopAsync();
        using var program = await server.RunProgramAsync();
        using var player = new TestClient(program.GamePort);
        // An answer first proves that the line was open, so that its closing below can be put down
        // to the end of the program.
        player.Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());

        program.CloseInput();

        Assert.True(program.HasEnded(TimeSpan.FromSeconds(10)));
        Assert.True(player.IsClosedByServer());
    }
}
