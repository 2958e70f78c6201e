namespace ContentBuilder.Sound;

/// <summary>A named chord such as "Bbmaj7" or "F/A": tells the notes that figures and melodies rest on.</summary>
public sealed class Chord
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["5"] = [0, 7], ["dim"] = [0, 3, 6], ["aug"] = [0, 4, 8],
        ["sus2"] = [0, 2, 7], ["sus4"] = [0, 5, 7], ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11], ["mM7"] = [0, 3, 7, 11], ["7sus4"] = [0, 5, 7, 10],
        ["m7b5"] = [0, 3, 6, 10], ["dim7"] = [0, 3, 6, 9], ["add9"] = [0, 4, 7, 14], ["madd9"] = [0, 3, 7, 14],
        ["9"] = [0, 4, 7, 10, 14], ["m9"] = [0, 3, 7, 10, 14], ["maj9"] = [0, 4, 7, 11, 14], ["7b9"] = [0, 4, 7, 10, 13],
    };

    private readonly int root;
    private readonly int bass;
    private readonly int[] steps;

    private Chord(int root, int bass, int[] steps) => (this.root, this.bass, this.steps) = (root, bass, steps);

    public static Chord? Parse(string name)
    {
        if (!char.IsAsciiLetterUpper(name[0]) || !Pitch.TryParseClass(name, out int root, out int used))
            return null;
        string kind = name[used..];
        int bass = root;
        int slash = kind.IndexOf('/');
        if (slash >= 0)
        {
            if (!Pitch.TryParseClass(kind.AsSpan(slash + 1), out bass, out _))
                return null;
            kind = kind[..slash];
        }
        return Kinds.TryGetValue(kind, out int[]? steps) ? new Chord(root, bass, steps) : null;
    }

    public bool Contains(int pitch) => steps.Any(step => (pitch - root - step) % 12 == 0);

    /// <summary>A strange note a semitone above one of the chord's own rubs against it when it is held.</summary>
    public bool RubsAgainst(int pitch) => !Contains(pitch) && Contains(pitch - 1);

    /// <summary>Tone 1 is the first root from <paramref name="low"/> up, 2 the next tone above it, and so on
    /// through the octaves; tone 0 is the bass note.</summary>
    public int Tone(int number, int low)
    {
        if (number == 0)
            return RaiseTo(bass, low);
        int index = number - 1;
        return RaiseTo(root, low) + steps[index % steps.Length] + 12 * (index / steps.Length);
    }

    /// <summary>All tones from <paramref name="low"/> up, close together, so that one chord flows into the next; of two
    /// neighbours a semitone apart the lower one moves up an octave, where they don't rub.</summary>
    public IEnumerable<int> Spread(int low)
    {
        int[] tones = steps.Select(step => RaiseTo(root + step, low)).Order().ToArray();
        for (int i = 0; i + 1 < tones.Length; i++)
            if (tones[i + 1] == tones[i] + 1)
                tones[i] += 12;
        return tones.Order();
    }

    private static int RaiseTo(int pitch, int low) => low + ((pitch - low) % 12 + 12) % 12;
}
