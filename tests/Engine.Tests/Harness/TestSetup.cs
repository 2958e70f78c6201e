using System.Runtime.CompilerServices;

namespace EngineTests;

internal static class TestSetup
{
    /// <summary>Few tests look at what they load, and none pulls the plug of the machine.</summary>
    [ModuleInitializer]
    internal static void SpareTime() => (AtlasFormat.DecodesLate, SafeFile.WaitsForDisk) = (true, false);
}
