using System.Reflection;

namespace HotFix.Kestrav;

/// <summary>Every table file of the game with its row class, for tools that go through all of them.</summary>
public static class TableCatalog
{
    public static IReadOnlyDictionary<string, Type> RowTypes { get; } = typeof(TableCatalog).Assembly.GetTypes()
        .Select(type => (Type: type, Table: type.GetCustomAttribute<TableAttribute>()))
        .Where(entry => entry.Table is not null)
        .ToDictionary(entry => entry.Table!.File, entry => entry.Type);
}
