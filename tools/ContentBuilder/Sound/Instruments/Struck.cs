/*
 * TryCreate picks a material by name, and settings may change its decay, hardness and knock. Play
 * adds a fading sine for each partial, then the noise of the mallet, softens both ends and copies
 * the left side to the right. How long a note sounds follows from its pitch and material, not from
 * its written length.
 */
namespace ContentBuilder.Sound.Instruments;

/// <summary>Bars, tines and bells: a handful of pure tones that die away, the high ones first.</summary>
public sealed class Struck : Instrument
{
    /// <summary>
    /// Ratio multiplies the note's frequency, and Decay multiplies the decay of the whole note.
    /// </summary>
    private readonly record struct Partial(double Ratio, double Level, double Decay);

    private static readonly Dictionary<string, (double Decay, Partial[] Partials)> Materials = new()
    {
        ["marimba"] = (0.9, [new(1, 1, 1), new(3.93, 0.22, 0.32), new(9.6, 0.07, 0.12)]),
        ["kalimba"] = (1.5, [new(1, 1, 1), new(2.02, 0.1, 0.5), new(5.6, 0.12, 0.16), new(10.1, 0.04, 0.08)]),
        ["musicbox"] = (1.9, [new(1, 1, 1), new(2.01, 0.16, 0.7), new(4.03, 0.16, 0.42), new(6.27, 0.1, 0.22), new(9.4, 0.035, 0.1)]),
        ["celesta"] = (1.6, [new(1, 1, 1), new(2, 0.08, 0.7), new(4.02, 0.1, 0.3), new(7.1, 0.03, 0.12)]),
        ["vibes"] = (3.2, [new(1, 1, 1), new(3.98, 0.1, 0.35), new(9.8, 0.03, 0.1)]),
        ["bell"] = (4.0, [new(0.5, 0.3, 1.3), new(1, 1, 1), new(1.19, 0.4, 0.8), new(1.5, 0.25, 0.7), new(2, 0.4, 0.55), new(2.74, 0.2, 0.35), new(4.07, 0.1, 0.2)]),
        ["glass"] = (1.2, [new(1, 1, 1), new(2.76, 0.3, 0.5), new(5.4, 0.14, 0.25), new(8.9, 0.05, 0.12)]),
        ["wood"] = (0.12, [new(1, 1, 1), new(2.57, 0.4, 0.5), new(4.9, 0.18, 0.3)]),
    };

    private readonly Partial[] partials;
    private readonly double decay;
    private readonly double hard;
    private readonly double knock;

    private Struck(double decay, Partial[] partials, VoiceSettings settings)
    {
        this.partials = partials;
        this.decay = settings.Number("decay", decay);
        hard = settings.Number("hard", 1);
        knock = settings.Number("knock", 0.12);
    }

    public static IEnumerable<string> Kinds => Materials.Keys;

    public static Struck? TryCreate(string kind, VoiceSettings settings) =>
        Materials.TryGetValue(kind, out var material) ? new Struck(material.Decay, material.Partials, settings) : null;

    /// <summary>
    /// The slowest partial decides: a bell at pitch 60 takes 4 * 1.3 + 0.02 = 5.22 seconds, and
    /// twice the decay at pitch 30. The 0.02 is the time that Soften fades at the end.
    /// </summary>
    public override double Duration(Note note) => DecayOf(note) * partials.Max(partial => partial.Decay) + 0.02;

    public override void Play(Note note, Span<float> left, Span<float> right)
    {
        double frequency = Pitch.Frequency(note.Pitch);
        foreach (var partial in partials)
        {
            double pitch = frequency * partial.Ratio;
            // Leaves out partials above about 18500 Hz, near half the sample rate, beyond which
            // they would fold back as false notes.
            if (pitch > Rate * 0.42)
                continue;
            double level = 0.4 * note.Force * partial.Level;
            // Upper partials grow faster than the force, so soft notes are also duller: at force
            // 0.25 the ground tone keeps 0.25 and these 0.125, before hard is counted.
            if (partial.Ratio > 1)
                level *= hard * Math.Sqrt(note.Force);
            Ring(left, pitch, level, DecayOf(note) * partial.Decay);
        }
        // The knock comes before Soften, so that its sudden start is faded in too.
        Knock(left, note);
        Soften(left);
        left.CopyTo(right);
    }

    /// <summary>Seconds to a thousandth; low bars ring longer.</summary>
    private double DecayOf(Note note) => decay * Math.Pow(2, (60 - note.Pitch) / 30);

    private static void Ring(Span<float> samples, double frequency, double level, double decay)
    {
        double angle = 2 * Math.PI * frequency / Rate;
        double fade = Math.Pow(10, -3 / (decay * Rate));
        // Turn and fade are one step: each sample the point (x, y) moves on by the angle and
        // shrinks a little. With y starting at 0 the sine starts in silence.
        double cos = Math.Cos(angle) * fade, sin = Math.Sin(angle) * fade;
        double x = level, y = 0;
        // After 1.35 decays less than a ten-thousandth is left, so short partials stop early and
        // save work.
        int length = Math.Min(samples.Length, (int)(decay * 1.35 * Rate));
        for (int i = 0; i < length; i++)
        {
            samples[i] += (float)y;
            (x, y) = (x * cos - y * sin, x * sin + y * cos);
        }
    }

    /// <summary>The mallet itself, a few thousandths of a second long.</summary>
    private void Knock(Span<float> samples, Note note)
    {
        var grain = new Grain(note.Seed);
        var filter = new Filter();
        // The knock brightens with the note, 2080 Hz at 440, and stays at 6000 from 2400 Hz up.
        filter.Tune(Math.Min(1200 + 2 * Pitch.Frequency(note.Pitch), 6000), 0.3);
        int length = Math.Min(samples.Length, Rate / 60);
        for (int i = 0; i < length; i++)
        {
            // Used cubed below: halfway through, an eighth of the knock is left.
            double left = 1 - i / (double)length;
            filter.Add(grain.Next());
            samples[i] += (float)(filter.Band * left * left * left * knock * note.Force);
        }
    }

    private static void Soften(Span<float> samples)
    {
        // About a thousandth of a second to rise, short enough to keep the blow, and a fiftieth to
        // fall.
        int attack = Math.Min(samples.Length, Rate / 1000);
        for (int i = 0; i < attack; i++)
            samples[i] *= i / (float)attack;
        int end = Math.Min(samples.Length, Rate / 50);
        for (int i = 0; i < end; i++)
            samples[^(i + 1)] *= i / (float)end;
    }
}
