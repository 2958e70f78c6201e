using ContentBuilder.Art;
using ContentBuilder.Building;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>
/// Turns the drawings below Backdrops/ into the battles' backgrounds, one pixel for one unit of the screen, and puts a template
/// beside them from which a battle takes those that a map names.
/// </summary>
internal sealed class BackdropStep : IContentStep
{
    private const string Folder = "Texture/Scene/";

    public void Plan(ContentPlan plan)
    {
        string definitions = plan.PathOf("Art/defs.svg");
        var rasterizer = new Lazy<SvgRasterizer>(() => SvgRasterizer.FromFile(definitions));
        string[] shared = [definitions, .. plan.Code("tools/ContentBuilder/Art")];
        var references = new List<string>();
        foreach (string file in plan.Files("Backdrops", "*.svg"))
        {
            string path = $"{Folder}{Path.GetFileNameWithoutExtension(file)}.png";
            references.Add(BundleNames.Reference(path));
            plan.Add(new ContentItem(path, AssetReader.Backdrop, plan.Digest([file, .. shared]), () =>
            {
                using var picture = rasterizer.Value.Rasterize(File.ReadAllText(file), file);
                return new BuiltContent(PictureFile.Encode(picture));
            }));
        }
        if (references.Count == 0)
            return;
        string sprites = string.Join(';', references);
        string code = plan.Digest(plan.Code("tools/ContentBuilder/Steps", "src/Engine/Templates"), sprites);
        plan.Add(new ContentItem($"{Folder}MapLoader{TemplateFormat.Extension}", AssetReader.Template, code, () => new BuiltContent(TemplateFormat.Write(CreateLoader(sprites)))));
    }

    private static TemplateNode CreateLoader(string sprites)
    {
        var loader = new TemplatePart("SpriteLoader");
        loader.Set("spriteList", sprites);
        return new TemplateNode("MapLoader") { Parts = { loader } };
    }
}
