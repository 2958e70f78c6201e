using System.Numerics;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// The clips of one file: a Clips element with Clip elements, each with Track elements. A track names what it changes and its keys,
/// as in <c>&lt;Track target="Arrow" position="0: 0 0; 0.5: 0 20; 1: 0 0" /&gt;</c>.
/// </summary>
public sealed class ClipSet : Asset
{
    public ClipSet(string name, IReadOnlyList<AnimationClip> clips)
    {
        Name = name;
        Clips = clips;
    }

    public IReadOnlyList<AnimationClip> Clips { get; }

    /// <summary>Throws <see cref="XmlFaultException"/> for anything that isn't a list of clips.</summary>
    public static ClipSet Read(string name, string text) =>
        new(name, [.. XmlSettings.Load(text, "Clips").Elements().Select(ReadClip)]);

    private static AnimationClip ReadClip(XElement element)
    {
        var tracks = element.Elements().SelectMany(ReadTracks).ToArray();
        if (element.Name != "Clip" || tracks.Length == 0)
            throw XmlSettings.Fault(element, "a Clip with a Track should stand here");
        string name = XmlSettings.Get(element, "name", "");
        if (name.Length == 0)
            throw XmlSettings.Fault(element, "a clip needs a name");
        float length = XmlSettings.Get(element, "length", tracks.Max(static track => track.Keys[^1].Time));
        if (length <= 0)
            throw XmlSettings.Fault(element, "a clip needs a length above 0");
        return new AnimationClip(name, length, XmlSettings.Get(element, "loop", false), tracks);
    }

    private static IEnumerable<ClipTrack> ReadTracks(XElement element)
    {
        string target = XmlSettings.Get(element, "target", "");
        var ease = XmlSettings.Get(element, "ease", Ease.InOut);
        foreach (var attribute in element.Attributes())
        {
            if (attribute.Name.LocalName is "target" or "ease")
                continue;
            if (!Enum.TryParse(attribute.Name.LocalName, ignoreCase: true, out ClipChange change))
                throw XmlSettings.Fault(attribute, $"a track can't change \"{attribute.Name}\"");
            yield return new ClipTrack(target, change, ReadKeys(attribute), ease);
        }
    }

    private static ClipKey[] ReadKeys(XAttribute attribute)
    {
        var keys = new List<ClipKey>();
        foreach (string part in attribute.Value.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            try
            {
                string[] halves = part.Split(':');
                if (halves.Length != 2)
                    throw new FormatException($"\"{part}\" should be a time, a colon and a value");
                float time = TemplateValues.Numbers(halves[0], 1, 1)[0];
                if (keys.Count > 0 && time <= keys[^1].Time)
                    throw new FormatException("keys should follow each other in time");
                keys.Add(new ClipKey(time, (Vector2)TemplateValues.Parse(typeof(Vector2), halves[1])));
            }
            catch (FormatException fault)
            {
                throw XmlSettings.Fault(attribute, fault.Message);
            }
        }
        return keys.Count > 0 ? [.. keys] : throw XmlSettings.Fault(attribute, "a track needs keys");
    }
}
