using System.Collections.Concurrent;
using Engine;

namespace ContentBuilder.Building;

/// <summary>Makes what a plan lists, on all cores, and only what the cache lacks.</summary>
public sealed class ContentBuild(ContentPlan plan, ContentCache cache)
{
    /// <summary>A piece of music takes hundreds of megabytes while it is played.</summary>
    private const int SoundsAtOnce = 3;

    private readonly ConcurrentBag<ContentProblem> problems = [.. plan.Problems];

    public ContentPlan Plan { get; } = plan;

    public IEnumerable<ContentProblem> Problems => problems.Distinct().OrderBy(problem => problem.File, StringComparer.Ordinal).ThenBy(problem => problem.Line);

    /// <summary>The finished asset, or null and a problem in the list.</summary>
    public BuiltContent? Make(ContentItem item)
    {
        if (cache.Find(item) is { } known)
            return known;
        try
        {
            var made = item.Make();
            cache.Store(item, made);
            return made;
        }
        catch (ContentException fault)
        {
            problems.Add(new ContentProblem(fault.File, fault.Line, fault.Text));
        }
        catch (ContentProblemsException faults)
        {
            foreach (var problem in faults.Problems)
                problems.Add(problem);
        }
        return null;
    }

    /// <summary>Makes everything that is new. Returns how many assets that were.</summary>
    public int MakeAll()
    {
        ContentItem[] missing = [.. Plan.Items.Where(item => !cache.Has(item))];
        var sounds = missing.ToLookup(static item => item.Kind == AssetReader.Sound);
        Parallel.Invoke(() => MakeAll(sounds[true], SoundsAtOnce), () => MakeAll(sounds[false], Environment.ProcessorCount));
        return missing.Length;
    }

    // One by one, because one asset may take as long as a hundred others.
    private void MakeAll(IEnumerable<ContentItem> items, int atOnce) =>
        Parallel.ForEach(Partitioner.Create(items, EnumerablePartitionerOptions.NoBuffering), new ParallelOptions { MaxDegreeOfParallelism = atOnce }, item => Make(item));
}
