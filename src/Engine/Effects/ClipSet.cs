/*
 * Turns a parsed markup tree into clips that are ready to play. Read checks the root, ReadClip
 * builds a clip from each child, ReadTracks splits an element below it into one track per animated
 * attribute, and ReadKeys cuts the attribute's text into timed values. A malformed part ends the
 * whole read with a fault, so no partly filled set comes out.
 */
using System.Numerics;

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
    public static ClipSet Read(string name, Markup file)
    {
        file.Expect("Clips");
        return new ClipSet(name, [.. file.Children.Select(ReadClip)]);
    }

    private static AnimationClip ReadClip(Markup element)
    {
        var tracks = element.Children.SelectMany(ReadTracks).ToArray();
        if (element.Name != "Clip" || tracks.Length == 0)
            throw element.Fault("a Clip with a Track should stand here");
        string name = element.Get("name", "");
        if (name.Length == 0)
            throw element.Fault("a clip needs a name");
        // Without the attribute, a clip lasts until its latest last key: tracks that end at 0.5
        // and 1 give 1.
        float length = element.Get("length", tracks.Max(static track => track.Keys[^1].Time));
        // Looping takes the time modulo the length, which is NaN for 0. A clip whose only key
        // stands at 0 must therefore state a length.
        if (length <= 0)
            throw element.Fault("a clip needs a length above 0");
        return new AnimationClip(name, length, element.Get("loop", false), tracks);
    }

    /// <summary>
    /// Position and alpha on one element become two tracks that share its target and ease.
    /// </summary>
    private static IEnumerable<ClipTrack> ReadTracks(Markup element)
    {
        string target = element.Get("target", "");
        var ease = element.Get("ease", Ease.InOut);
        foreach (var (attribute, value) in element.Attributes)
        {
            if (attribute is "target" or "ease")
                continue;
            if (!Enum.TryParse(attribute, ignoreCase: true, out ClipChange change))
                throw element.Fault($"a track can't change \"{attribute}\"");
            yield return new ClipTrack(target, change, ReadKeys(element, value), ease);
        }
    }

    private static ClipKey[] ReadKeys(Markup element, string value)
    {
        var keys = new List<ClipKey>();
        foreach (string part in value.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            try
            {
                string[] halves = part.Split(':');
                if (halves.Length != 2)
                    throw new FormatException($"\"{part}\" should be a time, a colon and a value");
                float time = TemplateValues.Numbers(halves[0], 1, 1)[0];
                // ClipTrack.GetValue searches the keys in order and divides by the gap between
                // neighbours, so equal times are refused like falling ones.
                if (keys.Count > 0 && time <= keys[^1].Time)
                    throw new FormatException("keys should follow each other in time");
                keys.Add(new ClipKey(time, (Vector2)TemplateValues.Parse(typeof(Vector2), halves[1])));
            }
            catch (FormatException fault)
            {
                throw element.Fault(fault.Message);
            }
        }
        // GetValue takes the first or last key without checking that there is one.
        return keys.Count > 0 ? [.. keys] : throw element.Fault("a track needs keys");
    }
}
