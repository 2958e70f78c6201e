/*
 * Reads the options, has a FigureSheet draw the chosen figures, and writes the image as a PNG to
 * the path in the first word. Run picks one of three drawings: one figure's clips, heads, or whole
 * figures.
 */
using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>"figure-sheet": draws figures to a picture, to be looked at.</summary>
public static class FigureCommands
{
    public const string Usage = """
        figure-sheet OUT.png [BEGINNING] [--heads]                          draws all figures, or those whose path begins so
        figure-sheet OUT.png --clips PATH                                   draws one figure's clips over time
            [--columns N] [--cell PIXELS] [--scale FACTOR]
        """;

    public static int Run(CommandLine options)
    {
        if (options.Words.Count == 0)
            throw new ArgumentException(Usage);
        int columns = (int)Number(options, "columns", 10);
        int cell = (int)Number(options, "cell", 240);
        // The default follows the cell: 240 pixels give 0.6, and 400 give 1.
        float scale = Number(options, "scale", cell / 400f);
        var kit = new FigureKit(options.ContentFolder);
        var sheet = new FigureSheet(kit);
        string beginning = options.Words.ElementAtOrDefault(1) ?? "";
        string[] chosen = [.. kit.FigurePaths().Where(path => path.StartsWith(beginning, StringComparison.Ordinal))];
        // "--clips" wins over "--heads" and takes its own path, so the chosen beginning has no
        // effect on it. Heads are drawn without the scale.
        using var image = options.Text("clips") is { } figure ? sheet.DrawClips(figure, columns, cell, scale)
            : options.Has("heads") ? sheet.DrawIcons(chosen, columns, cell, FigureCrop.Head)
            : sheet.DrawAll(chosen, columns, cell, scale);
        using var encoded = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(options.Words[0], encoded.ToArray());
        return 0;
    }

    /// <summary>
    /// A missing option gives the default, but one that is there must be a number above 0: "--cell
    /// 0" throws instead of falling back.
    /// </summary>
    private static float Number(CommandLine options, string name, float otherwise) =>
        options.Text(name) is not { } text ? otherwise
            : float.TryParse(text, out float number) && number > 0 ? number
            : throw new ArgumentException($"--{name} takes a number above 0, not \"{text}\"");
}
