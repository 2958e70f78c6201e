namespace ContentBuilder;

/// <summary>Arguments as "--name value" or "--name"; the others by their order.</summary>
public sealed class CommandLine
{
    private readonly Dictionary<string, string> options = new(StringComparer.Ordinal);

    public CommandLine(IReadOnlyList<string> arguments)
    {
        for (int i = 0; i < arguments.Count; i++)
        {
            if (!arguments[i].StartsWith("--", StringComparison.Ordinal))
                Words.Add(arguments[i]);
            else if (i + 1 < arguments.Count && !arguments[i + 1].StartsWith("--", StringComparison.Ordinal))
                options[arguments[i][2..]] = arguments[++i];
            else
                options[arguments[i][2..]] = "";
        }
    }

    public List<string> Words { get; } = [];

    /// <summary>The folder content/, the one of the project around unless told otherwise.</summary>
    public string ContentFolder => Text("content") ?? Path.Combine(Root, "content");

    /// <summary>The project's folder: the nearest one above that has a content/.</summary>
    public string Root
    {
        get
        {
            if (Text("content") is { } content)
                return Path.GetDirectoryName(Path.GetFullPath(content))!;
            for (var folder = new DirectoryInfo(Environment.CurrentDirectory); folder is not null; folder = folder.Parent)
                if (Directory.Exists(Path.Combine(folder.FullName, "content", "Art")))
                    return folder.FullName;
            throw new ArgumentException("There is no folder content/ here or above; name it with --content");
        }
    }

    /// <summary>Where finished assets are kept, for all copies of the project on this machine.</summary>
    public string CacheFolder => Text("cache") ?? Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Kestrav", "content-cache");

    public bool Has(string name) => options.ContainsKey(name);

    public string? Text(string name) => options.GetValueOrDefault(name);

    public string Required(string name) => Text(name) is { Length: > 0 } value ? value : throw new ArgumentException($"The option --{name} is missing");
}
