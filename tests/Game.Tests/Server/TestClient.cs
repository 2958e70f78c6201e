using System.Net.Sockets;

namespace GameTests.Server;

/// <summary>A client over a real socket that asks one thing at a time and keeps what the server says unasked.</summary>
internal sealed class TestClient : IDisposable
{
    private readonly Socket socket;
    private uint packetIndex;

    public TestClient(int port)
    {
        socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, ReceiveTimeout = 10_000 };
        socket.Connect("127.0.0.1", port);
    }

    public Socket Socket => socket;

    public List<Frame> Notices { get; } = [];

    public void Send(MessageID id, object request) => socket.Send(FrameCodec.Pack(id, request, 0, 0, ++packetIndex));

    public T Ask<T>(MessageID id, object request) where T : class, new()
    {
        Send(id, request);
        while (true)
        {
            var frame = Receive();
            if (frame.Header.Id == id + 1)
                return MessageCodec.Deserialize<T>(frame.Body);
            Notices.Add(frame);
        }
    }

    /// <summary>The last notice of that kind, once the server has answered everything.</summary>
    public T? Told<T>(MessageID id) where T : class, new()
    {
        Ask<Msg_HeartBeatAck>(MessageID.MSG_HEART_BEAT_REQ, new Msg_HeartBeatReq());
        var notice = Notices.LastOrDefault(frame => frame.Header.Id == id);
        Notices.Clear();
        return notice.Body is null ? null : MessageCodec.Deserialize<T>(notice.Body);
    }

    public Frame Receive()
    {
        byte[] start = ReceiveBytes(FrameHeader.Size);
        var header = FrameHeader.Read(start);
        return new Frame(header, ReceiveBytes((int)header.Length - FrameHeader.Size));
    }

    /// <summary>True once the server has closed the line.</summary>
    public bool IsClosedByServer()
    {
        try
        {
            byte[] buffer = new byte[4096];
            while (socket.Receive(buffer) > 0)
            {
            }
            return true;
        }
        catch (SocketException error)
        {
            return error.SocketErrorCode is SocketError.ConnectionReset;
        }
    }

    /// <summary>Ends the line as a crash does, without a word.</summary>
    public void Reset()
    {
        socket.LingerState = new LingerOption(true, 0);
        socket.Dispose();
    }

    public void Dispose() => socket.Dispose();

    private byte[] ReceiveBytes(int count)
    {
        byte[] bytes = new byte[count];
        for (int read = 0; read < count;)
        {
            int some = socket.Receive(bytes, read, count - read, SocketFlags.None);
            if (some == 0)
                throw new IOException("The server closed the line.");
            read += some;
        }
        return bytes;
    }
}
