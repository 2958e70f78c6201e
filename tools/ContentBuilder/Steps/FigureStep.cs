using ContentBuilder.Art;
using ContentBuilder.Building;
using ContentBuilder.Figures;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>
/// Puts the figures together and takes their pictures: the figure 100001 becomes the skeleton 100001.asset in the role bundle of
/// that name, beside it the template that a battle makes characters from, and the item icon 100001.png. What buffs show stands
/// among the effects. Figures/heads.txt says whose heads players can wear.
/// </summary>
internal sealed class FigureStep : IContentStep
{
    private const int IconSize = 160;

    private const string Devils = "Devils/";

    /// <summary>Figures below this folder hover about a character that has a buff.</summary>
    private const string Buffs = "Buffs/";

    public void Plan(ContentPlan plan)
    {
        if (plan.Files("Figures", "*.xml").Length == 0)
            return;
        var kit = new FigureKit(plan.Root);
        string[] shared =
        [
            plan.PathOf("Art/defs.svg"), plan.PathOf("Figures/palettes.xml"), plan.PathOf("Figures/skeleton.xml"),
            .. plan.Files("Figures/clips"), .. plan.Code("tools/ContentBuilder/Figures", "tools/ContentBuilder/Art", "src/Engine/Skeletons"),
        ];
        string common = plan.Digest(shared);
        string code = plan.Digest(plan.Code("tools/ContentBuilder/Steps", "src/Engine/Templates"));
        var heads = ReadHeads(plan).ToLookup(head => head.Figure, head => head.Id);
        var stills = new StillAtlas();
        foreach (string path in kit.FigurePaths())
        {
            string name = path[(path.LastIndexOf('/') + 1)..];
            var definition = kit.LoadFigure(path);
            string digest = plan.Digest([.. definition.Files, .. PartFiles(plan, definition)], common);
            // Skeleton and pictures are made in one go when the figure is new.
            var figure = new Lazy<SkeletonData>(() => FigureBuilder.Build(kit, path));
            bool isBuff = path.StartsWith(Buffs, StringComparison.Ordinal);
            string place = (isBuff ? "Template/Buff/" : $"Template/Role/{name}/") + name;
            plan.Add(new ContentItem(place + ".asset", AssetReader.Skeleton, digest, () => new BuiltContent(SkeletonFormat.Write(figure.Value))));
            plan.Add(new ContentItem(place + TemplateFormat.Extension, AssetReader.Template, plan.Digest([], place, code),
                () => new BuiltContent(TemplateFormat.Write(CreateBody(name, place + ".asset")))));
            if (isBuff)
                continue;
            if (path.StartsWith(Devils, StringComparison.Ordinal))
            {
                stills.Add(name, digest, figure);
                plan.Names.AddSprite(StillAtlas.Name, name, StillAtlas.Size, StillAtlas.Size);
            }
            AddPicture($"Texture/Icon/Object/{name}.png", FigureCrop.Full);
            foreach (string id in heads[path])
                AddPicture($"Texture/Icon/Role/{id}.png", FigureCrop.Head);

            void AddPicture(string asset, FigureCrop crop) => plan.Add(new ContentItem(asset, AssetReader.Texture, plan.Digest([], digest, crop.ToString()), () =>
            {
                using var picture = FigureRenderer.RenderIcon(figure.Value, IconSize, crop);
                return new BuiltContent(PictureFile.Encode(picture));
            }));
        }
        plan.Add(new ContentItem($"Atlas/{StillAtlas.Name}/{StillAtlas.Name}.png", AssetReader.Atlas, plan.Digest([], stills.Digests),
            () => new BuiltContent(stills.Build())));
    }

    /// <summary>What a battle puts into its scene: the living figure, with its feet at the object's place.</summary>
    private static TemplateNode CreateBody(string name, string asset)
    {
        var skeleton = new TemplatePart("SkeletonAnimation");
        skeleton.Set("data", BundleNames.Reference(asset));
        return new TemplateNode(name) { Layer = RenderLayers.Battle, Parts = { skeleton } };
    }

    private static IEnumerable<(string Id, string Figure)> ReadHeads(ContentPlan plan)
    {
        string file = plan.PathOf("Figures/heads.txt");
        if (!File.Exists(file))
            yield break;
        int number = 0;
        foreach (string line in File.ReadLines(file))
        {
            number++;
            if (line.Length == 0 || line[0] == '#')
                continue;
            if (line.Split(' ') is not [var id, var figure] || !File.Exists(plan.PathOf($"Figures/{figure}.xml")))
                throw new ContentException(file, number, "a line needs an id and the path of a figure");
            yield return (id, figure);
        }
    }

    /// <summary>The drawings of a figure's parts, and those that they share with their neighbours.</summary>
    private static IEnumerable<string> PartFiles(ContentPlan plan, FigureDefinition figure) =>
        figure.Parts.Select(part => plan.PathOf($"Figures/parts/{part.Name}.svg"))
            .SelectMany(file => (string[])[file, Path.Combine(Path.GetDirectoryName(file)!, "_common.svg")])
            .Distinct().Where(File.Exists);
}
