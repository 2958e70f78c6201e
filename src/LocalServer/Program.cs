/*
 * Starts the server, prints its ports and waits until it stops, then turns the outcome into the
 * exit code: 0 for a normal or cancelled end, the fault's number for a ServerException. One
 * cancellation token ends both the wait between start attempts and the running server.
 */
using Engine;
using LocalServer;

try
{
    var settings = ServerSettings.Read(args);
    var ending = new CancellationTokenSource();
    if (settings.ParentPipe)
        _ = Task.Run(() =>
        {
            // Read gives -1 once the other end of the pipe is closed; whatever arrives before that
            // is thrown away.
            while (Console.In.Read() >= 0)
            {
            }
            ending.Cancel();
        });

    await using var server = await StartAsync(settings, ending.Token);
    using var log = new LogFile(Path.Combine(settings.DataFolder, "server.log"));
    using var stopping = ending.Token.Register(server.Stop);
    var ports = server.Ports;
    Console.WriteLine($"Ready on {ports.Address}: login {ports.Login}, game {ports.Game}, http {ports.Http}");
    await server.Stopped;
    return 0;
}
catch (ServerException error)
{
    Console.Error.WriteLine(error.Message);
    return (int)error.Fault;
}
catch (OperationCanceledException)
{
    return 0;
}

// The server of a game that was killed a moment ago may still be ending. This one takes its place.
static async Task<GameServer> StartAsync(ServerSettings settings, CancellationToken ending)
{
    string said = "";
    while (true)
    {
        try
        {
            return await GameServer.StartAsync(settings);
        }
        catch (ServerException error) when (settings.ParentPipe && error.MayPass)
        {
            if (error.Message != said)
                Console.Error.WriteLine(said = error.Message);
            await Task.Delay(TimeSpan.FromSeconds(1), ending);
        }
    }
}
