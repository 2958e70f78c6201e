using System.Globalization;

namespace LocalServer.Battle;

/// <summary>Battle reports are signed with a number that only this battle has.</summary>
public static class Seal
{
    public static uint NewCode(Random random) => (uint)random.Next(1, int.MaxValue);

    /// <param name="report">The whole report.</param>
    /// <param name="md5">Its field with the seal; it holds the number's text afterwards.</param>
    /// <param name="code">0 when no report is expected.</param>
    public static bool Fits(object report, ref string md5, uint code)
    {
        string seal = md5;
        md5 = code.ToString(CultureInfo.InvariantCulture);
        return code != 0 && seal == EXTool.GetProtoMD5(report);
    }
}
