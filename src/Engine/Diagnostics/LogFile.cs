using System.Globalization;

namespace Engine;

/// <summary>
/// Writes the log into a file as it comes, and keeps the one before beside it: the last run's, or what was written before the file
/// grew too large. Never throws.
/// </summary>
public sealed class LogFile : IDisposable
{
    private const long LargestSize = 8 * 1024 * 1024;

    private readonly Lock gate = new();
    private readonly string path;
    private StreamWriter? writer;

    public LogFile(string path)
    {
        this.path = path;
        Begin();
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

    private void Begin()
    {
        try
        {
            writer?.Dispose();
            writer = null;
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            if (File.Exists(path))
                File.Move(path, Path.ChangeExtension(path, ".previous.log"), overwrite: true);
            writer = new StreamWriter(path) { AutoFlush = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"No log file at {path}: {error.Message}");
        }
    }

    private void Write(LogLine line)
    {
        lock (gate)
        {
            if (writer?.BaseStream.Position > LargestSize)
                Begin();
            if (writer is null)
                return;
            try
            {
                string time = line.Time.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture);
                writer.WriteLine($"{time} {line.Kind}: {line.Message}");
                if (line.Kind is LogKind.Error or LogKind.Exception && line.Stack.Length > 0)
                    writer.WriteLine(line.Stack);
            }
            catch (IOException)
            {
                // A full disk may have room again for the next line.
            }
        }
    }
}
