using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>"figure-sheet": draws a picture of all figures, of those whose path begins with a word, or of one figure's clips.</summary>
public static class FigureCommands
{
    public const string Usage = """
        figure-sheet OUT.png [PATH-BEGINNING] [columns cell scale]   all figures, or some of them
        figure-sheet OUT.png --clips PATH [frames cell scale]        one figure's clips over time
        """;

    public static int Run(string contentFolder, ReadOnlySpan<string> arguments)
    {
        if (arguments.Length == 0)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        string output = arguments[0];
        bool clips = arguments.Length > 1 && arguments[1] == "--clips";
        string path = clips ? arguments[2] : arguments.Length > 1 ? arguments[1] : "";
        var numbers = arguments[Math.Min(arguments.Length, clips ? 3 : 2)..];
        int columns = numbers.Length > 0 ? int.Parse(numbers[0]) : 8;
        int cell = numbers.Length > 1 ? int.Parse(numbers[1]) : 220;
        float scale = numbers.Length > 2 ? float.Parse(numbers[2]) : 0.6f;
        var kit = new FigureKit(contentFolder);
        var sheet = new FigureSheet(kit);
        using var image = clips
            ? sheet.DrawClips(path, columns, cell, scale)
            : sheet.DrawAll([.. kit.FigurePaths().Where(name => name.StartsWith(path, StringComparison.Ordinal))], columns, cell, scale);
        using var encoded = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(output, encoded.ToArray());
        return 0;
    }
}
