namespace Engine;

/// <summary>Where a running game reads and writes.</summary>
/// <param name="Install">What came with the program; only read.</param>
/// <param name="Persistent">What the player keeps: settings, downloads, roles.</param>
/// <param name="Temporary">What may vanish between two runs.</param>
public sealed record DataFolders(string Install, string Persistent, string Temporary)
{
    /// <summary>The folders of a program for this user of the machine.</summary>
    public static DataFolders ForUser(string programName)
    {
        // Whether it can be written is found out, and told, when something is.
        string data = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        if (data.Length == 0)
            data = Path.Combine(Path.GetTempPath(), Environment.UserName);
        return new DataFolders(
            AppContext.BaseDirectory,
            Path.Combine(data, programName),
            Path.Combine(Path.GetTempPath(), $"{programName}-{Environment.UserName}"));
    }

    /// <summary>The same program with all that it writes below one folder of the caller's.</summary>
    public static DataFolders Below(string folder) =>
        new(AppContext.BaseDirectory, Path.Combine(folder, "data"), Path.Combine(folder, "temporary"));
}
