using ContentBuilder.Art;

namespace ContentBuilder.Figures;

/// <summary>
/// Everything that figures are put together from: content/Figures with its parts/, clips/, palettes.xml and skeleton.xml.
/// Safe to use from several threads, so that many figures are built at once.
/// </summary>
public sealed class FigureKit
{
    private const string Hands = "arms";

    private readonly string folder;
    private readonly Dictionary<string, Palette> palettes;
    private readonly Dictionary<string, Dictionary<string, ClipText>> clips = new(StringComparer.Ordinal);

    /// <param name="contentFolder">The folder content/ of the project.</param>
    public FigureKit(string contentFolder)
    {
        folder = Path.Combine(contentFolder, "Figures");
        palettes = Palette.Load(Path.Combine(folder, "palettes.xml"));
        Plan = SkeletonPlan.Load(Path.Combine(folder, "skeleton.xml"));
        Rasterizer = SvgRasterizer.FromFile(Path.Combine(contentFolder, "Art", "defs.svg"));
        string common = Path.Combine(folder, "clips");
        clips[""] = LoadClips(common);
        foreach (string set in Directory.EnumerateDirectories(common))
            clips[Path.GetFileName(set)] = LoadClips(set);
    }

    public SkeletonPlan Plan { get; }

    public SvgRasterizer Rasterizer { get; }

    /// <summary>Paths of all figures, relative to content/Figures and without the extension. They stand in folders; the files beside these describe the kit.</summary>
    public IEnumerable<string> FigurePaths() =>
        from file in Directory.EnumerateFiles(folder, "*.xml", SearchOption.AllDirectories)
        let path = Path.GetRelativePath(folder, file).Replace('\\', '/')[..^4]
        where path.Contains('/')
        orderby path
        select path;

    public FigureDefinition LoadFigure(string path)
    {
        var figure = FigureDefinition.Load(Path.Combine(folder, path + ".xml"));
        if (figure.Parts.Exists(static part => part.Kind == Hands))
            foreach (var slot in Plan.Slots)
                if (slot.Hidden is { } drawing)
                    figure.Parts.Add(new FigurePart($"{slot.Kind}/{drawing}", "", figure.Source));
        return figure;
    }

    public Palette FindPalette(string name, SourceElement source) =>
        palettes.GetValueOrDefault(name) ?? throw source.Fault($"there is no palette \"{name}\"; palettes.xml has {string.Join(", ", palettes.Keys)}");

    public PartDrawing LoadPart(FigurePart part, Palette skin, Palette accent)
    {
        string file = Path.Combine(folder, "parts", part.Name + ".svg");
        return File.Exists(file) ? PartDrawing.Load(file, skin, accent) : throw part.Source.Fault($"there is no part \"{part.Name}\"");
    }

    /// <summary>The common clips, and over them those of the figure's own ways to move.</summary>
    public IEnumerable<ClipText> ClipsFor(FigureDefinition figure)
    {
        var chosen = new SortedDictionary<string, ClipText>(clips[""], StringComparer.Ordinal);
        foreach (string move in figure.Moves)
            foreach (var (name, clip) in clips.GetValueOrDefault(move) ?? throw figure.Source.Fault($"there is no folder clips/{move}"))
                chosen[name] = clip;
        return chosen.Values;
    }

    private static Dictionary<string, ClipText> LoadClips(string folder)
    {
        var loaded = new Dictionary<string, ClipText>(StringComparer.Ordinal);
        foreach (string file in Directory.EnumerateFiles(folder, "*.clip").Order(StringComparer.Ordinal))
        {
            var clip = ClipText.Load(file);
            if (!loaded.TryAdd(clip.Name, clip))
                throw new ContentException(file, 1, $"the clip \"{clip.Name}\" stands in this folder twice");
        }
        return loaded;
    }
}
