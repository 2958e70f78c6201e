using System.Text;
using ContentBuilder.Building;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>
/// Joins the files of Texts/ into the one table that the game reads, in the languages' order: key, Chinese, traditional
/// Chinese, English. The first line of each file is its header; lines that begin with "#" or "/" are notes.
/// </summary>
internal sealed class TextStep : IContentStep
{
    private const string Header = "key##Chinese##ChineseTraditional##English";
    private const int Fields = 4;

    public void Plan(ContentPlan plan)
    {
        string[] files = plan.Files("Texts", "*.txt");
        if (files.Length == 0)
            return;
        var table = new StringBuilder(Header).Append('\n');
        var places = new Dictionary<string, (string File, int Line)>(StringComparer.Ordinal);
        foreach (string file in files)
        {
            int number = 0;
            foreach (string line in File.ReadLines(file))
            {
                if (++number == 1 || line.Length == 0 || line[0] is '#' or '/')
                    continue;
                string[] fields = line.Split("##");
                if (fields.Length != Fields)
                    plan.Problems.Add(new ContentProblem(file, number, $"a text needs a key and {Fields - 1} languages with \"##\" between them, not {fields.Length} parts"));
                else if (!places.TryAdd(fields[0], (file, number)))
                    plan.Problems.Add(new ContentProblem(file, number, $"the text \"{fields[0]}\" already stands in {places[fields[0]].File}({places[fields[0]].Line})"));
                table.Append(line).Append('\n');
            }
        }
        plan.Names.TextKeys.UnionWith(places.Keys);
        byte[] bytes = Encoding.UTF8.GetBytes(table.ToString());
        plan.Add(new ContentItem("DataTable/localization/localization.txt", AssetReader.Text, plan.Digest(files), () => new BuiltContent(bytes)));
    }
}
