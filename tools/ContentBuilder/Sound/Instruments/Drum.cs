/*
 * TryCreate finds a kind in the table and lets the voice's settings replace its numbers. Play then
 * adds a sine that falls in pitch and a band of filtered noise into the left side, fades the end
 * and copies the result to the right. The note's force sets the loudness and its seed the noise,
 * while its pitch and length have no effect.
 */
namespace ContentBuilder.Sound.Instruments;

/// <summary>Skins, rattles, blows and rushes: a falling tone and a band of noise, each with its own decay. Has no pitch of its own.</summary>
public sealed class Drum : Instrument
{
    /// <summary>Frequencies in Hz, times in seconds; Drop is in octaves.</summary>
    private sealed record Sound
    {
        /// <summary>
        /// 0 leaves the tone out, and Ring then has no say in the duration.
        /// </summary>
        public double Tone { get; init; }
        /// <summary>
        /// The tone starts this far above Tone: the kick begins at 50 * 2^2 = 200 Hz.
        /// </summary>
        public double Drop { get; init; }
        public double Ring { get; init; } = 0.1;
        public double Noise { get; init; }
        public double From { get; init; } = 2000;
        public double To { get; init; } = 2000;
        public double Swell { get; init; } = 0.001;
        public double Fade { get; init; } = 0.1;
        public double Focus { get; init; } = 0.2;
    }

    private static readonly Dictionary<string, Sound> Sounds = new()
    {
        ["kick"] = new() { Tone = 50, Drop = 2, Ring = 0.32, Noise = 0.15, From = 1800, To = 400, Fade = 0.02 },
        ["snare"] = new() { Tone = 185, Drop = 0.5, Ring = 0.12, Noise = 0.6, From = 3200, To = 2400, Fade = 0.2, Focus = 0 },
        ["brush"] = new() { Noise = 0.4, From = 2600, To = 4200, Swell = 0.015, Fade = 0.16, Focus = 0 },
        ["hat"] = new() { Noise = 0.5, From = 9500, To = 9500, Fade = 0.05, Focus = 0.1 },
        ["openhat"] = new() { Noise = 0.5, From = 9000, To = 8200, Fade = 0.35, Focus = 0.1 },
        ["shaker"] = new() { Noise = 0.4, From = 6200, To = 7200, Swell = 0.018, Fade = 0.07, Focus = 0.3 },
        ["tom"] = new() { Tone = 95, Drop = 0.7, Ring = 0.4, Noise = 0.1, From = 900, To = 500, Fade = 0.05 },
        ["taiko"] = new() { Tone = 62, Drop = 0.9, Ring = 0.7, Noise = 0.3, From = 700, To = 250, Fade = 0.09 },
        ["clap"] = new() { Noise = 0.7, From = 1500, To = 1300, Swell = 0.006, Fade = 0.16, Focus = 0.35 },
        ["crash"] = new() { Noise = 0.5, From = 7000, To = 5000, Fade = 1.8, Focus = 0 },
        ["thud"] = new() { Tone = 70, Drop = 1.5, Ring = 0.22, Noise = 0.5, From = 900, To = 200, Fade = 0.08 },
        ["rush"] = new() { Noise = 0.8, From = 700, To = 3000, Swell = 0.08, Fade = 0.2, Focus = 0.45 },
    };

    private readonly Sound sound;

    /// <summary>
    /// Builds a new Sound, since the one in the table is shared by every drum of its kind.
    /// </summary>
    private Drum(Sound basis, VoiceSettings settings) => sound = new Sound
    {
        Tone = settings.Number("tone", basis.Tone), Drop = settings.Number("drop", basis.Drop),
        Ring = settings.Number("ring", basis.Ring), Noise = settings.Number("noise", basis.Noise),
        From = settings.Number("from", basis.From), To = settings.Number("to", basis.To),
        Swell = settings.Number("swell", basis.Swell), Fade = settings.Number("fade", basis.Fade),
        Focus = settings.Number("focus", basis.Focus),
    };

    public static IEnumerable<string> Kinds => Sounds.Keys;

    public static Drum? TryCreate(string kind, VoiceSettings settings) =>
        Sounds.TryGetValue(kind, out var sound) ? new Drum(sound, settings) : null;

    /// <summary>
    /// The longer of tone and noise decides: for the kick 0.32 * 1.3 + 0.01 = 0.426 seconds. The
    /// 1.3 matches the fade in AddTone, so the tone is down to a thousandth by then.
    /// </summary>
    public override double Duration(Note note) => Math.Max(sound.Tone > 0 ? sound.Ring : 0, sound.Swell + sound.Fade) * 1.3 + 0.01;

    public override void Play(Note note, Span<float> left, Span<float> right)
    {
        if (sound.Tone > 0)
            AddTone(left, note.Force);
        AddNoise(left, note);
        // Leads the last hundredth of a second to zero, so that the cut makes no click; the very
        // last sample is multiplied by 0.
        int end = Math.Min(left.Length, Rate / 100);
        for (int i = 0; i < end; i++)
            left[^(i + 1)] *= i / (float)end;
        left.CopyTo(right);
    }

    private void AddTone(Span<float> samples, double force)
    {
        double phase = 0;
        // A factor per sample that leaves a thousandth, 10^-3, after 1.3 times Ring.
        double fade = Math.Pow(10, -3 / (sound.Ring * 1.3 * Rate));
        // The drop shrinks to a thousandth within 0.13 seconds whatever Ring is, so the pitch
        // settles on Tone early.
        double fall = Math.Pow(10, -3 / (0.13 * Rate));
        double level = 0.8 * force, drop = sound.Drop, attack = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            // Closes 3% of the gap to 1 with each sample: about 95% is reached after 100 samples,
            // some two milliseconds, which softens the start.
            attack += (1 - attack) * 0.03;
            samples[i] += (float)(Math.Sin(phase) * level * attack);
            phase += 2 * Math.PI * sound.Tone * Math.Pow(2, drop) / Rate;
            level *= fade;
            drop *= fall;
        }
    }

    private void AddNoise(Span<float> samples, Note note)
    {
        var grain = new Grain(note.Seed);
        var filter = new Filter();
        double whole = sound.Swell + sound.Fade;
        double fade = Math.Pow(10, -3 / (sound.Fade * 1.2 * Rate));
        double level = 0;
        // At least one sample of swell is needed: the fade only multiplies, so a level that never
        // rose from 0 would stay there.
        int swell = Math.Max(1, (int)(sound.Swell * Rate));
        for (int i = 0; i < samples.Length; i++)
        {
            // Tunes before the first sample, then every 32, as tangent and power are too costly
            // for each one. The sweep is even in octaves: halfway from 700 to 3000 Hz it stands
            // near 1450, and past the end it stays at To.
            if (i % 32 == 0)
                filter.Tune(sound.From * Math.Pow(sound.To / sound.From, Math.Min(1, i / (whole * Rate))), sound.Focus);
            level = i < swell ? (i + 1.0) / swell : level * fade;
            filter.Add(grain.Next());
            samples[i] += (float)(filter.Band * level * sound.Noise * note.Force);
        }
    }
}
