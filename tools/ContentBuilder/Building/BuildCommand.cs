/*
 * Turns the content folder into bundles, or only lists its faults. Both ways plan all assets first
 * and then make those that the cache lacks; a build goes on to write the bundles, while a check
 * runs further checkers over the result. Builds take turns through a lock file, held from before
 * planning until the method returns. Faults go to the error stream and make the exit code 1.
 */
using System.Diagnostics;
using ContentBuilder.Checks;
using ContentBuilder.Drawing;
using ContentBuilder.Tables;
using GameFramework.Kestrav;

namespace ContentBuilder.Building;

/// <summary>"build": brings a folder of bundles up to date. "check": only looks for faults.</summary>
internal static class BuildCommand
{
    public const string Usage = """
        build --output FOLDER [--settings FILE] [--scramble] [--key BYTE]   makes the bundles; FILE gets the public key of the game logic
              [--short-music]                                               for tests, which don't listen to it
        check                                                               lists every fault in the content
        """;

    public static int Build(CommandLine options)
    {
        string output = Path.GetFullPath(options.Required("output"));
        bool scramble = options.Has("scramble");
        // Must be set before the folder is judged or written: the key is part of the digests
        // there, so another key makes the bundles out of date.
        if (options.Text("key") is { } text)
            EXTool.key = byte.Parse(text);
        // Builds of several projects at once come here at the same time; the second then finds everything done.
        using var gate = WaitForTurn(Path.Combine(options.Root, "artifacts"));
        var watch = Stopwatch.StartNew();
        using var key = new SigningKey(options.Text("keys") ?? Path.Combine(options.Root, "keys"));
        var plan = ContentSteps.Plan(options.ContentFolder, key, options.Has("short-music"));
        foreach (var warning in plan.Warnings)
            Console.Error.WriteLine($"{warning.File}({warning.Line}): warning CONTENT: {warning.Message}");
        // Comes before the early return, so the settings get the public key even when no bundle
        // changes.
        if (options.Text("settings") is { } settings)
            key.WriteTo(settings);
        var folder = new BundleFolder(output, scramble);
        // A plan with problems goes on even if the folder is current, so that they are reported
        // below.
        if (plan.Problems.Count == 0 && folder.IsUpToDate(plan))
            return 0;

        var cache = new ContentCache(options.CacheFolder);
        var build = new ContentBuild(plan, cache);
        int made = build.MakeAll();
        // A fault leaves the bundles as they were, but assets already made stay in the cache for
        // the next build.
        if (Report([.. build.Problems]))
            return 1;
        int written = folder.Write(build);
        cache.Clean(plan.Items);
        Console.WriteLine($"Content: {made} of {plan.Items.Count} assets made, {written} bundles written in {watch.Elapsed.TotalSeconds:0.0} s");
        return 0;
    }

    public static int Check(CommandLine options) => Report(FindFaults(options)) ? 1 : 0;

    public static IReadOnlyList<ContentProblem> FindFaults(CommandLine options)
    {
        // Without a key the plan leaves out the game logic.
        var build = new ContentBuild(ContentSteps.Plan(options.ContentFolder), new ContentCache(options.CacheFolder));
        build.MakeAll();
        return [.. build.Problems, .. TextFitChecker.Check(build), .. TableChecker.CheckContent(options.ContentFolder), .. NamedWidgetChecker.Check(build)];
    }

    /// <summary>Prints the faults the way compilers do, so that the build and editors understand them.</summary>
    private static bool Report(IReadOnlyCollection<ContentProblem> problems)
    {
        foreach (var problem in problems)
            Console.Error.WriteLine($"{problem.File}({problem.Line}): error CONTENT: {problem.Message}");
        return problems.Count > 0;
    }

    private static FileStream WaitForTurn(string folder)
    {
        // A missing folder would raise an IOException too, which the loop below would retry for
        // ten minutes.
        Directory.CreateDirectory(folder);
        for (var watch = Stopwatch.StartNew(); ; Thread.Sleep(100))
        {
            try
            {
                // The open handle is the lock, not the file, which stays behind. After ten minutes
                // the filter lets the exception out.
                return new FileStream(Path.Combine(folder, "content.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (watch.Elapsed < TimeSpan.FromMinutes(10))
            {
            }
        }
    }
}
