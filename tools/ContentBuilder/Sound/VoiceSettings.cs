/*
 * Each read of a setting also records its name as known. RefuseRest compares the given names with
 * that record, so it must come after the last read, or good settings would be refused.
 */
using System.Globalization;

namespace ContentBuilder.Sound;

/// <summary>The "name value" pairs behind a voice. An instrument takes what it knows; what is left over was a slip.</summary>
public sealed class VoiceSettings(Dictionary<string, string> values)
{
    private readonly HashSet<string> taken = [];

    public double Number(string name, double otherwise)
    {
        // Noted even if the setting is absent, so that the message in RefuseRest can list it among
        // the known names.
        taken.Add(name);
        if (!values.TryGetValue(name, out string? text))
            return otherwise;
        return double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double value)
            ? value
            : throw new FormatException($"\"{name}\" wants a number, not \"{text}\"");
    }

    public int PitchOf(string name, int otherwise)
    {
        taken.Add(name);
        if (!values.TryGetValue(name, out string? text))
            return otherwise;
        // A pitch needs its octave: "c4" gives 60, while "c" alone is refused.
        return Pitch.TryParse(text, out int pitch) ? pitch : throw new FormatException($"\"{name}\" wants a pitch like c4, not \"{text}\"");
    }

    public void RefuseRest()
    {
        string? unknown = values.Keys.FirstOrDefault(name => !taken.Contains(name));
        if (unknown is not null)
            throw new FormatException($"this voice knows no \"{unknown}\"; it knows {string.Join(", ", taken.Order())}");
    }
}
