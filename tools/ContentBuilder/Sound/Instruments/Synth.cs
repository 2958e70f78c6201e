/*
 * TryCreate takes a sound from the table and lets settings replace most of its numbers. Play adds
 * Count waves to both sides, spread in tuning, and Shape then runs each side through its own
 * filter and the envelope. Random values come from one Grain seeded by the note: first a phase for
 * each wave, then the breath, so the order of the draws is part of the sound. Pitch and filter are
 * worked out anew every 32 samples.
 */
namespace ContentBuilder.Sound.Instruments;

/// <summary>Held notes: a few slightly detuned waves through a filter that opens and closes with the note.</summary>
public sealed class Synth : Instrument
{
    private enum Wave { Sine, Triangle, Saw, Square }

    /// <summary>Cutoff counts from the note's own frequency, so that a voice keeps its colour over all octaves.</summary>
    private sealed record Sound(Wave Wave, Envelope Envelope)
    {
        public int Count { get; init; } = 1;
        /// <summary>
        /// In hundredths of a semitone, from the note to the outermost wave on either side.
        /// </summary>
        public double Detune { get; init; } = 7;
        public double Cutoff { get; init; } = 8;
        /// <summary>
        /// In octaves: how far the cutoff moves as the envelope goes from 0 to 1.
        /// </summary>
        public double Open { get; init; }
        public double Resonance { get; init; }
        /// <summary>
        /// In semitones to either side, once fully grown.
        /// </summary>
        public double Vibrato { get; init; }
        public double Breath { get; init; }
        public double Level { get; init; } = 0.3;
    }

    private static readonly Dictionary<string, Sound> Sounds = new()
    {
        ["pad"] = new(Wave.Saw, new(0.7, 2, 0.8, 1.6)) { Count = 5, Detune = 9, Cutoff = 2.6, Level = 0.2 },
        ["strings"] = new(Wave.Saw, new(0.12, 1, 0.85, 0.35)) { Count = 4, Detune = 8, Cutoff = 5, Vibrato = 0.12, Level = 0.2 },
        ["brass"] = new(Wave.Saw, new(0.04, 0.3, 0.75, 0.14)) { Count = 2, Detune = 5, Cutoff = 2.5, Open = 1.5, Vibrato = 0.06, Level = 0.3 },
        ["bass"] = new(Wave.Triangle, new(0.006, 0.5, 0.55, 0.09)) { Cutoff = 7, Open = 1, Level = 0.55 },
        ["growl"] = new(Wave.Saw, new(0.006, 0.25, 0.6, 0.07)) { Count = 2, Detune = 6, Cutoff = 3, Open = 2, Resonance = 0.3, Level = 0.4 },
        ["flute"] = new(Wave.Triangle, new(0.06, 0.3, 0.85, 0.12)) { Cutoff = 3.5, Vibrato = 0.2, Breath = 0.1, Level = 0.4 },
        ["whistle"] = new(Wave.Sine, new(0.05, 0.3, 0.9, 0.1)) { Cutoff = 9, Vibrato = 0.25, Breath = 0.05, Level = 0.35 },
        ["lead"] = new(Wave.Square, new(0.008, 0.4, 0.7, 0.1)) { Count = 2, Detune = 6, Cutoff = 5, Open = 0.6, Vibrato = 0.12, Level = 0.22 },
        ["zap"] = new(Wave.Saw, new(0.003, 0.2, 0.3, 0.05)) { Cutoff = 6, Level = 0.4 },
        ["bubble"] = new(Wave.Sine, new(0.004, 0.12, 0.3, 0.05)) { Cutoff = 12, Level = 0.5 },
    };

    private readonly Sound sound;
    private readonly Envelope envelope;
    private readonly double width;
    private readonly double bend;
    private readonly double bendTime;

    private Synth(Sound basis, VoiceSettings settings)
    {
        envelope = new Envelope(
            settings.Number("attack", basis.Envelope.Attack), settings.Number("decay", basis.Envelope.Decay),
            settings.Number("sustain", basis.Envelope.Sustain), settings.Number("release", basis.Envelope.Release));
        // Copies the entry, so the shared table stays as it is. Wave and Level can't be set by the
        // voice, and the copy's Envelope is still the table's: notes use the envelope field.
        sound = basis with
        {
            Count = (int)settings.Number("count", basis.Count),
            Detune = settings.Number("detune", basis.Detune),
            Cutoff = settings.Number("cutoff", basis.Cutoff),
            Open = settings.Number("open", basis.Open),
            Resonance = settings.Number("resonance", basis.Resonance),
            Vibrato = settings.Number("vibrato", basis.Vibrato),
            Breath = settings.Number("breath", basis.Breath),
        };
        width = settings.Number("width", 0.7);
        // Semitones above the note, or below if negative, from which it slides to its pitch within
        // bendTime.
        bend = settings.Number("bend", 0);
        bendTime = settings.Number("bendtime", 0.1);
    }

    public static IEnumerable<string> Kinds => Sounds.Keys;

    public static Synth? TryCreate(string kind, VoiceSettings settings) =>
        Sounds.TryGetValue(kind, out var sound) ? new Synth(sound, settings) : null;

