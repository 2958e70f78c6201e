namespace Engine;

/// <summary>Something is wrong in a line of a content file.</summary>
public sealed class XmlFaultException(int line, string text, Exception? inner = null) : FormatException($"line {line}: {text}", inner)
{
    public int Line { get; } = line;

    /// <summary>The fault without its place.</summary>
    public string Text { get; } = text;
}
