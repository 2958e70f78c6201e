/*
 * Turns decibels into an amplitude factor: 20 gives 10, -20 gives 0.1.
 */
namespace ContentBuilder.Sound;

public static class Decibel
{
    public static double ToFactor(double decibel) => Math.Pow(10, decibel / 20);
}
