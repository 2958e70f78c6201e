namespace ContentBuilder.Tables;

/// <summary>
/// Reckons the big tables from the designer's small ones. Reads the source folder and nothing else: the same sources
/// give the same tables.
/// </summary>
public static class TableGenerator
{
    /// <returns>The text of each generated table by its file name, such as "a_type_hero.txt".</returns>
    public static IReadOnlyDictionary<string, string> GenerateAll(string sourceFolder)
    {
        var source = new DesignerSource(sourceFolder);
        Dictionary<string, string> tables = [];
        foreach ((string name, var table) in HeroTables.Generate(source)
            .Concat(GrowthTables.Generate(source))
            .Concat(SkillTables.Generate(source))
            .Concat(StageTables.Generate(source))
            .Concat(PlayerLevelTables.Generate(source))
            .Concat(ObjectTables.Generate(source))
            .Concat(ArtifactTables.Generate(source))
            .Concat(DropTables.Generate(source))
            .Concat(ModeTables.Generate(source)))
        {
            tables.Add(name, table.ToString());
        }

        return tables;
    }
}
