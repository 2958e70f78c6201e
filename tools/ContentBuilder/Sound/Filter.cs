namespace ContentBuilder.Sound;

/// <summary>A two-pole filter that may be swept while it sounds; gives its low, middle and high part at once.</summary>
public struct Filter
{
    private double slope, damping, scale, first, second;

    public double Low { get; private set; }

    public double Band { get; private set; }

    public double High { get; private set; }

    /// <param name="frequency">in Hz</param>
    /// <param name="resonance">0 is smooth, 1 whistles</param>
    public void Tune(double frequency, double resonance)
    {
        slope = Math.Tan(Math.PI * Math.Clamp(frequency, 10, Instruments.Instrument.Rate * 0.45) / Instruments.Instrument.Rate);
        damping = 1.414 * (1 - 0.95 * resonance);
        scale = 1 / (1 + slope * (slope + damping));
    }

    public void Add(double sample)
    {
        High = (sample - (damping + slope) * first - second) * scale;
        Band = slope * High + first;
        first = slope * High + Band;
        Low = slope * Band + second;
        second = slope * Band + Low;
    }
}
