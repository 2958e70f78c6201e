namespace GameTests;

/// <summary>Finds the files that the repository holds beside the code.</summary>
internal static class Repository
{
    public static string Root { get; } = FindRoot(AppContext.BaseDirectory);

    public static string[] ReadLines(string path) => File.ReadAllLines(Path.Combine(Root, path));

    private static string FindRoot(string folder) =>
        File.Exists(Path.Combine(folder, "Kestrav.slnx")) ? folder : FindRoot(Path.GetDirectoryName(folder)!);
}
