using ContentBuilder.Sound.Instruments;

namespace ContentBuilder.Sound;

/// <summary>The walls that answer: eight delays that feed each other, each a little duller than the last time round.</summary>
public sealed class Room
{
    private static readonly int[] Lengths = [1123, 1327, 1559, 1801, 2053, 2311, 2593, 2897];

    private readonly float[][] delays = Lengths.Select(length => new float[length]).ToArray();
    private readonly int[] places = new int[Lengths.Length];
    private readonly double[] losses;
    private readonly double[] dulled = new double[Lengths.Length];
    private readonly Diffuser leftWall = new(0), rightWall = new(17);

    /// <param name="seconds">until a sound has died away to a thousandth</param>
    public Room(double seconds) =>
        losses = Lengths.Select(length => Math.Pow(10, -3.0 * length / (seconds * Instrument.Rate))).ToArray();

    /// <summary>Adds the answer to <paramref name="sent"/> onto <paramref name="heard"/>.</summary>
    public void Answer(Stereo sent, Stereo heard)
    {
        Span<double> taps = stackalloc double[Lengths.Length];
        for (int i = 0; i < sent.Length; i++)
        {
            float left = leftWall.Next(sent.Left[i]), right = rightWall.Next(sent.Right[i]);
            double sum = 0;
            for (int k = 0; k < taps.Length; k++)
            {
                dulled[k] += (delays[k][places[k]] - dulled[k]) * 0.62;
                taps[k] = dulled[k] * losses[k];
                sum += taps[k];
            }
            // Each delay gets back its own tone less a quarter of all: nothing is lost or added on the way round.
            double shared = sum / 4;
            for (int k = 0; k < taps.Length; k++)
            {
                double input = k % 2 == 0 ? left : right;
                delays[k][places[k]] = (float)(input * 0.5 + taps[k] - shared);
                places[k] = places[k] + 1 == Lengths[k] ? 0 : places[k] + 1;
            }
            heard.Left[i] += (float)(taps[0] - taps[2] + taps[4] - taps[6]);
            heard.Right[i] += (float)(taps[1] - taps[3] + taps[5] - taps[7]);
        }
    }
}
