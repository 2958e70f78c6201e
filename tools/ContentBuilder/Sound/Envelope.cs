namespace ContentBuilder.Sound;

/// <summary>The rise, fall, hold and release of a note's loudness, in seconds; always begins and ends in silence.</summary>
public readonly record struct Envelope(double Attack, double Decay, double Sustain, double Release)
{
    /// <summary>How long the note is heard after its key was let go.</summary>
    public double Tail => Release * 1.2 + 0.01;

    /// <summary>Writes the loudness of each sample; the last hundredth of a second is led to zero.</summary>
    public void Fill(Span<float> levels, double held)
    {
        int rate = Instruments.Instrument.Rate;
        int release = (int)(held * rate);
        double level = 0;
        bool rising = true;
        double rise = 1 - Math.Exp(-1.8 / (Math.Max(Attack, 0.002) * rate));
        double fall = 1 - Math.Exp(-3 / (Math.Max(Decay, 0.002) * rate));
        double end = 1 - Math.Exp(-5 / (Math.Max(Release, 0.004) * rate));
        for (int i = 0; i < levels.Length; i++)
        {
            if (i >= release)
                level -= level * end;
            else if (rising)
            {
                level += (1.2 - level) * rise;
                rising = level < 1;
            }
            else
                level += (Sustain - level) * fall;
            levels[i] = (float)level;
        }
        int fade = Math.Min(levels.Length, rate / 100);
        for (int i = 0; i < fade; i++)
            levels[^(i + 1)] *= i / (float)fade;
    }
}
