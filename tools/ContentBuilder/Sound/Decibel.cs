namespace ContentBuilder.Sound;

public static class Decibel
{
    public static double ToFactor(double decibel) => Math.Pow(10, decibel / 20);

    public static double FromFactor(double factor) => 20 * Math.Log10(Math.Max(factor, 1e-9));
}
