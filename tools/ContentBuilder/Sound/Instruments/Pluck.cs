/*
 * Strike fills a loop with the string's first shape, and Play reads it round and round, writing
 * each sample back a little duller, weaker and later. The loop's length sets the pitch, together
 * with the delay of the two small filters in it. Damp then fades the end, and the left side is
 * copied to the right.
 */
namespace ContentBuilder.Sound.Instruments;

/// <summary>A plucked string: a wave runs round a loop of the string's length and loses its brightness on the way.</summary>
public sealed class Pluck(VoiceSettings settings) : Instrument
{
    private readonly double decay = settings.Number("decay", 2.2);
    private readonly double bright = settings.Number("bright", 0.6);
    private readonly double place = settings.Number("place", 0.28);
    private readonly double release = settings.Number("release", 0.35);

    /// <summary>1 lets strings ring on after the note, as on a harp.</summary>
    private readonly bool ring = settings.Number("ring", 0) > 0;

    public override double Duration(Note note) => ring ? Math.Max(decay, note.Length + release) : note.Length + release;

    public override void Play(Note note, Span<float> left, Span<float> right)
    {
        double frequency = Pitch.Frequency(note.Pitch);
        double blur = 0.5 * (1 - Math.Clamp(bright, 0, 0.98));
        // One period in samples, less the delay of the blur. At 441 Hz and bright 0.6 that is 100
        // - 0.2 = 99.8: 99 whole samples and a rest of 0.8.
        double length = Rate / frequency - blur;
        int whole = (int)(length - 0.3);
        double rest = length - whole;
        // Sets the all-pass filter that delays by the rest, since a loop of whole samples alone
        // would be out of tune.
        double pass = (1 - rest) / (1 + rest);
        // Applied once per round, so that a thousandth is left after decay seconds at any pitch.
        double loss = Math.Pow(10, -3 / (frequency * decay));

        float[] loop = Strike(note, whole);
        double before = 0, passIn = 0, passOut = 0;
        for (int i = 0, at = 0; i < left.Length; i++)
        {
            double sample = loop[at];
            double blurred = loss * ((1 - blur) * sample + blur * before);
            before = sample;
            passOut = pass * (blurred - passOut) + passIn;
            passIn = blurred;
            loop[at] = (float)passOut;
            left[i] = (float)(0.6 * sample * note.Force);
            at = at + 1 == whole ? 0 : at + 1;
        }
        // A ringing string fades over its last quarter second, others from the note's end; Damp
        // limits a start below 0.
        Damp(left, ring ? left.Length - Rate / 4 : (int)(note.Length * Rate));
        left.CopyTo(right);
    }

    /// <summary>The string's shape in the moment the finger leaves it, with a little of the nail's noise.</summary>
    private float[] Strike(Note note, int length)
    {
        var grain = new Grain(note.Seed);
        float[] shape = new float[length];
        double soft = 0;
        // Harder strokes let more of the sharp edge through: at bright 0.6, force 1 gives 0.48 and
        // force 0.5 gives 0.3.
        double open = Math.Clamp(0.12 + 0.6 * bright * note.Force, 0.05, 0.95);
        // The average of the shape, taken off so that no constant offset runs round the loop.
        double mean = 2 * place - 1;
        for (int i = 0; i < length; i++)
        {
            double edge = (i < length * place ? 1 : -1) - mean;
            soft += (0.5 * edge + 0.12 * grain.Next() - soft) * open;
            shape[i] = (float)soft;
        }
        return shape;
    }

    private static void Damp(Span<float> samples, int from)
    {
        from = Math.Clamp(from, 0, samples.Length);
        int rest = samples.Length - from;
        for (int i = 0; i < rest; i++)
        {
            double left = 1 - i / (double)rest;
            samples[from + i] *= (float)(left * left);
        }
    }
}
