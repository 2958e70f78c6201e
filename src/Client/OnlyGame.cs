using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Client;

/// <summary>
/// Lets one game play on a data folder: two would undo each other's settings and throw each other out. A second one calls the
/// first one's window up and ends.
/// </summary>
internal sealed class OnlyGame : IDisposable
{
    private const int Patience = 2000;

    /// <summary>How Linux, macOS and Windows say that another program holds a file.</summary>
    private static readonly int[] Held = [11, 35, unchecked((int)0x80070020)];

    private readonly FileStream? hold;
    private readonly CancellationTokenSource ending = new();
    private readonly Task listening;

    private OnlyGame(FileStream? hold, string name)
    {
        this.hold = hold;
        listening = hold is null ? Task.CompletedTask : Task.Run(() => Listen(name));
    }

    /// <summary>Somebody has started the game again. Raised on a thread of its own.</summary>
    public event Action? Called;

    /// <summary>Null when another game plays on the folder.</summary>
    /// <param name="hasAnswered">Whether that one has been called; else it hangs.</param>
    public static OnlyGame? TryBegin(string folder, out bool hasAnswered)
    {
        string name = "kestrav-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder))))[..16];
        hasAnswered = false;
        try
        {
            Directory.CreateDirectory(folder);
            return new OnlyGame(new FileStream(Path.Combine(folder, "game.lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None), name);
        }
        catch (IOException error) when (Held.Contains(error.HResult))
        {
            hasAnswered = Call(name);
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Where nothing can be written, nothing can be undone either. The player is told of it later.
            return new OnlyGame(null, name);
        }
    }

    public void Dispose()
    {
        ending.Cancel();
        listening.Wait();
        ending.Dispose();
        hold?.Dispose();
    }

    private static bool Call(string name)
    {
        try
        {
            using var patience = new CancellationTokenSource(Patience);
            using var pipe = new NamedPipeClientStream(".", name, PipeDirection.In, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
            pipe.Connect(Patience);
            // A game that was stopped is still connected to, but says nothing.
            return pipe.ReadAsync(new byte[1], patience.Token).AsTask().GetAwaiter().GetResult() > 0;
        }
        catch (Exception error) when (error is IOException or TimeoutException or UnauthorizedAccessException or OperationCanceledException)
        {
            return false;
        }
    }

    private async Task Listen(string name)
    {
        try
        {
            while (true)
            {
                await using var pipe = new NamedPipeServerStream(name, PipeDirection.Out, 1, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
                await pipe.WaitForConnectionAsync(ending.Token);
                Called?.Invoke();
                await Answer(pipe);
            }
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A second game couldn't call this one: {error.Message}");
        }
    }

    private async Task Answer(NamedPipeServerStream pipe)
    {
        try
        {
            await pipe.WriteAsync(new byte[1], ending.Token);
        }
        catch (IOException)
        {
            // It has gone already.
        }
    }
}
