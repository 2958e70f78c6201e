/*
 * Sends broken, cut, unknown or endless bytes to the login and the game port and checks two
 * things: what becomes of the line that sent them, and that one honest player is still answered
 * within a second. InitializeAsync sets up both the server and that player, whose line stays open
 * through the test. ExpectEndAfter is the common path for bytes that must end a line. The server
 * allows only 2 seconds of silence, which keeps the wait for idle lines short.
 */
using System.Buffers.Binary;
using System.Net.Sockets;

namespace GameTests.Server;

/// <summary>Strangers send everything but the protocol to both ports, while an honest player goes on playing.</summary>
public sealed class HostileBytesTests : IAsyncLifetime
{
    private TestServer server = null!;
    private TestClient honest = null!;

    public async Task InitializeAsync()
    {
        server = await TestServer.StartAsync(longestSilence: 2);
        honest = server.Play("Honest").Client;
    }

    public async Task DisposeAsync()
    {
        honest.Dispose();
        await server.DisposeAsync();
    }

    /// <summary>What makes no sense ends the line at once.</summary>
    [Theory]
    [InlineData(0u)]
    [InlineData(27u)]
    [InlineData(65_536u)]
    [InlineData(1u << 31)]
    public void A_frame_of_impossible_length_ends_its_line_alone(uint length)
    {
        byte[] frame = Heartbeat(1);
        // Overwrites only the four bytes of the length at offset 8, so everything else in the
        // frame is still right.
        BinaryPrimitives.WriteUInt32LittleEndian(frame.AsSpan(8), length);
        ExpectEndAfter(frame);
    }

    [Fact]
    public void Wrong_magic_wrong_check_and_wrong_bodies_end_their_line_alone()
    {
        byte[] magic = Heartbeat(1);
        magic[0] = 0x77;
        ExpectEndAfter(magic);
        // The packet index jumps from 5 to 7, though each frame is sound by itself.
        ExpectEndAfter([.. Heartbeat(5), .. Heartbeat(7)]);

        byte[] body = [0xFF, 0xFF, 0xFF];
        byte[] frame = [.. new byte[FrameHeader.Size], .. body];
        // The header gives the true length, so the frame arrives whole and it is the body that
        // can't be read.
        new FrameHeader(MessageID.MSG_ROLE_LOGIN_REQ, frame.Length, 0, 0, 1).Write(frame);
        ExpectEndAfter(frame);
    }

    [Fact]
    public void Frames_cut_anywhere_are_put_together()
    {
        foreach (int port in Ports)
        {
            using var client = new TestClient(port);
            byte[] frames = [.. Heartbeat(1), .. FrameCodec.Pack(MessageID.MSG_CHECK_VERSION_REQ, new CheckVersionReq { ClientVerion = "1.0.001" }, 0, 0, 2)];
            // One byte at a time cuts the frames at every possible place, inside the header as
            // well as between the two.
            foreach (byte piece in frames)
                client.Socket.Send([piece]);
            Assert.Equal(MessageID.MSG_HEART_BEAT_ACK, client.Receive().Header.Id);
            Assert.Equal(MessageID.MSG_CHECK_VERSION_ACK, client.Receive().Header.Id);
        }
        AssertHonestPlayerIsFine();
    }

    [Fact]
    public void Unknown_and_forbidden_requests_change_nothing()
    {
        foreach (int port in Ports)
        {
            using var client = new TestClient(port);
            // No answer is awaited for these. That the requests below are still answered shows
            // that the line stayed open, and their refusals show that nothing before them counted
            // as a login.
            foreach (int id in new[] { 0, -1, int.MaxValue, 100_028, 200_101, 215_010, 215_011 })
                client.Send((MessageID)id, new Msg_Request());
            client.Send(MessageID.MSG_CLIENT_SET_REQ, new Msg_ClientSetReq { id = 1, value = 1 });
            Assert.Equal((uint)MessageRetCode.MRC_ILLEGAL_LOGIN_REQ, client.Ask<RoleListAck>(MessageID.MSG_ROLE_LIST_REQ, new RoleListReq { AccountID = 1, LoginCode = 1 }).RetCode);
            Assert.Equal((uint)MessageRetCode.MRC_ILLEGAL_LOGIN_REQ, client.Ask<SelectServerAck>(MessageID.MSG_SELECT_SERVER_REQ, new SelectServerReq()).RetCode);
            Assert.Equal((uint)MessageRetCode.MRC_ILLEGAL_LOGIN_REQ, client.Ask<RoleLoginAck>(MessageID.MSG_ROLE_LOGIN_REQ, new RoleLoginReq { RoleID = 1 }).RetCode);
        }
        AssertHonestPlayerIsFine();
    }

