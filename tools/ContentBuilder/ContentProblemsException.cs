namespace ContentBuilder;

/// <summary>Several faults in one asset's sources, so that all can be mended at once.</summary>
public sealed class ContentProblemsException(IReadOnlyList<ContentProblem> problems) : Exception(string.Join('\n', problems))
{
    public IReadOnlyList<ContentProblem> Problems { get; } = problems;
}