    public override double Duration(Note note) => note.Length + envelope.Tail;

    public override void Play(Note note, Span<float> left, Span<float> right)
    {
        var grain = new Grain(note.Seed);
        for (int i = 0; i < sound.Count; i++)
        {
            // Runs evenly from -1 to 1, for five waves -1, -0.5, 0, 0.5, 1; a single wave stays in
            // the middle, where the formula would divide by zero.
            double place = sound.Count == 1 ? 0 : 2.0 * i / (sound.Count - 1) - 1;
            double side = place * width * (i % 2 == 0 ? 1 : -1);
            AddWave(note, place * sound.Detune / 100, grain.Next() * 0.5 + 0.5, 1 - side, 1 + side, left, right);
        }
        // Shape gets a copy of the grain as the waves left it, so the breath goes on from there.
        Shape(note, grain, left, right);
    }

    private void AddWave(Note note, double detune, double phase, double toLeft, double toRight, Span<float> left, Span<float> right)
    {
        // A lone wave starts at the same point in each note. This must come before shake, which
        // takes the start of the vibrato from the phase.
        if (sound.Count == 1)
            phase = 0;
        double step = 0;
        double shake = phase * 6.28;
        // Waves with unrelated phases add up by power, so four of them at half level are about as
        // loud as one.
        double level = 1 / Math.Sqrt(sound.Count);
        for (int i = 0; i < left.Length; i++)
        {
            if (i % 32 == 0)
            {
                double time = i / (double)Rate;
                // Grows over the first 0.4 seconds and swings about five times a second; shake
                // keeps the waves from wavering in step.
                double vibrato = sound.Vibrato * Math.Min(time * 2.5, 1) * Math.Sin(time * 33 + shake);
                // With bend 12 and a time of 0.1 the note starts an octave high, is 6 semitones
                // high after 0.05 seconds and then stays on pitch.
                double glide = bend * Math.Max(0, 1 - time / bendTime);
                step = Pitch.Frequency(note.Pitch + detune + vibrato + glide) / Rate;
            }
            double value = level * Value(phase, step);
            left[i] += (float)(value * toLeft);
            right[i] += (float)(value * toRight);
            phase += step;
            // Keeps the phase from 0 up to 1, the range that Value and Corner count on.
            phase -= Math.Floor(phase);
        }
    }

    /// <summary>
    /// Step is the share of a period that one sample covers, which tells Corner how wide a jump is.
    /// The saw has one jump per period; the square has two in opposite directions, so the second
    /// corner, half a period on, has the other sign.
    /// </summary>
    private double Value(double phase, double step) => sound.Wave switch
    {
        Wave.Sine => Math.Sin(2 * Math.PI * phase),
        Wave.Triangle => 1 - 4 * Math.Abs(phase - 0.5),
        Wave.Saw => 2 * phase - 1 - Corner(phase, step),
        _ => (phase < 0.5 ? 1 : -1) + Corner(phase, step) - Corner((phase + 0.5) % 1, step),
    };

    /// <summary>Rounds the jump of a wave just enough that it doesn't fold back as false notes.</summary>
    private static double Corner(double phase, double step)
    {
        // The first sample after the jump: the result goes from -1 at the jump to 0 one step
        // later. A saw, which starts at -1, is thus lifted to 0 there.
        if (phase < step)
        {
            double near = phase / step;
            return near + near - near * near - 1;
        }
        // The last sample before the jump: here it goes from 0 to 1, which pulls the saw's top
        // down to 0, so both sides of the jump meet.
        if (phase > 1 - step)
        {
            double near = (phase - 1) / step;
            return near * near + near + near + 1;
        }
        return 0;
    }

    private void Shape(Note note, Grain grain, Span<float> left, Span<float> right)
    {
        float[] levels = new float[left.Length];
        envelope.Fill(levels, note.Length);
        var leftFilter = new Filter();
        var rightFilter = new Filter();
        double frequency = Pitch.Frequency(note.Pitch);
        for (int i = 0; i < left.Length; i++)
        {
            if (i % 32 == 0)
            {
                // At level 0.5 and force 1 the cutoff is just frequency times Cutoff. Brass, with
                // Open 1.5, goes 0.75 octaves above that at level 1 and as far below at level 0; a
                // force of 0.6 takes off another 0.4 octaves.
                double cutoff = frequency * sound.Cutoff * Math.Pow(2, sound.Open * (levels[i] - 0.5) + (note.Force - 1));
                leftFilter.Tune(Math.Min(cutoff, 14000), sound.Resonance);
                rightFilter.Tune(Math.Min(cutoff, 14000), sound.Resonance);
            }
            // Drawn once for both sides, so the breath sits in the middle; it passes the filter
            // and the envelope with the waves.
            double breath = sound.Breath * grain.Next();
            double level = levels[i] * note.Force * sound.Level;
            leftFilter.Add(left[i] + breath);
            rightFilter.Add(right[i] + breath);
            left[i] = (float)(leftFilter.Low * level);
            right[i] = (float)(rightFilter.Low * level);
        }
    }
}
