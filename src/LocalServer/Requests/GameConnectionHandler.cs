using System.IO.Pipelines;
using Engine;
using Microsoft.AspNetCore.Connections;

namespace LocalServer.Requests;

/// <summary>
/// Reads the requests of one connection and has them answered one by one, in order. Whoever sends what no client would send,
/// or nothing for long, is disconnected; nobody else notices.
/// </summary>
public sealed class GameConnectionHandler(
    RequestRouter router, RoleDirectory roles, ServerSettings settings, IHostApplicationLifetime lifetime) : ConnectionHandler, IServerPart
{
    private readonly TimeSpan patience = TimeSpan.FromSeconds(settings.LongestSilence);

    public override async Task OnConnectedAsync(ConnectionContext transport)
    {
        var connection = new Connection(transport);
        using var stopping = lifetime.ApplicationStopping.Register(() => connection.Abort("The server stops."));
        var writing = connection.WriteAsync(transport.Transport.Output);
        try
        {
            await ReadAsync(connection, transport);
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
            await roles.LeaveAsync(connection);
        }
    }

    private async Task ReadAsync(Connection connection, ConnectionContext transport)
    {
        var input = transport.Transport.Input;
        uint? lastIndex = null;
        while (true)
        {
            var read = await ReadSomeAsync(input, transport);
            var received = read.Buffer;
            while (FrameCodec.TryCut(ref received, out var frame))
            {
                var header = frame.Header;
                if (!header.HasMagic)
                    throw new InvalidDataException($"{header.Id} has the magic number {header.Magic:x8}.");
                if (lastIndex is { } last && header.PacketIndex != last + 1)
                    throw new InvalidDataException($"{header.Id} is packet {header.PacketIndex} after {last}.");
                lastIndex = header.PacketIndex;
                await router.HandleAsync(connection, frame);
                await connection.WaitUntilReadAsync(patience);
            }
            input.AdvanceTo(received.Start, received.End);
            if (read.IsCompleted)
                return;
        }
    }

    private async Task<ReadResult> ReadSomeAsync(PipeReader input, ConnectionContext transport)
    {
        var reading = input.ReadAsync(transport.ConnectionClosed);
        return reading.IsCompletedSuccessfully ? reading.Result : await reading.AsTask().WaitAsync(patience);
    }
}
