using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>"figure-sheet": draws a picture of all figures, of those whose path begins with a word, or of one figure's clips.</summary>
public static class FigureCommands
{
    public const string Usage = """
        figure-sheet OUT.png [PATH-BEGINNING] [columns cell scale]   all figures, or some of them
        figure-sheet OUT.png --clips PATH [frames cell scale]        one figure's clips over time
        figure-sheet OUT.png --heads [PATH-BEGINNING] [columns cell] the figures' heads as icons
        """;

    public static int Run(string contentFolder, ReadOnlySpan<string> arguments)
    {
        if (arguments.Length == 0)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        string output = arguments[0];
        string mode = arguments.Length > 1 && arguments[1].StartsWith("--", StringComparison.Ordinal) ? arguments[1] : "";
        var rest = arguments[(mode.Length > 0 ? 2 : 1)..];
        string path = rest.Length > 0 ? rest[0] : "";
        var numbers = rest[Math.Min(rest.Length, 1)..];
        int columns = numbers.Length > 0 ? int.Parse(numbers[0]) : 8;
        int cell = numbers.Length > 1 ? int.Parse(numbers[1]) : 220;
        float scale = numbers.Length > 2 ? float.Parse(numbers[2]) : 0.6f;
        var kit = new FigureKit(contentFolder);
        var sheet = new FigureSheet(kit);
        string[] chosen = [.. kit.FigurePaths().Where(name => name.StartsWith(path, StringComparison.Ordinal))];
        using var image = mode switch
        {
            "--clips" => sheet.DrawClips(path, columns, cell, scale),
            "--heads" => sheet.DrawIcons(chosen, columns, cell, FigureCrop.Head),
            _ => sheet.DrawAll(chosen, columns, cell, scale),
        };
        using var encoded = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(output, encoded.ToArray());
        return 0;
    }
}
