namespace ContentBuilder.Sound;

/// <summary>Spreads every knock into many small ones without changing its colour, as rough walls do.</summary>
public sealed class Diffuser(int spread)
{
    private const float Share = 0.62f;

    private readonly float[][] delays = new[] { 113, 163, 241, 367 }.Select(length => new float[length + spread]).ToArray();
    private readonly int[] places = new int[4];

    public float Next(float sample)
    {
        for (int i = 0; i < delays.Length; i++)
        {
            float[] delay = delays[i];
            float old = delay[places[i]];
            float stored = sample + Share * old;
            delay[places[i]] = stored;
            sample = old - Share * stored;
            places[i] = places[i] + 1 == delay.Length ? 0 : places[i] + 1;
        }
        return sample;
    }
}
