/*
 * Reads the tables of guides, steps and badges from the paths in the build's plan and hands both
 * checkers the same ViewWidgets, so that they share its loaded templates.
 */
using ContentBuilder.Building;
using ContentBuilder.Tables;

namespace ContentBuilder.Checks;

/// <summary>Holds the widgets that guides and badges name against the templates.</summary>
internal static class NamedWidgetChecker
{
    public static IReadOnlyList<ContentProblem> Check(ContentBuild build)
    {
        var plan = build.Plan;
        using var widgets = new ViewWidgets(build);
        string badges = plan.PathOf("DataTable/UI/RedPoint.txt");
        // Spreading into a list runs the lazy guide check here, before the widgets and their
        // engine are disposed.
        return
        [
            .. GuideChecker.Check(Read("a_type_rookie_guide.txt"), Read("c_type_rookie_steps.txt"), widgets.FindFault),
            .. BadgeChecker.Check(badges, File.ReadAllText(badges), widgets.FindFault),
        ];

        TableSource Read(string table)
        {
            string path = plan.PathOf("Tables/" + table);
            return new TableSource(path, File.ReadAllText(path));
        }
    }
}
