using System.Globalization;

namespace GameFramework.Kestrav;

/// <summary>Log lines that name the thread they come from.</summary>
public static class MLog
{
    /// <summary>Writes "time [thread]  message" as an information line, from any thread.</summary>
    public static void LogFormat(string threadName, string format, params object[] args) =>
        Log.Info(Format(DateTime.Now, threadName, format, args));

    internal static string Format(DateTime now, string threadName, string format, params object[] args)
    {
        string time = now.ToString("mm：ss：ffff", CultureInfo.InvariantCulture);
        return $"{time} [{threadName}]  {string.Format(CultureInfo.InvariantCulture, format, args)}";
    }
}
