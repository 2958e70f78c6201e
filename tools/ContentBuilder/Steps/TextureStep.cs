using ContentBuilder.Art;
using ContentBuilder.Building;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>Turns each drawing below Texture/ into a picture of its own, one pixel for one unit of the screen: icons, logos, backgrounds.</summary>
internal sealed class TextureStep : IContentStep
{
    public void Plan(ContentPlan plan)
    {
        string definitions = plan.PathOf("Art/defs.svg");
        var rasterizer = new Lazy<SvgRasterizer>(() => SvgRasterizer.FromFile(definitions));
        string[] shared = [definitions, .. plan.Code("tools/ContentBuilder/Art")];
        foreach (string file in plan.Files("Texture", "*.svg"))
        {
            string path = Path.ChangeExtension(Path.GetRelativePath(plan.Root, file), ".png").Replace('\\', '/');
            plan.Add(new ContentItem(path, AssetReader.Texture, plan.Digest([file, .. shared]), () =>
            {
                using var picture = rasterizer.Value.Rasterize(File.ReadAllText(file), file);
                return new BuiltContent(PictureFile.Encode(picture));
            }));
        }
    }
}
