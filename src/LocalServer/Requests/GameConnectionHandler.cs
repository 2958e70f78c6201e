/*
 * Runs three tasks for each connection: one copies bytes from the transport into a pipe, one cuts
 * frames from that pipe and hands them to the router, and one writes the queued answers. The pipe
 * lets requests that have arrived be handled even after the line breaks. When reading ends, by the
 * end of input or by an error, the queue is closed, the copying is awaited and the role directory
 * is told that the connection leaves.
 */
using System.IO.Pipelines;
using Engine;
using Microsoft.AspNetCore.Connections;

namespace LocalServer.Requests;

/// <summary>
/// Reads the requests of one connection and has them answered one by one, in order. Whoever sends what no client would send,
/// or nothing for long, is disconnected; nobody else notices.
/// </summary>
public sealed class GameConnectionHandler(
    RequestRouter router, RoleDirectory roles, ReconnectGate gate, ServerSettings settings, IHostApplicationLifetime lifetime) : ConnectionHandler, IServerPart
{
    /// <summary>Bytes that may wait for their turn.</summary>
    private const int LargestBacklog = 1024 * 1024;

    /// <summary>
    /// It limits three waits: for the next bytes, for the player to read his answers, and for the
    /// last answers to leave.
    /// </summary>
    private readonly TimeSpan patience = TimeSpan.FromSeconds(settings.LongestSilence);

    /// <summary>Who hasn't proved an account by then makes room for others, whatever he says.</summary>
    private readonly TimeSpan patienceWithStrangers = TimeSpan.FromSeconds(Math.Min(10, settings.LongestSilence));

    public override async Task OnConnectedAsync(ConnectionContext transport)
    {
        var connection = new Connection(transport);
        using var stopping = lifetime.ApplicationStopping.Register(() => connection.Abort("The server stops."));
        var writing = connection.WriteAsync(transport.Transport.Output);
        // What has arrived counts, also when the line breaks before its turn comes: the transport would throw it away.
        var received = new Pipe(new PipeOptions(pauseWriterThreshold: LargestBacklog, resumeWriterThreshold: LargestBacklog / 2));
        // Reading starts before receiving, because the callback below hands this task to the gate.
        var reading = ReadAsync(connection, received.Reader);
        var receiving = ReceiveAsync(transport.Transport.Input, received.Writer, () =>
        {
            if (connection.Role is { } role)
                gate.WaitFor(role, reading);
        });
        try
        {
            await reading;
            // Without this the writer would wait for more messages for ever; now it ends once the
            // queue is empty.
            connection.Finish();
            await writing.WaitAsync(patience);
        }
        catch (Exception error) when (error is InvalidDataException or TimeoutException)
        {
            Log.Warning($"Closed connection {transport.ConnectionId}: {error.Message}");
            connection.Abort(error.Message);
        }
        catch (Exception error) when (error is OperationCanceledException or IOException or ConnectionAbortedException)
        {
            connection.Abort("The other side is gone.");
        }
        finally
        {
            connection.Finish();
            // Completing the reader ends a copy that is paused on a full pipe; otherwise the next
            // line could wait for ever.
            received.Reader.Complete();
            await receiving;
            // By now reading has ended on every path, so no request of this connection is still
            // being handled.
            await roles.LeaveAsync(connection);
        }
    }

    private static async Task ReceiveAsync(PipeReader transport, PipeWriter received, Action ended)
    {
        try
        {
            await transport.CopyToAsync(received);
        }
        catch (Exception error) when (error is IOException or OperationCanceledException or ConnectionAbortedException)
        {
            // The line broke.
        }
        // The callback comes before Complete, so the gate is told before the reader can see the
        // end of the input.
        ended();
        received.Complete();
    }

    private async Task ReadAsync(Connection connection, PipeReader input)
    {
        uint? lastIndex = null;
        long opened = Environment.TickCount64;
        while (true)
        {
            // A stranger's time runs from the opening and isn't renewed by what he sends: after 4
            // of 10 seconds, 6 are left.
            var longest = connection.AccountId != 0 ? patience : patienceWithStrangers - TimeSpan.FromMilliseconds(Environment.TickCount64 - opened);
            var read = await ReadSomeAsync(input, longest);
            var received = read.Buffer;
            while (FrameCodec.TryCut(ref received, out var frame))
            {
                var header = frame.Header;
                if (!header.HasMagic)
                    throw new InvalidDataException($"{header.Id} has the magic number {header.Magic:x8}.");
                // The first packet may have any index; after 7 only 8 will do, so a repeated or
                // skipped packet closes the line.
                if (lastIndex is { } last && header.PacketIndex != last + 1)
                    throw new InvalidDataException($"{header.Id} is packet {header.PacketIndex} after {last}.");
                lastIndex = header.PacketIndex;
                await router.HandleAsync(connection, frame);
                await connection.WaitUntilReadAsync(patience);
            }
            // Marking everything as examined makes the next read wait for new bytes instead of
            // returning the same half frame at once.
            input.AdvanceTo(received.Start, received.End);
            // Tested only after the cutting, so that whole frames in the last read are still
            // answered.
            if (read.IsCompleted)
                return;
        }
    }

    private static async Task<ReadResult> ReadSomeAsync(PipeReader input, TimeSpan patience)
    {
        var reading = input.ReadAsync();
        // The time left may be negative, which WaitAsync rejects, or takes as endless at -1
        // millisecond; zero times out at once.
        return reading.IsCompletedSuccessfully ? reading.Result : await reading.AsTask().WaitAsync(patience > TimeSpan.Zero ? patience : TimeSpan.Zero);
    }
}
