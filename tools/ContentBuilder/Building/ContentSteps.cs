using ContentBuilder.Steps;

namespace ContentBuilder.Building;

/// <summary>All steps in their order: a step may use the names that earlier ones brought.</summary>
public static class ContentSteps
{
    /// <summary>Templates come last, because they refer to all else.</summary>
    private static readonly IContentStep[] All =
    [
        new AtlasStep(),
        new TextureStep(),
        new BackdropStep(),
        new TextStep(),
        new TableStep(),
        new SoundStep(),
        new FigureStep(),
        new EffectStep(),
        new SkillEffectStep(),
        new TemplateStep(),
    ];

    /// <param name="key">Signs the game logic; without it that is left out.</param>
    public static ContentPlan Plan(string contentFolder, SigningKey? key = null, bool hasShortMusic = false)
    {
        var plan = new ContentPlan(contentFolder) { HasShortMusic = hasShortMusic };
        foreach (var step in key is null ? All : [new GameLogicStep(key), .. All])
        {
            try
            {
                step.Plan(plan);
            }
            catch (ContentException fault)
            {
                plan.Problems.Add(new ContentProblem(fault.File, fault.Line, fault.Text));
            }
        }
        RefuseFoldersAsBundles(plan);
        return plan;
    }

    /// <summary>A bundle is a file, so no other bundle can lie below its name.</summary>
    private static void RefuseFoldersAsBundles(ContentPlan plan)
    {
        var bundles = plan.Items.GroupBy(item => item.Bundle).ToList();
        foreach (var group in bundles)
            if (bundles.Find(other => other.Key.StartsWith(group.Key + "/", StringComparison.Ordinal)) is { } below)
                plan.Problems.Add(new ContentProblem(group.First().Path, 1, $"its folder holds other folders with assets, such as {below.First().Path}, so it can't hold assets itself"));
    }
}
