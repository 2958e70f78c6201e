using ContentBuilder.Building;
using ContentBuilder.Figures;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>Puts the figures together. The game finds the figure 100001 as 100001.asset in the role bundle of that name.</summary>
internal sealed class FigureStep : IContentStep
{
    public void Plan(ContentPlan plan)
    {
        if (plan.Files("Figures", "*.xml").Length == 0) return;
        var kit = new FigureKit(plan.Root);
        string[] shared =
        [
            plan.PathOf("Art/defs.svg"), plan.PathOf("Figures/palettes.xml"), plan.PathOf("Figures/skeleton.xml"),
            .. plan.Files("Figures/clips"), .. plan.Code("tools/ContentBuilder/Figures", "tools/ContentBuilder/Art", "src/Engine/Skeletons"),
        ];
        string common = plan.Digest(shared);
        foreach (string path in kit.FigurePaths())
        {
            string name = path[(path.LastIndexOf('/') + 1)..];
            var figure = kit.LoadFigure(path);
            string[] own = [.. figure.Files, .. PartFiles(plan, figure)];
            plan.Add(new ContentItem($"Template/Role/{name}/{name}.asset", AssetReader.Skeleton, plan.Digest(own, common),
                () => new BuiltContent(SkeletonFormat.Write(FigureBuilder.Build(kit, path)))));
        }
    }

    /// <summary>The drawings of a figure's parts, and those that they share with their neighbours.</summary>
    private static IEnumerable<string> PartFiles(ContentPlan plan, FigureDefinition figure) =>
        figure.Parts.Select(part => plan.PathOf($"Figures/parts/{part.Name}.svg"))
            .SelectMany(file => (string[])[file, Path.Combine(Path.GetDirectoryName(file)!, "_common.svg")])
            .Distinct().Where(File.Exists);
}
