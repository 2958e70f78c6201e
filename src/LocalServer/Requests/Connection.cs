using System.IO.Pipelines;
using System.Threading.Channels;
using Engine;
using Microsoft.AspNetCore.Connections;

namespace LocalServer.Requests;

/// <summary>One player's line. Messages leave in the order in which they were sent; sending never waits.</summary>
public sealed class Connection(ConnectionContext transport)
{
    /// <summary>Above this, the line's own requests wait until the player has read some answers.</summary>
    private const long ComfortableBacklog = 256 * 1024;

    /// <summary>Above this, the player has stopped reading.</summary>
    private const long LargestBacklog = 4 * 1024 * 1024;

    private static readonly TimeSpan Breath = TimeSpan.FromMilliseconds(10);

    private readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    private readonly Lock gate = new();
    private uint packetIndex;
    private long backlog;

    /// <summary>The account that proved itself on this line, by its password or a login code; 0 before.</summary>
    public ulong AccountId { get; set; }

    /// <summary>The world that the account chose; 0 before.</summary>
    public int ServerId { get; set; }

    /// <summary>The role that is being played here, if any.</summary>
    public Role? Role { get; internal set; }

    /// <summary>Nobody is at the other end any more.</summary>
    public bool IsGivenUp => transport.ConnectionClosed.IsCancellationRequested;

    /// <summary>When the player's client last said anything, were it a heartbeat.</summary>
    internal DateTimeOffset LastHeard { get; set; }

    public void Send(MessageID id, object message)
    {
        lock (gate)
        {
            byte[] frame;
            try
            {
                frame = FrameCodec.Pack(id, message, Role?.Id ?? 0, 0, ++packetIndex);
            }
            catch (InvalidOperationException tooLong)
            {
                Log.Exception(tooLong);
                return;
            }
            outgoing.Writer.TryWrite(frame);
            if (Interlocked.Add(ref backlog, frame.Length) > LargestBacklog)
                Abort("it doesn't read what it is sent");
        }
    }

    public void Abort(string reason) => transport.Abort(new ConnectionAbortedException(reason));

    /// <exception cref="TimeoutException">The player has read too little for too long.</exception>
    internal async Task WaitUntilReadAsync(TimeSpan patience)
    {
        // Nobody reads on a line that has closed; what it asked for before still happens.
        for (var waited = TimeSpan.Zero; Interlocked.Read(ref backlog) > ComfortableBacklog && !IsGivenUp; waited += Breath)
        {
            if (waited > patience)
                throw new TimeoutException("It doesn't read its answers.");
            await Task.Delay(Breath);
        }
    }

    internal async Task WriteAsync(PipeWriter output)
    {
        await foreach (byte[] frame in outgoing.Reader.ReadAllAsync(transport.ConnectionClosed))
        {
            await output.WriteAsync(frame, transport.ConnectionClosed);
            Interlocked.Add(ref backlog, -frame.Length);
        }
    }

    /// <summary>What was sent before still leaves.</summary>
    internal void Finish() => outgoing.Writer.TryComplete();
}
