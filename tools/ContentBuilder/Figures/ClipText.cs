using Engine;

namespace ContentBuilder.Figures;

/// <summary>One line of a clip file: what a bone or a slot does over time.</summary>
/// <param name="Action">move, turn, scale or fade for a bone, show for a slot.</param>
/// <param name="Keys">Time and numbers, or time and picture name.</param>
public sealed record ClipLine(string Target, string Action, (float Time, string Value)[] Keys, string File, int Line);

/// <summary>
/// A clip as people write it. The first line gives its length and whether it goes round, each further one moves something:
/// <code>
/// clip idle 2.4 round
/// body  scale  0:1,1  1.2:1.03,.96  2.4:1,1
/// eyes  show   0:open  1.8:shut  1.95:open
/// </code>
/// "include NAME" takes over the lines of NAME.txt beside it, for what several clips have in common.
/// </summary>
public sealed record ClipText(string Name, float Length, bool Round, List<ClipLine> Lines, string File)
{
    public static ClipText Load(string file)
    {
        ClipText? clip = null;
        foreach (var (words, number) in ReadWords(file))
        {
            if (clip is not null)
                clip.AddLine(words, file, number);
            else if (words.Length >= 3 && words[0] == "clip" && float.TryParse(words[2], out float length) && length > 0)
                clip = new ClipText(words[1], length, words.Length > 3 && words[3] == "round", [], file);
            else
                throw new ContentException(file, number, "a clip file begins with \"clip NAME SECONDS\", and \"round\" when it goes round");
        }
        return clip ?? throw new ContentException(file, 1, "the clip is empty");
    }

    private static IEnumerable<(string[] Words, int Line)> ReadWords(string file)
    {
        int number = 0;
        foreach (string text in System.IO.File.ReadLines(file))
        {
            number++;
            string[] words = text.Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length > 0)
                yield return (words, number);
        }
    }

    private void AddLine(string[] words, string file, int number)
    {
        if (words[0] != "include")
        {
            Lines.Add(ParseLine(words, Length, file, number));
            return;
        }
        string shared = Path.Combine(Path.GetDirectoryName(file)!, words.ElementAtOrDefault(1) + ".txt");
        if (file != File || !System.IO.File.Exists(shared))
            throw new ContentException(file, number, $"there is no {Path.GetFileName(shared)} to include here");
        foreach (var (inner, line) in ReadWords(shared))
            AddLine(inner, shared, line);
    }

    private static ClipLine ParseLine(string[] words, float length, string file, int line)
    {
        if (words.Length < 3)
            throw new ContentException(file, line, "a line needs a bone or slot, what it does, and keys like 0.5:10,0");
        if (words[1] is not ("move" or "turn" or "scale" or "fade" or "show"))
            throw new ContentException(file, line, $"\"{words[1]}\" is unknown: a bone can move, turn, scale and fade, a slot can show");
        var keys = new (float Time, string Value)[words.Length - 2];
        for (int i = 0; i < keys.Length; i++)
        {
            string[] halves = words[i + 2].Split(':');
            if (halves.Length != 2 || !float.TryParse(halves[0], out float time) || time < 0 || time > length + 0.0001f)
                throw new ContentException(file, line, $"\"{words[i + 2]}\" is no key between 0 and {length} seconds");
            if (i > 0 && time <= keys[i - 1].Time)
                throw new ContentException(file, line, $"the key \"{words[i + 2]}\" must come after the one before it");
            keys[i] = (time, halves[1]);
        }
        return new ClipLine(words[0], words[1], keys, file, line);
    }

    /// <summary>The curves that a bone's line stands for: one for a turn or a fade, two for a move or a scale.</summary>
    /// <param name="mirrored">The left one of a pair: turns the other way, so that one line serves both.</param>
    public IEnumerable<SkeletonCurve> Curves(ClipLine line, int bone, bool mirrored)
    {
        BoneProperty[] properties = line.Action switch
        {
            "move" => [BoneProperty.X, BoneProperty.Y],
            "scale" => [BoneProperty.ScaleX, BoneProperty.ScaleY],
            "turn" => [BoneProperty.Turn],
            _ => [BoneProperty.Alpha],
        };
        float[] times = [.. line.Keys.Select(key => key.Time)];
        float side = mirrored && line.Action == "turn" ? -1 : 1;
        for (int i = 0; i < properties.Length; i++)
            yield return new SkeletonCurve(bone, properties[i], times, [.. line.Keys.Select(key => side * Value(line, key.Value, i, properties.Length))], Round);
    }

    private float Value(ClipLine line, string text, int index, int count)
    {
        string[] numbers = text.Split(',');
        if (numbers.Length == count && float.TryParse(numbers[index], out float value))
            return value;
        throw new ContentException(line.File, line.Line, $"\"{text}\" is no value for {line.Action}, which takes {(count == 1 ? "one number" : "two numbers, like 3,-5")}");
    }
}
