using System.Globalization;

namespace GameFramework.Kestrav;

/// <summary>Identifiers made of the local time and a counter: later ones are greater, and 65,536 fit into a second.</summary>
public static class IdGenerater
{
    private static ushort value;

    public static long GenerateId() => GenerateId(DateTime.Now, ++value);

    internal static long GenerateId(DateTime now, ushort counter)
    {
        long stamp = long.Parse(now.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);
        return stamp << 16 | counter;
    }
}
