/*
 * Plans one content item for each particle effect and clip animation, after parsing it, so that a
 * faulty source stops the planning with its file and line. Effects first go through
 * ResolveSprites, which SkillEffectStep calls too for its painted effects; clips keep their text
 * as it is. Sprite names are looked up in plan.Names, so the steps that add sprites have to plan
 * before this one.
 */
using System.Xml.Linq;
using ContentBuilder.Building;
using Engine;

namespace ContentBuilder.Steps;

/// <summary>Checks the particle effects below Effects/ and the clip animations below Clips/, and ships them as <see cref="Markup"/>.</summary>
internal sealed class EffectStep : IContentStep
{
    public void Plan(ContentPlan plan)
    {
        foreach (string file in plan.Files("Effects", "*.xml"))
        {
            string text = File.ReadAllText(file);
            var (resolved, bundles) = ResolveSprites(plan.Names, file, text);
            Add(plan, file, AssetReader.Effect, resolved, bundles);
        }
        foreach (string file in plan.Files("Clips", "*.xml"))
        {
            string text = File.ReadAllText(file);
            Check(file, () => ClipSet.Read(file, Markup.Parse(text)));
            Add(plan, file, AssetReader.Clips, text, []);
        }
    }

    /// <summary>Effects name sprites as templates do; the game looks for them in their bundles.</summary>
    internal static (string Text, string[] Bundles) ResolveSprites(ContentNames names, string file, string text)
    {
        Check(file, () => ParticleEffectData.Read(file, Markup.Parse(text)));
        var root = XElement.Parse(text, LoadOptions.SetLineInfo);
        // Holds a bundle once, however many emitters use it, and in a fixed order that keeps the
        // digest steady.
        var bundles = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var emitter in root.Elements())
        {
            var sprite = emitter.Attribute("sprite")!;
            string reference = names.FindReference(typeof(Sprite), sprite.Value)
                ?? throw new SourceElement(emitter, file).Fault($"there is no sprite \"{sprite.Value}\"");
            sprite.Value = reference;
            // The bundle is the reference up to its last slash: "a/b/c" adds "a/b".
            bundles.Add(reference[..reference.LastIndexOf('/')]);
        }
        return (root.ToString(SaveOptions.DisableFormatting), [.. bundles]);
    }

    /// <summary>What decides how effects are packed.</summary>
    internal static string[] FormatCode(ContentPlan plan) => plan.Code("src/Engine/Effects");

    /// <summary>
    /// Runs a reader for its faults alone. An XmlFaultException becomes a ContentException that
    /// also names the file; other exceptions pass unchanged.
    /// </summary>
    private static void Check(string file, Action read)
    {
        try
        {
            read();
        }
        catch (XmlFaultException fault)
        {
            throw new ContentException(file, fault.Line, fault.Text, fault);
        }
    }

    private static void Add(ContentPlan plan, string file, string kind, string text, string[] bundles) =>
        plan.Add(new ContentItem(Path.GetRelativePath(plan.Root, file).Replace('\\', '/'), kind, plan.Digest(FormatCode(plan), text, string.Join(' ', bundles)),
            () => new BuiltContent(Markup.Parse(text).Pack(), bundles)));
}
