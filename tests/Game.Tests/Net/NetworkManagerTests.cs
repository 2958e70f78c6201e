/*
 * Runs the client's NetworkManager against a plain socket on the loopback address. The handlers
 * set up in the constructor write each status and chat text into events, whose order most tests
 * compare exactly. Connect opens the line and returns the server's end, Say and Receive speak for
 * the server, and RunUntil and RunFrames move the client on. Engine time passes only by the
 * seconds given to RunFrames, so waiting for the network does not bring a heartbeat nearer.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace GameTests.Net;

/// <summary>The game's line to its servers against a listener of our own, frame by frame, on a clock moved by hand.</summary>
public sealed class NetworkManagerTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock());
    private readonly NetworkManager network = new();
    /// <summary>
    /// Port 0 lets the system choose a free port, which Port reads back once the listener has
    /// started.
    /// </summary>
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly List<string> events = [];

    /// <summary>
    /// These handlers are added before those of a test, so an event is in the list before a test's
    /// own handler for it runs.
    /// </summary>
    public NetworkManagerTests()
    {
        listener.Start();
        NetworkManager.AddListener(MessageID.MSG_NETWORK_STATUS_NTY, data => events.Add("status " + (int)data.Status));
        NetworkManager.AddListener(MessageID.MSG_CHAT_MESSAGE_NTY, data => events.Add(data.Read<ChatMessageNty>().Content));
    }

    private int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    [Fact]
    public void Greets_first_then_tells_that_it_is_connected_and_numbers_its_frames()
    {
        // The callback runs before status 0 is told, so what it sends goes out as frame 1. The
        // role is set only afterwards, which is why the first target is 0 and the second 77.
        using var server = Connect(() =>
        {
            events.Add("callback");
            network.Send(MessageID.MSG_ROLE_LIST_REQ, new RoleListReq { LoginCode = 5 });
        });
        network.SetRoleID(77);
        network.Send(MessageID.MSG_HERO_LIST_REQ, new Msg_Request());

        var first = Receive(server);
        var second = Receive(server);

        Assert.Equal(["callback", "status 0"], events);
        Assert.Equal((MessageID.MSG_ROLE_LIST_REQ, 0ul, 1u), (first.Header.Id, first.Header.Target, first.Header.PacketIndex));
        Assert.Equal(5, MessageCodec.Deserialize<RoleListReq>(first.Body).LoginCode);
        Assert.Equal((MessageID.MSG_HERO_LIST_REQ, 77ul, 2u), (second.Header.Id, second.Header.Target, second.Header.PacketIndex));
        Assert.Empty(second.Body);
    }

    [Theory]
    [InlineData("127.0.0.1")]
    [InlineData("no host is called this")]
    public void Tells_when_no_connection_comes_about(string host)
    {
        // Read before the stop, since a stopped listener no longer tells the port it was given.
        int port = Port;
        listener.Stop();
        network.ConnectServer(host, port, () => events.Add("callback"));
        RunUntil("status 1");
        // The callback must not have run, and the failure is told once.
        Assert.Equal(["status 1"], events);
    }

    /// <summary>However a connection ends, the game hears of it once, after everything that still arrived.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("8888")]
    [InlineData("88888888 01000000 00000000 00000000 0000000000000000 00000000")]
    [InlineData("88888888 01000000 1C000100 00000000 0000000000000000 00000000")]
    [InlineData("88888888 BC860100 1C000000 00000000 0000000000000000 00000000")]
    public void Ends_with_one_status_2_after_the_last_message(string lastBytes)
    {
        using var server = Connect();
        Say(server, "hello");
        server.Send(Convert.FromHexString(lastBytes.Replace(" ", "")));
        // The two short cases are ended by the server: nothing more, or half of a header's first
        // word. After a whole header the server leaves its socket open, so the client has to end
        // the line itself.
        if (lastBytes.Length < 8)
            server.Shutdown(SocketShutdown.Both);

        RunUntil("status 2");
        // Further frames give a second status the chance to show itself.
        RunFrames(20);

        Assert.Equal(["status 0", "hello", "status 2"], events);
    }

    [Fact]
    public void A_failing_handler_stops_neither_the_others_nor_the_next_message()
    {
        // Stands between the constructor's handler and the third one, so each message passes a
        // failure halfway.
        NetworkManager.AddListener(MessageID.MSG_CHAT_MESSAGE_NTY, _ => throw new InvalidOperationException("on purpose"));
        NetworkManager.AddListener(MessageID.MSG_CHAT_MESSAGE_NTY, _ => events.Add("third"));
        using var server = Connect();
        Say(server, "a");
        Say(server, "b");

        RunUntil("b");

        Assert.Equal(["status 0", "a", "third", "b", "third"], events);
    }

    [Fact]
    public void Loses_nothing_when_the_server_is_faster_than_the_frames()
    {
        using var server = Connect();
        events.Clear();
        string[] texts = [.. Enumerable.Range(1, 3000).Select(i => i.ToString())];
        // All texts are sent before a single frame runs. Status 0 was cleared above, so the list
        // can be compared as a whole.
        foreach (string text in texts)
            Say(server, text);
        RunUntil("3000");
        Assert.Equal(texts, events);
    }

    [Fact]
    public void A_handler_that_always_sends_on_a_dead_line_does_not_hold_the_frame()
    {
        int calls = 0;
        NetworkManager.AddListener(MessageID.MSG_NETWORK_STATUS_NTY, data =>
        {
            calls++;
            // If a failed send called the handlers at once, this would call itself without end.
            // The time limit of RunUntil could not help, because it is checked between frames.
            network.Send(MessageID.MSG_HERO_LIST_REQ, new Msg_Request());
        });
        Connect().Dispose();
        RunUntil("status 2");
        Assert.InRange(calls, 1, 1000);
    }

    [Fact]
    public void Changes_servers_without_a_word_from_the_old_one_and_is_silent_once_closed()
    {
        using var old = Connect();
        events.Clear();
        using var server = Connect(() => events.Add("callback"));
        // Zero bytes mean that the client closed the old line in order; if it had stayed open, the
        // receive timeout would throw.
        Assert.Equal(0, old.Receive(new byte[1]));
        Assert.Equal(["callback", "status 0"], events);

        events.Clear();
        network.Close();
        network.Send(MessageID.MSG_HERO_LIST_REQ, new Msg_Request());
        RunFrames(20);
        Assert.Empty(events);

        // Takes no address: the server from before the close is used again, and our listener gets
        // the call.
        network.ReConnect(() => events.Add("again"));
        using var next = listener.AcceptSocket();
        RunUntil("status 0");
        Assert.Equal(["again", "status 0"], events);
    }

    [Fact]
    public void Tells_from_the_heartbeat_whether_the_server_still_answers()
    {
        using var server = Connect();
        events.Clear();

        // Just short of the ten seconds at which a heartbeat is due.
        RunFrames(1, 9.9);
        Assert.Empty(events);

        // Brings the clock to 10.0 and then 10.1 seconds.
        RunFrames(2, 0.1);
        Assert.Equal(MessageID.MSG_HEART_BEAT_REQ, Receive(server).Header.Id);
        server.Send(FrameCodec.Pack(MessageID.MSG_HEART_BEAT_ACK, new Msg_HeartBeatAck(), 0, 0, 1));
        // Messages arrive in order, so once this text is heard the answer to the heartbeat has
        // been handled.
        Say(server, "answered");
        RunUntil("answered");

        // Nobody answers from here on. The next beat still follows an answered one and tells 11;
        // the one after it finds no answer and tells 10.
        RunFrames(1, 10);
        RunFrames(1, 10);
        RunFrames(1);
        Assert.Equal(["status 11", "answered", "status 11", "status 10"], events);
    }

    public void Dispose()
    {
        network.OnClose();
        listener.Dispose();
        engine.Dispose();
    }

    /// <summary>
    /// AcceptSocket blocks while no frame runs, so connecting must not depend on OnUpdate. The
    /// timeout turns a message that never comes into an exception instead of a hang.
    /// </summary>
    private Socket Connect(Action? onConnect = null)
    {
        network.ConnectServer("127.0.0.1", Port, onConnect);
        var server = listener.AcceptSocket();
        server.ReceiveTimeout = 5000;
        RunUntil("status 0");
        return server;
    }

    private static void Say(Socket server, string text) =>
        server.Send(FrameCodec.Pack(MessageID.MSG_CHAT_MESSAGE_NTY, new ChatMessageNty { Content = text }, 0, 0, 1));

    /// <summary>
    /// The length in the header counts the header too, so the body is what remains; for a frame
    /// without a body there is nothing more to read.
    /// </summary>
    internal static Frame Receive(Socket server)
    {
        byte[] header = new byte[FrameHeader.Size];
        server.Receive(header);
        byte[] body = new byte[FrameHeader.Read(header).Length - FrameHeader.Size];
        if (body.Length > 0)
            server.Receive(body);
        return new Frame(FrameHeader.Read(header), body);
    }

    /// <summary>
    /// Looks at the whole list, so an entry from earlier ends the wait at once. Clear events before
    /// waiting for the same text again. The ten seconds are real time, as the engine's clock stands
    /// still here.
    /// </summary>
    private void RunUntil(string happened)
    {
        var patience = Stopwatch.StartNew();
        while (!events.Contains(happened) && patience.Elapsed < TimeSpan.FromSeconds(10))
            RunFrames(1);
        Assert.Contains(happened, events);
    }

    /// <summary>
    /// The short sleep gives the sockets real time to work. The engine goes first, so that OnUpdate
    /// sees the new time.
    /// </summary>
    private void RunFrames(int count, double seconds = 0)
    {
        for (int i = 0; i < count; i++)
        {
            Thread.Sleep(2);
            engine.RunFrame(seconds);
            network.OnUpdate();
        }
    }
}
