namespace ContentBuilder.Figures;

/// <summary>One drawing that a figure wears: which one, and how it is placed on its bone.</summary>
/// <param name="Id">Set when the figure has a second part of the kind, such as a third eye.</param>
public sealed record FigurePart(string Name, string Id, SourceElement Source)
{
    /// <summary>The folder of the drawing; a figure has one part of each kind, and more with an id.</summary>
    public string Kind => Name[..Name.IndexOf('/')];

    public string Key => Id.Length == 0 ? Kind : $"{Kind}:{Id}";
}

/// <summary>A bone that only this figure has. It moves as the bone named by "like" does.</summary>
public sealed record FigureBone(string Name, SourceElement Source);

/// <summary>A figure as its file describes it, with everything that it takes over from the figure it is based on.</summary>
public sealed class FigureDefinition
{
    private readonly Dictionary<string, string> attributes = new(StringComparer.Ordinal);

    private FigureDefinition(SourceElement source) => Source = source;

    public SourceElement Source { get; }

    /// <summary>The files that it was read from: its own and those of the figures it is based on.</summary>
    public List<string> Files { get; private init; } = [];

    public List<FigurePart> Parts { get; private init; } = [];

    public List<FigureBone> Bones { get; private init; } = [];

    public string Palette => attributes.GetValueOrDefault("palette", "ember");

    public string Accent => attributes.GetValueOrDefault("accent", "sun");

    /// <summary>1 is a figure some 220 units high, without horns.</summary>
    public float Size => Factor("size");

    /// <summary>How many times its own size the game may show it: a boss needs more pixels, and a line that doesn't grow with it.</summary>
    public float Detail => Factor("detail");

    /// <summary>Clip folders laid over the common clips, the last one first.</summary>
    public string[] Moves => attributes.GetValueOrDefault("moves", "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public static FigureDefinition Load(string file) => Load(file, []);

    private static FigureDefinition Load(string file, HashSet<string> visited)
    {
        var root = SourceElement.Load(file);
        if (root.Name != "Figure")
            throw root.Fault($"a figure file begins with <Figure>, not <{root.Name}>");
        root.Allow("base", "palette", "accent", "size", "detail", "moves");
        var figure = new FigureDefinition(root);
        if (root.Text("base") is { } name)
        {
            string below = Path.Combine(Path.GetDirectoryName(file)!, name + ".xml");
            if (!File.Exists(below))
                throw root.Fault($"there is no figure \"{name}\" beside this one");
            if (!visited.Add(Path.GetFullPath(below)))
                throw root.Fault($"the figure \"{name}\" is based on itself");
            var inherited = Load(below, visited);
            figure = new FigureDefinition(root) { Files = inherited.Files, Parts = inherited.Parts, Bones = inherited.Bones };
            foreach (var (attribute, value) in inherited.attributes)
                figure.attributes[attribute] = value;
        }
        figure.Files.Add(file);
        foreach (var attribute in root.Element.Attributes())
            figure.attributes[attribute.Name.LocalName] = attribute.Value;
        foreach (var element in root.Children)
            figure.Take(element);
        return figure;
    }

    private float Factor(string attribute)
    {
        string text = attributes.GetValueOrDefault(attribute, "1");
        return float.TryParse(text, out float factor) && factor is > 0 and < 10 ? factor : throw Source.Fault($"\"{text}\" is no {attribute}");
    }

    private void Take(SourceElement element)
    {
        switch (element.Name)
        {
            case "Part":
                element.Allow("name", "id", "bone", "above", "at", "scale", "turn", "palette", "accent");
                string name = element.Required("name");
                if (name.IndexOf('/') <= 0)
                    throw element.Fault($"\"{name}\" names no part: a part is named by its kind and its drawing, like \"horns/curl\"");
                var part = new FigurePart(name, element.Text("id") ?? "", element);
                int same = Parts.FindIndex(known => known.Key == part.Key);
                if (same >= 0)
                    Parts[same] = part;
                else
                    Parts.Add(part);
                break;
            case "Without":
                element.Allow("part");
                if (Parts.RemoveAll(part => part.Key == element.Required("part")) == 0)
                    throw element.Fault($"the figure has no part \"{element.Text("part")}\" to leave out");
                break;
            case "Bone":
                element.Allow("name", "parent", "at", "turn", "like");
                Bones.Add(new FigureBone(element.Required("name"), element));
                break;
            default:
                throw element.Fault($"a figure has Part, Without and Bone, not <{element.Name}>");
        }
    }
}
