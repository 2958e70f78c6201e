using System.Text.RegularExpressions;

namespace ContentBuilder.Figures;

/// <summary>The tones of one family of devils: light, main and shade on its surfaces, and a dark one for wings, feet and folds.</summary>
public sealed partial record Palette(string Name, string Light, string Main, string Shade, string Dark)
{
    public const string Ink = "#2a0f24";

    public static Dictionary<string, Palette> Load(string file)
    {
        var palettes = new Dictionary<string, Palette>(StringComparer.Ordinal);
        foreach (var element in SourceElement.Load(file).Children)
        {
            element.Allow("name", "light", "main", "shade", "dark");
            var palette = new Palette(element.Required("name"), element.Required("light"), element.Required("main"), element.Required("shade"), element.Required("dark"));
            if (!palettes.TryAdd(palette.Name, palette))
                throw element.Fault($"the palette \"{palette.Name}\" stands here twice");
        }
        return palettes;
    }

    /// <summary>Puts colours in the place of $light, $main, $shade and $dark, and those of the accent in the place of $light2 and so on.</summary>
    public static string Paint(string drawing, Palette skin, Palette accent, string file) => Token().Replace(drawing, match => match.Value switch
    {
        "$light" => skin.Light,
        "$main" => skin.Main,
        "$shade" => skin.Shade,
        "$dark" => skin.Dark,
        "$light2" => accent.Light,
        "$main2" => accent.Main,
        "$shade2" => accent.Shade,
        "$dark2" => accent.Dark,
        "$ink" => Ink,
        _ => throw new ContentException(file, drawing.AsSpan(0, match.Index).Count('\n') + 1, $"there is no colour {match.Value}"),
    });

    [GeneratedRegex(@"\$[a-z]+2?")]
    private static partial Regex Token();
}
