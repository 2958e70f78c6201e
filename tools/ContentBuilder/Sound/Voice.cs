using ContentBuilder.Sound.Instruments;

namespace ContentBuilder.Sound;

/// <summary>An instrument with its place in the mix.</summary>
public sealed class Voice
{
    public Voice(string kind, VoiceSettings settings)
    {
        Instrument = Instrument.Create(kind, settings);
        Level = Decibel.ToFactor(settings.Number("level", 0));
        Pan = settings.Number("pan", 0);
        Room = settings.Number("room", 0.2);
        Echo = settings.Number("echo", 0);
        Low = settings.PitchOf("low", 60);
        Strum = settings.Number("strum", 0);
        settings.RefuseRest();
    }

    public Instrument Instrument { get; }

    public double Level { get; }

    /// <summary>-1 is left, 1 is right.</summary>
    public double Pan { get; }

    public double Room { get; }

    public double Echo { get; }

    /// <summary>Where chords and chord tones begin.</summary>
    public int Low { get; }

    /// <summary>Seconds between the notes of a chord.</summary>
    public double Strum { get; }
}
