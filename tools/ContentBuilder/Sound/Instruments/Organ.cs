/*
 * Play adds a steady sine for each pipe that isn't too high, and Shape then gives the sum its
 * envelope and tremble. The note's seed draws tuning, phase and side of each pipe, so the same
 * note gives the same samples. Shape must come last, because it multiplies what the pipes have
 * added.
 */
namespace ContentBuilder.Sound.Instruments;

/// <summary>Rows of pipes, one pure tone each, in a slow tremble.</summary>
public sealed class Organ(VoiceSettings settings) : Instrument
{
    private static readonly (double Ratio, double Level)[] Pipes =
        [(0.5, 0.5), (1, 1), (1.5, 0.28), (2, 0.7), (3, 0.4), (4, 0.42), (5, 0.16), (6, 0.22), (8, 0.2)];

    private readonly Envelope envelope = new(settings.Number("attack", 0.03), 1, 1, settings.Number("release", 0.12));
    private readonly double bright = settings.Number("bright", 1);
    private readonly double tremble = settings.Number("tremble", 0.12);

    public override double Duration(Note note) => note.Length + envelope.Tail;

    public override void Play(Note note, Span<float> left, Span<float> right)
    {
        double frequency = Pitch.Frequency(note.Pitch);
        var grain = new Grain(note.Seed);
        foreach ((double ratio, double pipe) in Pipes)
        {
            // Pipes above 9000 Hz stay silent: at 2000 Hz the ratios from 5 up drop out.
            if (frequency * ratio > 9000)
                continue;
            // The brightness counts once per octave above the note: 0.5 leaves a quarter of the
            // pipe at ratio 4.
            double level = 0.16 * note.Force * pipe * (ratio > 1 ? Math.Pow(bright, Math.Log2(ratio)) : 1);
            double angle = 2 * Math.PI * frequency * ratio * (1 + 0.0008 * grain.Next()) / Rate;
            double start = grain.Next() * Math.PI;
            (double sin, double cos) = Math.SinCos(angle);
            // A point turned by a fixed angle per sample; its y is the sine, without a call to
            // Math.Sin each time.
            double x = Math.Cos(start) * level, y = Math.Sin(start) * level;
            double side = 0.3 * grain.Next();
            for (int i = 0; i < left.Length; i++)
            {
                left[i] += (float)(y * (1 - side));
                right[i] += (float)(y * (1 + side));
                (x, y) = (x * cos - y * sin, x * sin + y * cos);
            }
        }
        Shape(note, left, right);
    }

    private void Shape(Note note, Span<float> left, Span<float> right)
    {
        float[] levels = new float[left.Length];
        envelope.Fill(levels, note.Length);
        for (int i = 0; i < levels.Length; i++)
        {
            // The sides get opposite signs, so one swells while the other sinks, 5.6 times a
            // second.
            double wave = tremble * Math.Sin(2 * Math.PI * 5.6 * i / Rate);
            left[i] *= (float)(levels[i] * (1 + wave));
            right[i] *= (float)(levels[i] * (1 - wave));
        }
    }
}
