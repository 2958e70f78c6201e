using ContentBuilder.Sound.Instruments;

namespace ContentBuilder.Sound;

/// <summary>How loud a sound seems to the ear, in LUFS as ITU-R BS.1770 reckons it.</summary>
public static class Loudness
{
    /// <summary>Of music the loudness over its whole length, pauses left out; of a short sound its loudest 0.4 seconds.</summary>
    public static double Measure(Stereo sound, bool music)
    {
        int step = Instrument.Rate / 10;
        double[] left = Energies(sound.Left, step), right = Energies(sound.Right, step);
        int count = Math.Max(1, left.Length - 3);
        double[] blocks = new double[count];
        for (int i = 0; i < count; i++)
            for (int k = i; k < Math.Min(i + 4, left.Length); k++)
                blocks[i] += (left[k] + right[k]) / (4 * step);
        if (!music)
            return ToLufs(blocks.Max());
        double[] heard = blocks.Where(block => ToLufs(block) > -70).ToArray();
        double gate = ToLufs(heard.Average()) - 10;
        return ToLufs(heard.Where(block => ToLufs(block) > gate).Average());
    }

    private static double ToLufs(double energy) => -0.691 + 10 * Math.Log10(energy + 1e-12);

    private static double[] Energies(float[] samples, int step)
    {
        // The ear's curve: the head lifts what lies above 1.7 kHz by 4 dB, and deep bass counts little.
        var shelf = new Biquad(1.5308412300498355, -2.6509799951536985, 1.1690790799210682, -1.6636551132560902, 0.7125954280732254);
        var deep = new Biquad(1, -2, 1, -1.9891696736297957, 0.9891990357870394);
        double[] energies = new double[samples.Length / step + 1];
        for (int i = 0; i < samples.Length; i++)
        {
            double value = deep.Next(shelf.Next(samples[i]));
            energies[i / step] += value * value;
        }
        return energies;
    }

    private struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        private double first, second;

        public double Next(double input)
        {
            double output = b0 * input + first;
            first = b1 * input - a1 * output + second;
            second = b2 * input - a2 * output;
            return output;
        }
    }
}
