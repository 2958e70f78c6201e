using System.IO.Pipelines;
using System.Net.Sockets;
using System.Threading.Channels;

namespace HotFix.Kestrav;

/// <summary>
/// One TCP connection to a server, from its first attempt to its end; a new connection takes a new client. Works on threads of
/// its own and puts what happens into the inbox: status 0 when the connection stands, or 1 when it doesn't come about, then
/// every frame in order, and one status 2 at the end, however it ends. After <see cref="Close"/> no status follows.
/// </summary>
public sealed class NetworkClient(string ip, int port, ChannelWriter<MessageRecvData> inbox)
{
    private const int SocketBufferSize = 524_288;
    private const int ReadSize = 65_536;

    /// <summary>Milliseconds that a closed connection has for its last words.</summary>
    private const int Farewell = 500;

    private readonly TcpClient tcp = new();
    private readonly CancellationTokenSource ending = new();
    private readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    private volatile bool isUp;
    private int hasEnded;

    public string Ip => ip;

    public int Port => port;

    /// <summary>Called once on the main thread when the connection stands, before anybody else hears of it.</summary>
    public Action? OnConnectSuccess { get; internal set; }

    /// <summary>True once the owner has closed the connection: nobody wants to hear of it any more.</summary>
    public bool IsClosed { get; private set; }

    public bool IsConnectOK() => isUp && !IsClosed && Volatile.Read(ref hasEnded) == 0;

    /// <summary>Starts the connection and returns at once. To be called once.</summary>
    public void Connect() => Task.Run(ConnectAsync);

    /// <summary>Queues one whole frame. Frames leave in this order, one write at a time.</summary>
    public void AddPacket(byte[] bytes) => outgoing.Writer.TryWrite(bytes);

    /// <summary>Ends the connection as soon as everything that was queued has left.</summary>
    public void Close()
    {
        IsClosed = true;
        if (isUp && outgoing.Writer.TryComplete())
            ending.CancelAfter(Farewell);
        else
            End();
    }

    /// <summary>Ends a connection that can't be relied on; its status tells of it, as if it had broken by itself.</summary>
    public void Break()
    {
        if (End())
            _ = ReportAsync(EConnectStatus.ESC_DISCONNECT);
    }

    private async Task ConnectAsync()
    {
        NetworkStream stream;
        try
        {
            await tcp.ConnectAsync(ip, port, ending.Token);
            tcp.NoDelay = true;
            tcp.ReceiveBufferSize = tcp.SendBufferSize = SocketBufferSize;
            stream = tcp.GetStream();
        }
        catch (Exception e)
        {
            EXDebug.Log("close : OnConnect 0000000000000 " + e);
            End();
            await ReportAsync(EConnectStatus.ECS_FAILURE);
            return;
        }

        isUp = true;
        await ReportAsync(EConnectStatus.ECS_SUCCESSED);
        _ = EndAfterAsync(ReadAsync(stream), "OnAsyncRead 444444444444444444444444444 err:");
        _ = EndAfterAsync(WriteAsync(stream), "OnAsyncWrite:EndWrite");
    }

    private async Task ReadAsync(NetworkStream stream)
    {
        var reader = PipeReader.Create(stream, new StreamPipeReaderOptions(bufferSize: ReadSize));
        while (true)
        {
            var read = await reader.ReadAsync(ending.Token);
            var received = read.Buffer;
            while (FrameCodec.TryCut(ref received, out var frame))
            {
                var header = frame.Header;
                if (header.Id == MessageID.MSG_NETWORK_STATUS_NTY)
                    throw new InvalidDataException("A server can't tell how the connection stands.");
                await inbox.WriteAsync(new(this, header.Id, header.Target, header.UserData, frame.Body), ending.Token);
            }
            if (read.IsCompleted)
                return;
            reader.AdvanceTo(received.Start, received.End);
        }
    }

    private async Task WriteAsync(NetworkStream stream)
    {
        await foreach (byte[] frame in outgoing.Reader.ReadAllAsync(ending.Token))
            await stream.WriteAsync(frame, ending.Token);
    }

    /// <summary>Reading and writing live and die together; the first of them to stop says so.</summary>
    private async Task EndAfterAsync(Task work, string failure)
    {
        string reason = "OnAsyncRead socket closed by server!";
        try
        {
            await work;
        }
        catch (Exception e)
        {
            reason = failure + e.Message;
        }
        if (!End())
            return;
        EXDebug.Log(reason);
        await ReportAsync(EConnectStatus.ESC_DISCONNECT);
    }

    /// <summary>False when somebody else has ended it before.</summary>
    private bool End()
    {
        if (Interlocked.Exchange(ref hasEnded, 1) != 0)
            return false;
        ending.Cancel();
        tcp.Dispose();
        return true;
    }

    private async Task ReportAsync(EConnectStatus status)
    {
        if (!IsClosed)
            await inbox.WriteAsync(MessageRecvData.OfStatus(this, status));
    }
}
