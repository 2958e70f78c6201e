/*
 * Checks the table of guides against the table of their steps, and both against the constants that
 * the game's code declares for triggers and step endings. Check first goes through the guides,
 * then through the steps in file order, where FindFaults judges a single step and asks findFault
 * about the widget it points at. The results are lazy: parsing and widget lookups happen while the
 * caller enumerates, so whatever findFault relies on must live until then.
 */
using System.Reflection;
using ContentBuilder.Tables;
using HotFix.Kestrav;

namespace ContentBuilder.Checks;

/// <summary>Walks through every guide as a player would: what starts it, what each step points at, and whether the player can do what ends it.</summary>
internal static class GuideChecker
{
    private static readonly HashSet<string> Triggers = ReadConstants(typeof(GuideTriggerConst));
    private static readonly HashSet<string> Steps = ReadConstants(typeof(GuideStepConst));

    /// <summary>Things that happen without a touch of the player's on this screen.</summary>
    private static readonly HashSet<string> Events =
    [
        GuideStepConst.OPEN_REWARD_POP_WIN, GuideStepConst.OPEN_UNLOCK_REWARD_POP_WIN, GuideStepConst.OPEN_EGG_REWARD_POP_WIN,
    ];

    public static IEnumerable<ContentProblem> Check(TableSource guides, TableSource steps, Func<string, string, string, string, string?> findFault)
    {
        var stepRows = DataTable<GuideStepConfig>.Parse(steps.Text).GetAllDataRows();
        foreach (var (guide, line) in WithLines(guides))
        {
            if (!Triggers.Contains(guide.trigger))
                yield return new ContentProblem(guides.Path, line, $"nothing in the game triggers \"{guide.trigger}\"");
            if (stepRows.All(step => step.guide != guide.ID))
                yield return new ContentProblem(guides.Path, line, "the guide has no steps");
        }

        // Starting from 0 means that the first id must be positive. The last id is taken over even
        // after a fault, so 1, 5, 3, 4 brings one report, for 3, and not a second for 4.
        int last = 0;
        foreach (var step in stepRows)
        {
            int line = FindLine(steps, step.ID);
            foreach (string fault in FindFaults(step, findFault))
                yield return new ContentProblem(steps.Path, line, fault);
            if (step.ID <= last)
                yield return new ContentProblem(steps.Path, line, "the ids of steps must grow: the game tells by them what the player has done");
            last = step.ID;
        }
    }

    private static IEnumerable<string> FindFaults(GuideStepConfig step, Func<string, string, string, string, string?> findFault)
    {
        string ending = step.stepFinishedEvent;
        // An unknown ending doesn't stop the checks below, so a step without a target can get two
        // faults for the same ending.
        if (!Steps.Contains(ending))
            yield return $"nothing in the game ends a step with \"{ending}\"";
        if (!GuideTarget.Has(step))
        {
            // Without a target the step can still end by CLICK_GUIDE or by one of the events that
            // need no touch here.
            if (ending != GuideStepConst.CLICK_GUIDE && !Events.Contains(ending))
                yield return $"nothing is lit, so the player can't do \"{ending}\"";
            yield break;
        }
        // The pieces that screens share are known to the running game only.
        if (step.ui_component == 0 && findFault(step.UI, Name(step.subUi), Name(step.highLightArea), Name(step.FullPath)) is { } missing)
            yield return missing;
    }

    /// <summary>
    /// Turns a cell that counts as unset into the empty string, which findFault takes as "not
    /// given".
    /// </summary>
    private static string Name(string cell) => GuideTarget.IsSet(cell) ? cell : "";

    private static IEnumerable<(GuideConfig Guide, int Line)> WithLines(TableSource guides) =>
        DataTable<GuideConfig>.Parse(guides.Text).GetAllDataRows().Select(guide => (guide, FindLine(guides, guide.ID)));

    private static int FindLine(TableSource table, int id) =>
        Array.FindIndex(table.Text.Split('\n'), line => line.StartsWith($"{id},", StringComparison.Ordinal)) + 1;

    /// <summary>
    /// Works only for types whose public static fields are string constants; another kind of field
    /// would throw while this class is being initialised.
    /// </summary>
    private static HashSet<string> ReadConstants(Type type) =>
        [.. type.GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetRawConstantValue()!)];
}
