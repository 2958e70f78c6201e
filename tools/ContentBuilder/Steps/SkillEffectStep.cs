using System.Globalization;
using ContentBuilder.Building;
using ContentBuilder.Figures;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>
/// Makes the battle's skill effects: each effect below SkillEffects/ in the colours of each family of devils, and once white. The
/// game asks for them as "burst_ember" or "hit_plain".
/// </summary>
internal sealed class SkillEffectStep : IContentStep
{
    /// <summary>Above every figure.</summary>
    private const int SortingOrder = 100;

    /// <summary>World units for one unit of the screen.</summary>
    private const float UnitSize = 0.01f;

    public void Plan(ContentPlan plan)
    {
        string paletteFile = plan.PathOf("Figures/palettes.xml");
        if (!File.Exists(paletteFile))
            return;
        (string Family, string Color)[] families = [("plain", "#FFFFFF"), .. Palette.Load(paletteFile).Values.Select(palette => (palette.Name, palette.Light))];
        string code = plan.Digest(plan.Code("tools/ContentBuilder/Steps", "src/Engine/Templates"));
        foreach (string file in plan.Files("SkillEffects", "*.xml"))
        {
            string shape = Path.GetFileNameWithoutExtension(file);
            string reference = plan.Names.FindReference(typeof(ParticleEffectData), $"SkillEffects/{shape}.xml")!;
            float length = ParticleEffectData.Read(shape, File.ReadAllText(file)).End;
            foreach (var (family, color) in families)
            {
                string name = $"{shape}_{family}";
                plan.Add(new ContentItem($"Template/Effect/Skill/{name}{TemplateFormat.Extension}", AssetReader.Template, plan.Digest([file], code, color, name),
                    () => new BuiltContent(TemplateFormat.Write(CreateTemplate(name, reference, color, length)), [reference[..reference.LastIndexOf('/')]])));
            }
        }
    }

    private static TemplateNode CreateTemplate(string name, string reference, string color, float length)
    {
        var effect = new TemplatePart("Effect");
        effect.Set("effect", reference);
        effect.Set("color", color);
        effect.Set("sortingOrder", SortingOrder.ToString(CultureInfo.InvariantCulture));
        var end = new TemplatePart("AutoDestroy");
        end.Set("delay", length.ToString(CultureInfo.InvariantCulture));
        return new TemplateNode(name)
        {
            Layer = RenderLayers.Battle,
            Placement = TemplatePlacement.Default with { Scale = new System.Numerics.Vector2(UnitSize) },
            Parts = { effect, end },
        };
    }
}