    [Fact]
    public void A_login_code_works_once()
    {
        var (client, choice) = server.ChooseServer("thrifty");
        using (client)
        {
            var request = new RoleListReq { AccountID = choice.AccountID, LoginCode = choice.LoginCode, ServerID = (uint)choice.ServerID };
            Assert.Equal(0u, client.Ask<RoleListAck>(MessageID.MSG_ROLE_LIST_REQ, request).RetCode);
            using var thief = new TestClient(server.Ports.Game);
            // The same request from another line is refused, although the first line is still
            // open.
            Assert.Equal((uint)MessageRetCode.MRC_ILLEGAL_LOGIN_REQ, thief.Ask<RoleListAck>(MessageID.MSG_ROLE_LIST_REQ, request).RetCode);
        }
    }

    [Fact]
    public async Task Who_never_reads_or_never_speaks_is_let_go_without_filling_the_memory()
    {
        long before = GC.GetTotalMemory(forceFullCollection: true);
        var silent = Ports.Select(port => new TestClient(port)).ToArray();
        // The first silent line stops in the middle of a frame and the other sends nothing at all;
        // both must be let go.
        silent[0].Socket.Send(Heartbeat(1).AsSpan(0, 20));
        var floods = Task.WhenAll(Ports.Select(port => Task.Run(() => Flood(port))));

        var end = Task.Delay(TimeSpan.FromSeconds(30));
        // Asking in the loop proves that the floods don't hold up others, and it also keeps the
        // honest line from falling silent for too long.
        while (!floods.IsCompleted)
        {
            Assert.False(end.IsCompleted, "The server still listens to a client that reads no answer.");
            AssertHonestPlayerIsFine();
            await Task.Delay(20);
        }
        await floods;

        Assert.All(silent, client => Assert.True(client.IsClosedByServer()));
        // The server runs in this process, so its buffers count here. Only growth is limited, to
        // 32 MiB; less memory than before is fine.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 32 * 1024 * 1024);
        AssertHonestPlayerIsFine();
    }

    private int[] Ports => [server.Ports.Login, server.Ports.Game];

    private static byte[] Heartbeat(uint packetIndex) => FrameCodec.Pack(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq(), 0, 0, packetIndex);

    /// <summary>Asks for the longest answers there are and reads none, until the server has had enough.</summary>
    private static void Flood(int port)
    {
        using var client = new TestClient(port);
        // With little room on this side, answers that aren't read pile up at the server sooner.
        client.Socket.ReceiveBufferSize = 4096;
        try
        {
            while (true)
                client.Send(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        }
        catch (SocketException)
        {
            // The line has been cut.
        }
    }

    private void ExpectEndAfter(byte[] bytes)
    {
        foreach (int port in Ports)
        {
            using var stranger = new TestClient(port);
            stranger.Socket.Send(bytes);
            Assert.True(stranger.IsClosedByServer());
        }
        AssertHonestPlayerIsFine();
    }

    private void AssertHonestPlayerIsFine()
    {
        // A late answer fails the test as a missing one does. The number 7 must come back in the
        // answer, so a reply to something else wouldn't pass.
        honest.Socket.ReceiveTimeout = 1000;
        Assert.Equal(7u, honest.Ask<Msg_ClientDataAck>(MessageID.MSG_CLIENT_DATA_REQ, new Msg_ClientDataReq { ids = [7] }).lists[0].id);
    }
}
