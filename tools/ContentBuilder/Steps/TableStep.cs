using System.Text;
using ContentBuilder.Building;
using ContentBuilder.Tables;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>Ships the data tables, the written and the reckoned ones, and whatever lies below DataTable/ and Font/ as it is.</summary>
internal sealed class TableStep : IContentStep
{
    public void Plan(ContentPlan plan)
    {
        foreach (string file in (string[])[.. plan.Files("DataTable"), .. plan.Files("Font")])
            AddText(plan, Path.GetRelativePath(plan.Root, file).Replace('\\', '/'), File.ReadAllText(file));
        if (!Directory.Exists(plan.PathOf("Tables")))
            return;
        foreach (var table in TableSource.ReadAll(plan.PathOf("Tables")))
            AddText(plan, "DataTable/Config/" + table.Name, table.Text);
    }

    private static void AddText(ContentPlan plan, string path, string text) =>
        plan.Add(new ContentItem(path, AssetReader.Text, plan.Digest([], text), () => new BuiltContent(Encoding.UTF8.GetBytes(text))));
}
