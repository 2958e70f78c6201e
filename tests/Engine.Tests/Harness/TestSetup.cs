using System.Runtime.CompilerServices;

namespace EngineTests;

internal static class TestSetup
{
    /// <summary>Few tests look at what they load.</summary>
    [ModuleInitializer]
    internal static void DecodeLate() => AtlasFormat.DecodesLate = true;
}
