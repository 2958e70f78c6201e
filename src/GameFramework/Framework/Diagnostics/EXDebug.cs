using System.Diagnostics;

namespace GameFramework.Kestrav;

/// <summary>Diagnostic texts for whoever debugs the game. The calls vanish from a build without the symbol KESTRAV_TRACE.</summary>
public static class EXDebug
{
    [Conditional("KESTRAV_TRACE")]
    public static void Log(string str) => Engine.Log.Info(str);

    [Conditional("KESTRAV_TRACE")]
    public static void LogWarning(string str) => Engine.Log.Warning(str);

    [Conditional("KESTRAV_TRACE")]
    public static void LogError(string str) => Engine.Log.Error(str);
}
