/*
 * Play reads a section's chords, walks the cells of one line after another and appends timed notes
 * to recipe.Notes. TimeOf counts from recipe.Length, which Play moves on only after the last line,
 * so the lines of a section start together and sections have to be played in order. Tempo, Beats,
 * Swing and Scale are read while notes are made, so they must be set before Play. A cell that
 * can't be read ends in the exception that slip builds from its line number.
 */
namespace ContentBuilder.Sound;

/// <summary>Turns sections into notes with times, and holds melodies to the scale and the chord under them.</summary>
public sealed class Arranger(Recipe recipe, Func<int, string, Exception> slip)
{
    /// <summary>
    /// Must not be readonly: Next would then change a copy and give the same value each time.
    /// </summary>
    private Grain hand = new(7);
    private uint strokes;

    public double Tempo { get; set; } = 120;

    public int Beats { get; set; } = 4;

    /// <summary>Where the second half of a beat falls: 0.5 is straight, 0.66 a full swing.</summary>
    public double Swing { get; set; } = 0.5;

    public Scale? Scale { get; set; }

    private double BarLength => Beats * 60 / Tempo;

    public void Play(Section section, IReadOnlyDictionary<string, Voice> voices)
    {
        var chords = section.ReadChords(slip);
        foreach ((string name, (var bars, double force)) in section.Lines)
            PlayLine(section, chords, voices[name], bars, force);
        recipe.Length += section.Length * BarLength;
    }

    private void PlayLine(Section section, List<(double Start, Chord Chord)> chords, Voice voice, Bars bars, double force)
    {
        // How many notes the last sounding cell added; 0 at the start and after a rest, where "-"
        // has nothing to hold.
        int held = 0;
        foreach (var cell in bars.Over(section.Length))
        {
            if (cell.Text == "-")
            {
                Hold(cell, held);
                continue;
            }
            held = 0;
            if (cell.Text == ".")
                continue;
            // The last chord begun by now counts, with a little room for rounding; before the
            // first chord this is null.
            var chord = chords.LastOrDefault(entry => entry.Start <= cell.Start + 1e-6).Chord;
            int[] pitches = ReadPitches(cell, chord, voice).ToArray();
            double accent = cell.Text.EndsWith('!') ? 1.35 : cell.Text.EndsWith('?') ? 0.6 : 1;
            AddStroke(voice, pitches, TimeOf(cell.Start), TimeOf(cell.Start + cell.Length), force * accent);
            held = pitches.Length;
        }
    }

    /// <summary>Adds notes struck together, as unevenly as a good player would strike them.</summary>
    public void AddStroke(Voice voice, IReadOnlyList<int> pitches, double start, double end, double force)
    {
        for (int i = 0; i < pitches.Count; i++)
        {
            double late = recipe.Loop ? 0.004 * (1 + hand.Next()) : 0;
            double touch = recipe.Loop ? 1 + 0.07 * hand.Next() : 1;
            double from = start + late + i * voice.Strum;
            recipe.Notes.Add((voice, new Note(from, Math.Max(0.02, end - from), pitches[i], force * touch, ++strokes)));
        }
    }

    private void Hold(Bars.Cell cell, int held)
    {
        if (held == 0)
            throw slip(cell.Line, "\"-\" has no note before it to hold");
        double end = TimeOf(cell.Start + cell.Length);
        // The notes to lengthen are the last ones in the list, because a line is finished before
        // the next begins and AddStroke adds one note per pitch.
        for (int i = recipe.Notes.Count - held; i < recipe.Notes.Count; i++)
        {
            (var voice, var note) = recipe.Notes[i];
            recipe.Notes[i] = (voice, note with { Length = end - note.Start });
        }
    }

    private double TimeOf(double bar)
    {
        double beat = bar * Beats;
        // The 1e-9 lets a beat that rounding left just below 3 count as 3, not as the end of beat
        // 2.
        double within = beat - Math.Floor(beat + 1e-9);
        // Stretches one half of the beat and squeezes the other: with Swing 0.66, 0.25 becomes
        // 0.33, 0.5 becomes 0.66 and 0.75 becomes 0.83.
        double swung = within < 0.5 ? within * 2 * Swing : Swing + (within - 0.5) * 2 * (1 - Swing);
        return recipe.Length + (beat - within + swung) * 60 / Tempo;
    }

    private IEnumerable<int> ReadPitches(Bars.Cell cell, Chord? chord, Voice voice)
    {
        string text = cell.Text.TrimEnd('!', '?');
        if (text == "x")
            return chord is null ? [voice.Low] : chord.Spread(voice.Low);
        return text.Split('+').Select(word => ReadPitch(cell, word, chord, voice));
    }

    private int ReadPitch(Bars.Cell cell, string word, Chord? chord, Voice voice)
    {
        if (int.TryParse(word, out int number))
            return (chord ?? throw slip(cell.Line, $"\"{word}\" counts chord tones, but there are no chords")).Tone(number, voice.Low);
        bool meant = word.EndsWith('*');
        if (!Pitch.TryParse(word.TrimEnd('*'), out int pitch))
            throw slip(cell.Line, $"\"{word}\" is no note");
        if (meant || chord?.Contains(pitch) == true)
            return pitch;
        if (Scale?.Contains(pitch) == false)
            throw slip(cell.Line, $"\"{word}\" is neither in the scale nor in the chord; \"{word}*\" lets it pass");
        // Only notes of a beat or more are held to this; an F over a C major chord, a semitone
        // above its E, may pass quickly.
        if (chord?.RubsAgainst(pitch) == true && cell.Length * Beats >= 1)
            throw slip(cell.Line, $"\"{word}\" rubs against its chord; \"{word}*\" lets it pass");
        return pitch;
    }
}
