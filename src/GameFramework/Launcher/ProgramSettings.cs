using System.Globalization;
using System.Text.Json;

namespace GameFramework.Kestrav;

/// <summary>
/// What a build or a player may set from outside: a JSON file beside the program, and on top of it command-line options such
/// as <c>--ResUpdateType Update</c> or <c>--UseGM</c>. Everything has a default that plays on one machine.
/// </summary>
public sealed class ProgramSettings
{
    private static readonly JsonDocumentOptions Format = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>How the launcher finds its resources.</summary>
    public ResourceUpdateType ResUpdateType { get; set; } = ResourceUpdateType.Editor;

    public PathType LocalPathType { get; set; } = PathType.ReadOnly;

    public string ResUpdatePath { get; set; } = "";

    /// <summary>Shows the performance monitor.</summary>
    public bool DebugEnable { get; set; }

    public bool ConnectOuterServer { get; set; }

    public bool ConnectOtherServer { get; set; }

    public string OtherServerIp { get; set; } = "";

    public string OuterServerIp { get; set; } = "127.0.0.1";

    /// <summary>The server that is used when no switch names another. On this machine's own address the game starts it by itself.</summary>
    public string InterServerIp { get; set; } = "127.0.0.1";

    /// <summary>The login server's port. A server that the game starts by itself takes a free one.</summary>
    public int LoginPort { get; set; } = 9001;

    /// <summary>The port of update check, notices, reports and payments; free like the other.</summary>
    public int HttpPort { get; set; } = 8085;

    /// <summary>The password of accounts that chose none, and of those that a platform's SDK signs in.</summary>
    public string DefaultPassword { get; set; } = "271828";

    /// <summary>The game's page in the store, for players who like it; empty while it has none, like the next two.</summary>
    public string StoreUrl { get; set; } = "";

    /// <summary>Where the makers tell what is new.</summary>
    public string PageUrl { get; set; } = "";

    /// <summary>The invitation to the players' group chat.</summary>
    public string GroupChatUrl { get; set; } = "";

    public bool CloseGuide { get; set; }

    public bool UnlockAllFunctions { get; set; }

    public bool PrintErrorLog { get; set; }

    public bool UseSDK { get; set; }

    public bool SubmitLog { get; set; }

    public int Channel { get; set; } = 1;

    public bool ShowHealthNotice { get; set; }

    public bool UseGM { get; set; }

    /// <summary>The byte that scrambles bundle files; it must be the one they were built with.</summary>
    public byte BundleKey { get; set; } = 0x5A;

    /// <summary>The public key, in Base64, that the game logic's signature must verify with. Empty: the one that came with the build.</summary>
    public string ModuleKey { get; set; } = "";

    /// <summary>Where settings, roles and logs are kept; empty for the usual place of the player's system.</summary>
    public string DataFolder { get; set; } = "";

    /// <summary>Draws with the processor alone.</summary>
    public bool NoGpu { get; set; }

    /// <summary>Reads the file if there is one, then the options. A wrong name or value is refused with a sentence that says which.</summary>
    public static ProgramSettings Load(string path, IReadOnlyList<string> arguments)
    {
        var settings = new ProgramSettings();
        if (File.Exists(path))
            settings.ReadFile(path);
        for (int i = 0; i < arguments.Count; i++)
        {
            string name = arguments[i].TrimStart('-');
            bool hasValue = i + 1 < arguments.Count && !arguments[i + 1].StartsWith("--", StringComparison.Ordinal);
            settings.Apply(name, hasValue ? arguments[++i] : null);
        }
        return settings;
    }

    private void ReadFile(string path)
    {
        try
        {
            using var file = JsonDocument.Parse(File.ReadAllText(path), Format);
            foreach (var setting in file.RootElement.EnumerateObject())
                Apply(setting.Name, setting.Value.ToString());
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or VarnokException)
        {
            throw new VarnokException($"{path}: {error.Message}", error);
        }
    }

    private void Apply(string name, string? value)
    {
        var property = Array.Find(GetType().GetProperties(), p => p.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
            ?? throw new VarnokException($"There is no setting named \"{name}\"");
        try
        {
            var type = property.PropertyType;
            object parsed = type == typeof(bool) ? value is null || bool.Parse(value)
                : value is null ? throw new FormatException("it needs a value")
                : type.IsEnum ? Enum.Parse(type, value, ignoreCase: true)
                : Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
            property.SetValue(this, parsed);
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
        {
            throw new VarnokException($"The setting {property.Name} can't be \"{value}\": {error.Message}", error);
        }
    }
}
