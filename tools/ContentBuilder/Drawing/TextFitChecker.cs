/*
 * Clones and lays out the interface templates once per language and gathers the texts that
 * overflow. The rounds share one engine, one set of bundles and one camera object; SampleTexts
 * changes the language before each round. The findings become problems that point to a line in the
 * template's XML file.
 */
using ContentBuilder.Building;
using Engine;
using GameFramework.Kestrav;

namespace ContentBuilder.Drawing;

/// <summary>Opens every interface template in every language and lists the texts that run out of their boxes.</summary>
internal static class TextFitChecker
{
    private const string Folder = "Template/UI/";

    public static IEnumerable<ContentProblem> Check(ContentBuild build)
    {
        using var engine = new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        var camera = new SceneObject("UICamera");
        camera.Transform.SizeDelta = Screen.Size;
        var bundles = new DrawingBundles(build, engine);
        // The key leaves out the language: the first one in which a text overflows is kept, and
        // TryAdd drops the later ones.
        var found = new Dictionary<(string File, string Text), string>();
        foreach (string language in SampleTexts.Names)
        {
            SampleTexts.Load(build.Plan, language);
            foreach (var item in build.Plan.Items.Where(item => item.Path.StartsWith(Folder, StringComparison.Ordinal)))
            {
                if (bundles.Load<SceneObject>(item) is not { } template)
                    continue;
                var shown = template.Clone(camera);
                // No frame is run here, so the layout is worked out by hand before the texts are
                // measured.
                LayoutGroup.RebuildNow(shown);
                string file = Path.ChangeExtension(build.Plan.PathOf(item.Path), ".xml");
                // A localization key is the same in each language, so it joins the findings and
                // can be searched for in the file.
                foreach (var text in shown.GetComponentsInChildren<Text>())
                    if (text.IsOverflowing)
                        found.TryAdd((file, text.GetComponent<LocalizationText>()?.Text ?? text.Value), $"{language}: \"{text.Value}\"");
                shown.DestroyNow();
            }
        }
        return found.Select(entry => new ContentProblem(
            entry.Key.File, FindLine(entry.Key.File, entry.Key.Text), $"the text runs out of its box in {entry.Value}"));
    }

    /// <summary>The line of the file that names the text; the first one when a shared piece does.</summary>
    private static int FindLine(string file, string text)
    {
        int line = Array.FindIndex(File.ReadAllLines(file), content => content.Contains($"\"{text}\"", StringComparison.Ordinal));
        return Math.Max(0, line) + 1;
    }
}
