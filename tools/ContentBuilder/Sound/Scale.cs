namespace ContentBuilder.Sound;

/// <summary>The notes that belong to a key; everything else in a melody is taken for a slip.</summary>
public sealed class Scale(int root, int[] steps)
{
    private static readonly Dictionary<string, int[]> Modes = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11], ["minor"] = [0, 2, 3, 5, 7, 8, 10], ["harmonic"] = [0, 2, 3, 5, 7, 8, 11],
        ["dorian"] = [0, 2, 3, 5, 7, 9, 10], ["phrygian"] = [0, 1, 3, 5, 7, 8, 10], ["lydian"] = [0, 2, 4, 6, 7, 9, 11],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10],
    };

    public static Scale? Parse(string root, string mode) =>
        Pitch.TryParseClass(root, out int first, out int used) && used == root.Length && Modes.TryGetValue(mode, out int[]? steps)
            ? new Scale(first, steps)
            : null;

    public bool Contains(int pitch) => steps.Contains(((pitch - root) % 12 + 12) % 12);
}
