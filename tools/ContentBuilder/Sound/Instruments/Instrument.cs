namespace ContentBuilder.Sound.Instruments;

/// <summary>Turns one note into samples. A note begins and ends in silence, whatever its length.</summary>
public abstract class Instrument
{
    public const int Rate = 44100;

    /// <summary>Seconds for which the note is heard in all.</summary>
    public abstract double Duration(Note note);

    /// <summary>Fills both sides, which come cleared and have the length that <see cref="Duration"/> asked for.</summary>
    public abstract void Play(Note note, Span<float> left, Span<float> right);

    public static Instrument Create(string kind, VoiceSettings settings)
    {
        if (kind is "pluck")
            return new Pluck(settings);
        if (kind is "organ")
            return new Organ(settings);
        return (Instrument?)Struck.TryCreate(kind, settings)
            ?? (Instrument?)Synth.TryCreate(kind, settings)
            ?? Drum.TryCreate(kind, settings)
            ?? throw new FormatException($"there is no instrument \"{kind}\"; there are pluck, organ, "
                + string.Join(", ", Struck.Kinds.Concat(Synth.Kinds).Concat(Drum.Kinds)));
    }
}
