/*
 * Paints each skill effect with each palette and plans two items for every pair: the packed effect
 * and a template that refers to it. Plan does the painting, the sprite lookup and the timing at
 * once, since the digests need their results; only the packing and writing wait for the build.
 * EffectStep.ResolveSprites looks the sprites up in plan.Names, so they must be named there
 * beforehand.
 */
using System.Globalization;
using System.Numerics;
using ContentBuilder.Building;
using ContentBuilder.Figures;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>
/// Makes the battle's skill effects: each effect below SkillEffects/ in the two tones of each family of devils, and in those of
/// nobody. The game asks for them as "burst_ember" or "hit_plain".
/// </summary>
internal sealed class SkillEffectStep : IContentStep
{
    private const string Folder = "Template/Effect/Skill/";

    /// <summary>Above every figure.</summary>
    private const int SortingOrder = 100;

    /// <summary>World units for one unit of the screen.</summary>
    private const float UnitSize = 1 / 98f;

    public void Plan(ContentPlan plan)
    {
        string paletteFile = plan.PathOf("Figures/palettes.xml");
        // Without the palettes nothing is planned, not even the plain effects.
        if (!File.Exists(paletteFile))
            return;
        Palette[] families = [new("plain", "#ffffff", "#ffe98a", "", ""), .. Palette.Load(paletteFile).Values.Select(Brighten)];
        string code = plan.Digest(plan.Code("tools/ContentBuilder/Steps", "src/Engine/Templates"));
        foreach (string file in plan.Files("SkillEffects", "*.xml"))
        {
            string shape = Path.GetFileNameWithoutExtension(file), drawing = File.ReadAllText(file);
            foreach (var family in families)
            {
                // A file burst.xml and a family ember give Template/Effect/Skill/burst_ember, the
                // stem of both items' paths.
                string name = $"{shape}_{family.Name}", path = Folder + name;
                var (text, bundles) = EffectStep.ResolveSprites(plan.Names, file, Palette.Paint(drawing, family, family, file));
                // The effect's end becomes the template's delay, so a change of timing alters the
                // template's digest as well.
                float length = ParticleEffectData.Read(name, Markup.Parse(text)).End;
                // The text already holds the family's colours and the resolved references, from
                // which the bundles follow, so the digest needs nothing else of them.
                plan.Add(new ContentItem(path + ".xml", AssetReader.Effect, plan.Digest(EffectStep.FormatCode(plan), text), () => new BuiltContent(Markup.Parse(text).Pack(), bundles)));
                plan.Add(new ContentItem(path + TemplateFormat.Extension, AssetReader.Template, plan.Digest([], code, name, length.ToString(CultureInfo.InvariantCulture)),
                    () => new BuiltContent(TemplateFormat.Write(CreateTemplate(name, BundleNames.Reference(path + ".xml"), length)))));
            }
        }
    }

    /// <summary>Nobody would see the night's own tones before a night sky.</summary>
    private static Palette Brighten(Palette family) => family.Name == "night" ? family with { Main = "#6a5cc0", Light = "#c4bcff" } : family;

    private static TemplateNode CreateTemplate(string name, string reference, float length)
    {
        // Both parts get one pace, so that the delay is counted as the effect runs; otherwise it
        // could vanish early or linger.
        string pace = nameof(Pace.Battle);
        var effect = new TemplatePart("Effect");
        effect.Set("effect", reference);
        effect.Set("pace", pace);
        effect.Set("sortingOrder", SortingOrder.ToString(CultureInfo.InvariantCulture));
        var end = new TemplatePart("AutoDestroy");
        end.Set("delay", length.ToString(CultureInfo.InvariantCulture));
        end.Set("pace", pace);
        return new TemplateNode(name)
        {
            Layer = RenderLayers.Battle,
            Placement = TemplatePlacement.Default with { Scale = new Vector2(UnitSize) },
            Parts = { effect, end },
        };
    }
}
