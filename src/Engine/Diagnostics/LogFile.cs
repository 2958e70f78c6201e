using System.Globalization;

namespace Engine;

/// <summary>Writes the log into a file as it comes, the file of the last run kept beside it. Never throws and never grows without bound.</summary>
public sealed class LogFile : IDisposable
{
    private const long LargestSize = 8 * 1024 * 1024;

    private readonly Lock gate = new();
    private StreamWriter? writer;

    public LogFile(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            if (File.Exists(path))
                File.Move(path, Path.ChangeExtension(path, ".previous.log"), overwrite: true);
            writer = new StreamWriter(path) { AutoFlush = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"No log file at {path}: {error.Message}");
        }
        Log.Written += Write;
    }

    public void Dispose()
    {
        Log.Written -= Write;
        lock (gate)
        {
            writer?.Dispose();
            writer = null;
        }
    }

    private void Write(LogLine line)
    {
        lock (gate)
        {
            if (writer is null || writer.BaseStream.Position > LargestSize)
                return;
            try
            {
                string time = line.Time.ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture);
                writer.WriteLine($"{time} {line.Kind}: {line.Message}");
                if (line.Kind is LogKind.Error or LogKind.Exception && line.Stack.Length > 0)
                    writer.WriteLine(line.Stack);
            }
            catch (IOException)
            {
                writer = null;
            }
        }
    }
}
