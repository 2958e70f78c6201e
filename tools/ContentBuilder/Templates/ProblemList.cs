/*
 * Runs pieces of work and turns their content and format faults into a list of problems, while
 * other exceptions pass through.
 */
namespace ContentBuilder.Templates;

/// <summary>Collects faults, so that one of them doesn't hide the next.</summary>
internal sealed class ProblemList
{
    private readonly List<ContentProblem> found = [];

    public IReadOnlyList<ContentProblem> Found => found;

    /// <summary>
    /// Work stops at its first fault, and what it did before stays done. The source supplies the
    /// place for a FormatException, which has none.
    /// </summary>
    public void Try(SourceElement source, Action work)
    {
        try
        {
            work();
        }
        catch (ContentException fault)
        {
            Add(fault);
        }
        catch (FormatException fault)
        {
            found.Add(new ContentProblem(source.File, source.Line, fault.Message));
        }
    }

    public void Add(ContentException fault) => found.Add(new ContentProblem(fault.File, fault.Line, fault.Text));
}
