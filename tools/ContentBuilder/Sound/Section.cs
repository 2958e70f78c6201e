namespace ContentBuilder.Sound;

/// <summary>A named stretch of music: its chords and a line for each voice that takes part.</summary>
public sealed class Section
{
    private readonly Dictionary<string, (Bars Bars, double Force)> lines = [];
    private readonly HashSet<string> written = [];
    private Bars chords = new();

    /// <summary>Begins with the lines of another section; a line written here takes the place of that section's.</summary>
    public Section(Section? like)
    {
        if (like is null)
            return;
        chords = like.chords;
        lines = new(like.lines);
    }

    public int Length => chords.Count > 0 ? chords.Count : lines.Values.Select(line => line.Bars.Count).DefaultIfEmpty().Max();

    public IEnumerable<KeyValuePair<string, (Bars Bars, double Force)>> Lines => lines;

    public void Add(string name, double force, string text, int line)
    {
        bool first = written.Add(name);
        if (name == "chords")
        {
            chords = first ? new Bars() : chords;
            chords.Add(text, line);
            return;
        }
        var bars = first ? new Bars() : lines[name].Bars;
        bars.Add(text, line);
        lines[name] = (bars, force);
    }

    /// <summary>The chords with their starts, in bars.</summary>
    public List<(double Start, Chord Chord)> ReadChords(Func<int, string, Exception> slip)
    {
        List<(double, Chord)> found = [];
        if (chords.Count == 0)
            return found;
        foreach (var cell in chords.Over(chords.Count).Where(cell => cell.Text != "-"))
            found.Add((cell.Start, Chord.Parse(cell.Text) ?? throw slip(cell.Line, $"\"{cell.Text}\" is no chord")));
        return found;
    }
}
