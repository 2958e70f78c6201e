namespace ContentBuilder;

/// <summary>A fault in a source file under content/. The message begins with the file and the line, the way compilers print it, so that an editor can jump there.</summary>
public sealed class ContentException(string file, int line, string message, Exception? inner = null)
    : Exception($"{file}({Math.Max(1, line)}): {message}", inner)
{
    public string File { get; } = file;

    /// <summary>The message without its place.</summary>
    public string Text { get; } = message;

    public int Line { get; } = Math.Max(1, line);
}
