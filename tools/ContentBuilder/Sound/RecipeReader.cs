/*
 * Goes through the lines once, from top to bottom, and fills one recipe. An unindented line is a
 * command; indented lines after a "section" command belong to that section. Voices and sections
 * are looked up by name at the moment a line uses them, so they must be declared further up.
 * Helpers report a slip as a FormatException without a place, and ReadAll adds file and line.
 */
using System.Globalization;

namespace ContentBuilder.Sound;

/// <summary>Reads a recipe; content/Audio/README.md tells how one is written.</summary>
public sealed class RecipeReader
{
    private readonly string file;
    private readonly Recipe recipe = new();
    private readonly Arranger arranger;
    private readonly Dictionary<string, Voice> voices = [];
    private readonly Dictionary<string, Section> sections = [];
    /// <summary>
    /// The section that takes the indented lines; null when the last command was not "section".
    /// </summary>
    private Section? open;
    /// <summary>
    /// Kept in beats until all lines are read, because the tempo may be set after the echo.
    /// </summary>
    private double? echoBeats;
    private int line;

    private RecipeReader(string file)
    {
        this.file = file;
        // The arranger gets a way to make exceptions that name this file, and supplies the line
        // itself.
        arranger = new Arranger(recipe, (at, problem) => new ContentException(file, at, problem));
    }

    /// <exception cref="ContentException">the first slip, with file and line</exception>
    public static Recipe Read(string file) => Read(file, File.ReadAllLines(file));

    public static Recipe Read(string file, IEnumerable<string> lines) => new RecipeReader(file).ReadAll(lines);

    private Recipe ReadAll(IEnumerable<string> lines)
    {
        foreach (string text in lines)
        {
            line++;
            // Within a line a comment needs a space before its "#", so that notes like "f#5" stay
            // whole.
            string content = text.StartsWith('#') ? "" : text.Split(" #")[0];
            if (string.IsNullOrWhiteSpace(content))
                continue;
            try
            {
                ReadLine(content);
            }
            catch (FormatException slip)
            {
                throw new ContentException(file, line, slip.Message);
            }
        }
        if (recipe.Notes.Count == 0)
            throw new ContentException(file, line, "nothing is played; \"play\" names the sections, \"at\" places single notes");
        // 0.75 beats at tempo 90 are 0.5 seconds. Without an "echo" line the recipe keeps its own
        // default, which is already in seconds.
        if (echoBeats is { } beats)
            recipe.Echo = beats * 60 / arranger.Tempo;
        return recipe;
    }

    private void ReadLine(string content)
    {
        string[] words = content.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The indent is checked on the untrimmed line, as the split words no longer show it.
        if (open is not null && char.IsWhiteSpace(content[0]))
        {
            AddToSection(open, content.Trim());
            return;
        }
        // Any command ends the section before it; the two "section" cases below open a new one.
        open = null;
        switch (words)
        {
            case ["tempo", var value]: arranger.Tempo = Number(value); break;
            case ["beats", var value]: arranger.Beats = (int)Number(value); break;
            case ["swing", var value]: arranger.Swing = Number(value); break;
            case ["loudness", var value]: recipe.Loudness = Number(value); break;
            case ["room", var value]: recipe.Room = Number(value); break;
            case ["echo", var value]: echoBeats = Number(value); break;
            case ["loop"]: recipe.Loop = true; break;
            case ["mono"]: recipe.Mono = true; break;
            case ["scale", var root, var mode]:
                arranger.Scale = Scale.Parse(root, mode) ?? throw new FormatException($"\"{root} {mode}\" is no scale");
                break;
            case ["voice", var name, var kind, .. var settings]: voices[name] = ReadVoice(kind, settings); break;
            case ["section", var name]: sections[name] = open = new Section(null); break;
            // The other section is looked up before the name is assigned, so a section may be
            // written "like" its own earlier self. Its lines are copied as they stand now.
            case ["section", var name, "like", var other]: sections[name] = open = new Section(SectionOf(other)); break;
            case ["play", .. var names]:
                foreach (string name in names)
                    arranger.Play(SectionOf(name), voices);
                break;
            case ["at", var time, var name, .. var notes]: PlayAt(Number(time), VoiceOf(name), notes); break;
            default: throw new FormatException($"\"{content.Trim()}\" says nothing that a recipe knows");
        }
    }

    private void AddToSection(Section section, string content)
    {
        int end = content.IndexOf(' ');
        if (end < 0)
            throw new FormatException("a voice's line wants at least one bar");
        string name = content[..end];
        double force = 1;
        // "bass(-6) ..." gives the name "bass" and the factor for -6 dB. The bracket must not come
        // first, or no name would be left.
        if (name.IndexOf('(') is var bracket and > 0 && name.EndsWith(')'))
        {
            force = Decibel.ToFactor(Number(name[(bracket + 1)..^1]));
            name = name[..bracket];
        }
        // Called only for its exception, so that an undeclared voice is reported at this line.
        // "chords" is no voice but the section's own harmony.
        if (name != "chords")
            VoiceOf(name);
        // The line number goes along so that a slip found later in the bars can still be traced to
        // this line.
        section.Add(name, force, content[end..], line);
    }

    private static Voice ReadVoice(string kind, string[] settings)
    {
        if (settings.Length % 2 != 0)
            throw new FormatException($"\"{settings[^1]}\" has no value");
        // Chunk pairs each name with the value after it, which is why an odd count is refused
        // above.
        return new Voice(kind, new VoiceSettings(settings.Chunk(2).ToDictionary(pair => pair[0], pair => pair[1])));
    }

    /// <summary>"at 0.2 bell e5 g5 for 0.5 by -3": time and length in seconds, loudness in dB.</summary>
    private void PlayAt(double start, Voice voice, string[] words)
    {
        double length = 0.1, force = 1;
        List<int> pitches = [];
        for (int i = 0; i < words.Length; i++)
        {
            // A "for" or "by" with nothing after it falls through to the notes and is refused
            // there.
            if (words[i] is "for" or "by" && i + 1 < words.Length)
            {
                // The step past the keyword happens here, and the loop's own step then passes the
                // value. With "for 0.5" the length becomes 0.5 and the force stays; with "by -3"
                // it is the other way round.
                double value = Number(words[i + 1]);
                (length, force) = words[i++] == "for" ? (value, force) : (length, Decibel.ToFactor(value));
            }
            else if (words[i] == "x")
                pitches.Add(voice.Low);
            else if (Pitch.TryParse(words[i], out int pitch))
                pitches.Add(pitch);
            else
                throw new FormatException($"\"{words[i]}\" is no note");
        }
        arranger.AddStroke(voice, pitches, start, start + length, force);
        // Single notes can only lengthen the recipe: one at 0.2 for 0.5 makes it at least 0.7
        // seconds long.
        recipe.Length = Math.Max(recipe.Length, start + length);
    }

    private Voice VoiceOf(string name) => voices.GetValueOrDefault(name) ?? throw new FormatException($"no voice is called \"{name}\"");

    private Section SectionOf(string name) => sections.GetValueOrDefault(name) ?? throw new FormatException($"no section is called \"{name}\"");

    private static double Number(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double value)
            ? value
            : throw new FormatException($"\"{text}\" is no number");
}
