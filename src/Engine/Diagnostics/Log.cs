namespace Engine;

/// <summary>The kinds of log lines; the numbers are what the error upload sends.</summary>
public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Info = 3,
    Exception = 4,
}

public readonly record struct LogLine(LogKind Kind, string Message, string Stack, DateTimeOffset Time);

/// <summary>The log that every thread may write to. Whoever listens is told on the writing thread and must not write itself.</summary>
public static class Log
{
    /// <summary>Raised for each line on the thread that wrote it.</summary>
    public static event Action<LogLine>? Written;

    public static void Info(string message) => Write(LogKind.Info, message, "");

    public static void Warning(string message) => Write(LogKind.Warning, message, "");

    public static void Error(string message) => Write(LogKind.Error, message, Environment.StackTrace);

    public static void Exception(Exception error, EngineObject? source = null)
    {
        string place = source is null ? "" : $" (in {source})";
        Write(LogKind.Exception, $"{error.GetType().Name}: {error.Message}{place}", error.ToString());
    }

    public static void Write(LogKind kind, string message, string stack) =>
        Written?.Invoke(new LogLine(kind, message, stack, DateTimeOffset.Now));
}
