namespace ContentBuilder.Tables;

/// <summary>The builder's commands for data tables.</summary>
internal static class TableCommands
{
    /// <summary>Prints what is wrong with the tables of a content folder.</summary>
    public static int Check(string content)
    {
        string folder = Path.Combine(content, "Tables");
        HashSet<string> textKeys = [.. Directory.GetFiles(Path.Combine(content, "Texts"), "*.txt")
            .SelectMany(File.ReadLines)
            .Select(line => line.Split("##")[0])];
        IReadOnlyList<ContentProblem> problems = TableChecker.Check(TableSource.ReadAll(folder), folder, textKeys);
        foreach (ContentProblem problem in problems)
            Console.Error.WriteLine(problem);
        return problems.Count == 0 ? 0 : 1;
    }
}
