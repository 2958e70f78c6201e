using System.Net;
using System.Reflection;
using Engine;

namespace LocalServer;

/// <summary>
/// What can be set from outside, as command-line options such as <c>--LoginPort 9001</c>. The defaults play on one machine.
/// A port of 0 takes a free one.
/// </summary>
public sealed class ServerSettings
{
    private const BindingFlags Options = BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Instance;

    /// <summary>Passwords travel in the clear, so only addresses of this machine itself are taken.</summary>
    public string Address { get; set; } = "127.0.0.1";

    public int LoginPort { get; set; } = 9001;

    public int GamePort { get; set; } = 9002;

    /// <summary>The port of the update check, notices and reports.</summary>
    public int HttpPort { get; set; } = 8085;

    /// <summary>Where accounts and roles are kept.</summary>
    public string DataFolder { get; set; } = Path.Combine(DataFolders.ForUser("Kestrav").Persistent, "Server");

    /// <summary>Programs below this version are sent to <see cref="StoreUrl"/>, since no pack can renew the program itself.</summary>
    public string OldestVersion { get; set; } = "";

    public string StoreUrl { get; set; } = "";

    /// <summary>The game's data tables, as they ship.</summary>
    public string TableFolder { get; set; } = Path.Combine(AppContext.BaseDirectory, "Tables");

    /// <summary>Ends the server when its standard input closes, as it does when the process that started it ends.</summary>
    public bool ParentPipe { get; set; }

    /// <summary>Answers only when what has changed is on the disk, so that it outlives a power cut. Tests don't wait for that.</summary>
    public bool WaitsForDisk { get; set; } = true;

    /// <summary>How hard new passwords are made to guess for whoever steals the data folder. It costs the same at every login.</summary>
    public int PasswordRounds { get; set; } = 210_000;

    /// <summary>Obeys the commands of the game's test panel.</summary>
    public bool TestCommands { get; set; }

    /// <summary>Refuses what nobody can have played so fast. Tests that play hours in no time do without.</summary>
    public bool ChecksPace { get; set; } = true;

    /// <summary>Lets invented players do things of their own accord, such as asking to join a guild. Tests that count on calm do without.</summary>
    public bool HasNews { get; set; } = true;

    /// <summary>Seconds after which a connection that says nothing is closed. The game says something every ten seconds.</summary>
    public double LongestSilence { get; set; } = 60;

    public IPAddress BoundAddress => IPAddress.TryParse(Address, out var address) && IPAddress.IsLoopback(address)
        ? address
        : throw new ServerException($"The server listens on this machine only: {Address} is no address like 127.0.0.1.");

    /// <exception cref="ServerException">An option is unknown or can't have that value.</exception>
    public static ServerSettings Read(string[] options)
    {
        var given = new ConfigurationBuilder().AddCommandLine(options).Build();
        if (given.AsEnumerable().FirstOrDefault(option => typeof(ServerSettings).GetProperty(option.Key, Options) is not { CanWrite: true }).Key is { } unknown)
            throw new ServerException($"There is no option --{unknown}.");
        try
        {
            return given.Get<ServerSettings>() ?? new();
        }
        catch (InvalidOperationException error)
        {
            throw new ServerException(error.Message, error);
        }
    }
}
