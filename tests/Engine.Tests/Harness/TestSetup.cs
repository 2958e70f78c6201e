using System.Runtime.CompilerServices;

namespace EngineTests;

internal static class TestSetup
{
    /// <summary>Few tests look at what they load, and none pulls the plug of the machine.</summary>
    [ModuleInitializer]
    internal static void SpareTime() => (AtlasFormat.DecodesLate, SafeFile.WaitsForDisk) = (true, false);

    /// <summary>One word about what is missing, where else every test would tell of it at length.</summary>
    [ModuleInitializer]
    internal static void NeedFonts()
    {
        if (FontBook.CanWrite('D'))
            return;
        Console.Error.WriteLine("This machine lacks fonts or libfontconfig1. README.md says what a bare Linux machine needs");
        Environment.Exit(1);
    }
}
