/*
 * Walks the tree of badge records depth first and reports repeated keys, children whose key
 * doesn't extend the parent's, widgets that findFault misses, and paths in RedPointConst without a
 * record. The walk fills the set of known keys as it goes, so the comparison with the constants
 * has to come after it. Problems collect in one list, placed by a text search for the key.
 */
using HotFix.Kestrav;

namespace ContentBuilder.Checks;

/// <summary>Looks for the widget of every badge, and holds the tree against the paths that code speaks of.</summary>
internal static class BadgeChecker
{
    public static IEnumerable<ContentProblem> Check(string file, string text, Func<string, string, string, string, string?> findFault)
    {
        string[] lines = text.Split('\n');
        HashSet<string> known = [];
        List<ContentProblem> problems = [];
        foreach (var record in RedPointSystem.Read(text))
            Check(record, parent: "");
        foreach (var field in typeof(RedPointConst).GetFields())
            if (field.GetRawConstantValue() is string path && !known.Contains(path))
                Report("[", $"the badge \"{path}\" is missing");
        return problems;

        void Check(RedPointUIConfig record, string parent)
        {
            string mark = $"\"key\": \"{record.key}\"";
            if (!known.Add(record.key))
                Report(mark, $"\"{record.key}\" stands there twice");
            // The last dot must sit right behind the parent: under "a.b", "a.b.c" passes with its
            // dot at 3, "a.b.c.d" fails with 5.
            if (parent.Length > 0 && (!record.key.StartsWith(parent + ".", StringComparison.Ordinal) || record.key.LastIndexOf('.') != parent.Length))
                Report(mark, $"\"{record.key}\" isn't a child of \"{parent}\"");
            if (record.nodeName.Length > 0 && findFault(record.panel, record.subPanel, record.nodeName, record.findNode) is { } missing)
                Report(mark, missing);
            foreach (var child in record.children ?? [])
                Check(child, record.key);
        }

        void Report(string mark, string message) =>
            problems.Add(new ContentProblem(file, Array.FindIndex(lines, line => line.Contains(mark, StringComparison.Ordinal)) + 1, message));
    }
}
