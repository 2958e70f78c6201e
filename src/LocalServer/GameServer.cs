/*
 * Builds and runs the web application that holds the server's parts and its three listeners.
 * StartAsync registers the services, creates the router, maps the web pages, opens the ports and
 * only then fills BoundPorts, from which other parts read the real addresses. Stop merely asks for
 * the shutdown that Stopped waits for; DisposeAsync stops the application and releases it.
 */
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Core;

namespace LocalServer;

/// <summary>Login server, game server and web server of one machine, in one process and on one file.</summary>
public sealed class GameServer : IAsyncDisposable
{
    private readonly WebApplication app;

    private GameServer(WebApplication app) => this.app = app;

    public BoundPorts Ports => app.Services.GetRequiredService<BoundPorts>();

    /// <summary>Ends when somebody has asked the server to stop.</summary>
    public Task Stopped => app.WaitForShutdownAsync();

    /// <exception cref="ServerException">It can't run, and says why.</exception>
    public static async Task<GameServer> StartAsync(ServerSettings settings, TimeProvider? clock = null, Random? random = null)
    {
        // An empty builder brings no web server, routing or logging of its own, so what is needed
        // is added by hand below.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        var services = builder.Services;
        services.AddRoutingCore();
        services.AddSingleton(settings);
        services.AddSingleton(new MovableClock(clock ?? TimeProvider.System));
        // Forwards to the one MovableClock, so whoever asks for a TimeProvider sees the same time
        // as whoever holds the clock itself.
        services.AddSingleton<TimeProvider>(provider => provider.GetRequiredService<MovableClock>());
        services.AddSingleton(random ?? Random.Shared);
        services.AddSingleton(_ => new Database(Path.Combine(settings.DataFolder, "players.db"), settings.WaitsForDisk));
        AddParts(services);
        // Resolves the registered singleton, so the host runs the same DailyCopy that other parts
        // would get.
        services.AddHostedService(static provider => provider.GetRequiredService<DailyCopy>());

        // Kept to read the ports after the start: a configured port 0 lets the system choose, and
        // the endpoint then holds the chosen number. They are null until Kestrel's options are
        // configured.
        ListenOptions? login = null, game = null, http = null;
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxConcurrentConnections = 2000;
            // 262,144 bytes. This bounds HTTP bodies only; the login and game ports hand their raw
            // connections to GameConnectionHandler.
            kestrel.Limits.MaxRequestBodySize = 256 * 1024;
            kestrel.Listen(settings.BoundAddress, settings.LoginPort, options => (login = options).UseConnectionHandler<GameConnectionHandler>());
            kestrel.Listen(settings.BoundAddress, settings.GamePort, options => (game = options).UseConnectionHandler<GameConnectionHandler>());
            kestrel.Listen(settings.BoundAddress, settings.HttpPort, options => http = options);
        });

        var app = builder.Build();
        try
        {
            // What can fail fails now and not at the first player.
            app.Services.GetRequiredService<RequestRouter>();
            foreach (var pages in app.Services.GetServices<IWebPages>())
                pages.Map(app);
            await app.StartAsync();
        }
        catch (IOException error)
        {
            // No GameServer exists yet that could own the application, so it must be disposed here
            // before the error goes on.
            await app.DisposeAsync();
            throw new ServerException($"A port is taken: {error.Message}", error) { MayPass = true };
        }
        catch
        {
            await app.DisposeAsync();
            throw;
        }

        var server = new GameServer(app);
        // This is the shared singleton, so filling it here also informs ServerListFeature, which
        // sends the game port to clients.
        var ports = server.Ports;
        (ports.Address, ports.Login, ports.Game, ports.Http) =
            (settings.Address, login!.IPEndPoint!.Port, game!.IPEndPoint!.Port, http!.IPEndPoint!.Port);
        return server;
    }

    /// <summary>A part of the running server, for tests that look behind the protocol.</summary>
    internal T Part<T>() where T : class, IServerPart => app.Services.GetRequiredService<T>();

    public void Stop() => app.Lifetime.StopApplication();

    public async ValueTask DisposeAsync()
    {
        await app.StopAsync();
        await app.DisposeAsync();
    }

    /// <summary>Registers every part of the server, also under its interfaces.</summary>
    private static void AddParts(IServiceCollection services)
    {
        var ownTypes = typeof(GameServer).Assembly.GetTypes();
        foreach (var type in ownTypes.Where(type => type.IsClass && type.IsAssignableTo(typeof(IServerPart))))
        {
            services.AddSingleton(type);
            // The interfaces lead to the same single object instead of making a second one.
            // Intersecting with this assembly's types leaves out foreign interfaces such as
            // IDisposable.
            foreach (var face in type.GetInterfaces().Intersect(ownTypes))
                services.AddSingleton(face, provider => provider.GetRequiredService(type));
        }
    }
}
