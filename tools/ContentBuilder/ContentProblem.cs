namespace ContentBuilder;

/// <summary>One of many faults that a check found in the content, written the way compilers print them.</summary>
public sealed record ContentProblem(string File, int Line, string Message)
{
    public override string ToString() => $"{File}({Line}): {Message}";
}
