namespace ContentBuilder.Tables;

/// <summary>The builder's commands for data tables.</summary>
internal static class TableCommands
{
    /// <summary>Prints what is wrong with the tables of a content folder.</summary>
    public static int Check(string content)
    {
        var problems = TableChecker.CheckContent(content);
        foreach (var problem in problems)
            Console.Error.WriteLine(problem);
        return problems.Count == 0 ? 0 : 1;
    }

    /// <summary>Writes every table as it ships, for a server or for a look at the reckoned ones.</summary>
    public static int Write(string content, string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var table in TableSource.ReadAll(Path.Combine(content, "Tables")))
            File.WriteAllText(Path.Combine(folder, table.Name), table.Text);
        return 0;
    }
}
