using Engine;
using LocalServer;

try
{
    var settings = ServerSettings.Read(args);
    await using var server = await GameServer.StartAsync(settings);
    using var log = new LogFile(Path.Combine(settings.DataFolder, "server.log"));
    if (settings.ParentPipe)
        _ = Task.Run(() =>
        {
            while (Console.In.Read() >= 0)
            {
            }
            server.Stop();
        });

    var ports = server.Ports;
    Console.WriteLine($"Ready on {ports.Address}: login {ports.Login}, game {ports.Game}, http {ports.Http}");
    await server.Stopped;
    return 0;
}
catch (ServerException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
