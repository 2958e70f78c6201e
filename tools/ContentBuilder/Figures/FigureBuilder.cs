using System.Collections.Concurrent;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>Puts one figure together: bones from the shared skeleton and the body's points, pictures from its parts, movements from the clips.</summary>
public sealed class FigureBuilder
{
    private const string Body = "bodies";
    private const string Markings = "marks";

    private readonly FigureKit kit;
    private readonly FigureDefinition figure;
    private readonly Palette skin;
    private readonly Palette accent;
    private readonly FigurePictures pictures;
    private readonly Dictionary<FigurePart, PartDrawing> drawings = [];
    private readonly List<BoneData> bones = [];
    private readonly List<(float X, float Y, bool Mirrored)> places = [];
    private readonly List<SlotData> slots = [];
    private readonly Dictionary<string, string> likes = new(StringComparer.Ordinal);

    private FigureBuilder(FigureKit kit, string path)
    {
        this.kit = kit;
        figure = kit.LoadFigure(path);
        skin = kit.FindPalette(figure.Palette, figure.Source);
        accent = kit.FindPalette(figure.Accent, figure.Source);
        pictures = new FigurePictures(kit.Rasterizer, figure.Size * figure.Detail);
    }

    /// <param name="path">Where its file stands below content/Figures, without the extension; the skeleton's name is the last word of it.</param>
    public static SkeletonData Build(FigureKit kit, string path) => new FigureBuilder(kit, path).Build(path[(path.LastIndexOf('/') + 1)..]);

    /// <summary>Builds many figures side by side. Throws once for all faults that it found.</summary>
    public static IReadOnlyDictionary<string, SkeletonData> BuildAll(FigureKit kit, IReadOnlyList<string> paths)
    {
        var figures = new ConcurrentDictionary<string, SkeletonData>(StringComparer.Ordinal);
        var faults = new ConcurrentBag<ContentException>();
        Parallel.ForEach(paths, path =>
        {
            try
            {
                figures[path] = Build(kit, path);
            }
            catch (ContentException fault)
            {
                faults.Add(fault);
            }
        });
        if (faults.IsEmpty)
            return figures;
        throw new ContentProblemsException([.. faults.Select(fault => new ContentProblem(fault.File, fault.Line, fault.Text)).Distinct().OrderBy(problem => problem.ToString(), StringComparer.Ordinal)]);
    }

    private SkeletonData Build(string name)
    {
        foreach (var part in figure.Parts)
            drawings[part] = kit.LoadPart(part, PaletteOf(part, "palette", skin), PaletteOf(part, "accent", accent));
        var body = figure.Parts.Find(part => part.Key == Body) ?? throw figure.Source.Fault($"a figure needs a body: <Part name=\"{Body}/...\" />");
        PlaceBones(drawings[body]);
        FillSlots();
        var clips = kit.ClipsFor(figure).Select(BuildClip).ToList();
        var (texture, placed) = pictures.Pack();
        return new SkeletonData(name, [.. bones], [.. slots], placed, clips, texture);
    }

    private Palette PaletteOf(FigurePart part, string attribute, Palette otherwise) =>
        part.Source.Text(attribute) is { } name ? kit.FindPalette(name, part.Source) : otherwise;

    private void PlaceBones(PartDrawing body)
    {
        foreach (var bone in kit.Plan.Bones)
        {
            var (x, y) = bone.Point.Length == 0 ? default : PointOf(body, bone.Point, bone.Mirrored);
            AddBone(bone.Name, bone.Parent, (x + bone.Offset.X, y + bone.Offset.Y), bone.Mirrored);
        }
        var root = bones[0];
        bones[0] = root with { ScaleX = figure.Size, ScaleY = figure.Size };
        foreach (var bone in figure.Bones)
        {
            string at = bone.Source.Required("at");
            AddBone(bone.Name, bone.Source.Text("parent") ?? "body", SourceElement.TryPair(at) ?? PointOf(body, at, false), false, bone.Source.Number("turn", 0), bone.Source);
            if (bone.Source.Text("like") is { } like)
                likes[bone.Name] = like;
        }
    }

    private (float X, float Y) PointOf(PartDrawing body, string name, bool mirrored)
    {
        if (mirrored && body.Point(name + "-left") is { } own)
            return own;
        var (x, y) = body.Point(name) ?? throw new ContentException(body.File, 1, $"the body needs the point data-{name}");
        return (mirrored ? -x : x, y);
    }

    private int AddBone(string name, string parent, (float X, float Y) place, bool mirrored, float turn = 0, SourceElement? source = null)
    {
        int index = parent.Length == 0 ? -1 : BoneIndex(parent, source ?? figure.Source);
        var from = index < 0 ? default : places[index];
        float side = from.Mirrored ? -1 : 1;
        bones.Add(new BoneData(name, index, (place.X - from.X) * side, place.Y - from.Y, turn, mirrored && !from.Mirrored ? -1 : 1));
        places.Add((place.X, place.Y, mirrored || from.Mirrored));
        return bones.Count - 1;
    }

    private int BoneIndex(string name, SourceElement source)
    {
        int index = bones.FindIndex(bone => bone.Name == name);
        return index >= 0 ? index : throw source.Fault($"there is no bone \"{name}\"");
    }

    private void FillSlots()
    {
        var markings = figure.Parts.Find(part => part.Key == Markings);
        var ordered = new List<(string Name, PlannedSlot Slot, FigurePart Part)>();
        foreach (var slot in kit.Plan.Slots)
            foreach (var part in figure.Parts.Where(part => part.Kind == slot.Kind && part.Source.Text("above") == null))
                ordered.Add((part.Id.Length == 0 ? slot.Name : $"{slot.Name}:{part.Id}", slot, part));
        foreach (var part in figure.Parts.Where(part => part.Source.Text("above") != null))
        {
            int below = ordered.FindLastIndex(entry => entry.Name == part.Source.Text("above"));
            if (below < 0)
                throw part.Source.Fault($"the figure has no slot \"{part.Source.Text("above")}\" to stand above");
            foreach (var slot in kit.Plan.Slots.Where(slot => slot.Kind == part.Kind))
                ordered.Insert(++below, (part.Id.Length == 0 ? slot.Name : $"{slot.Name}:{part.Id}", slot, part));
        }
        foreach (var part in figure.Parts)
            if (part != markings && !kit.Plan.Slots.Any(slot => slot.Kind == part.Kind))
                throw part.Source.Fault($"skeleton.xml has no slot for parts of the kind \"{part.Kind}\"");
        foreach (var (name, slot, part) in ordered)
            AddSlot(name, slot, part, part.Key == Body ? markings : null);
    }

    private void AddSlot(string name, PlannedSlot slot, FigurePart part, FigurePart? markings)
    {
        var drawing = drawings[part];
        var taken = kit.Plan.Slots.Where(other => other.Kind == slot.Kind && other.Picture != null).Select(other => other.Picture);
        string[] shown = slot.Picture != null
            ? [.. drawing.Pictures.Where(picture => picture == slot.Picture)]
            : [.. drawing.Pictures.Except(taken)!];
        if (shown.Length == 0)
            return;
        int bone = BoneIndex(part.Source.Text("bone") ?? slot.Bone, part.Source);
        var at = part.Source.Pair("at");
        float scale = part.Source.Number("scale", 1);
        float turn = part.Source.Number("turn", 0);
        if (at != default || scale != 1 || turn != 0)
        {
            bones.Add(new BoneData(name + "+", bone, at.X, at.Y, turn, scale, scale));
            places.Add(default);
            bone = bones.Count - 1;
        }
        var colours = (Skin: PaletteOf(part, "palette", skin), Accent: PaletteOf(part, "accent", accent));
        var marks = markings == null ? default : (drawings[markings], MarkingsPlace(drawing, markings), markings.Source.Number("scale", 1));
        int first = -1;
        foreach (string picture in shown)
        {
            int index = pictures.Add(name, drawing.Holding(picture), picture, scale, colours.Skin, colours.Accent, marks);
            first = first < 0 ? index : first;
        }
        slots.Add(new SlotData(name, bone, first));
    }

    private (float X, float Y) MarkingsPlace(PartDrawing body, FigurePart markings)
    {
        var (x, y) = PointOf(body, "belly", false);
        var at = markings.Source.Pair("at");
        return (x + at.X, y + at.Y);
    }

    private SkeletonClip BuildClip(ClipText clip)
    {
        var curves = new List<SkeletonCurve>();
        var switches = new List<SkeletonSwitch>();
        foreach (var line in clip.Lines)
        {
            if (line.Action == "show")
                switches.AddRange(BuildSwitches(clip, line));
            else if (!kit.Plan.Bones.Any(bone => bone.Name == line.Target) && !figure.Bones.Exists(bone => bone.Name == line.Target))
                throw new ContentException(clip.File, line.Line, $"there is no bone \"{line.Target}\"");
            else
                for (int bone = 0; bone < bones.Count; bone++)
                    if (bones[bone].Name == line.Target || likes.GetValueOrDefault(bones[bone].Name) == line.Target)
                        curves.AddRange(clip.Curves(line, bone, mirrored: bones[bone].ScaleX < 0));
        }
        return new SkeletonClip(clip.Name, clip.Length, clip.Round, [.. curves], [.. switches]);
    }

    private IEnumerable<SkeletonSwitch> BuildSwitches(ClipText clip, ClipLine line)
    {
        if (!kit.Plan.Slots.Any(slot => slot.Name == line.Target))
            throw new ContentException(clip.File, line.Line, $"there is no slot \"{line.Target}\"");
        for (int slot = 0; slot < slots.Count; slot++)
        {
            string name = slots[slot].Name;
            if (name != line.Target && !name.StartsWith(line.Target + ":", StringComparison.Ordinal))
                continue;
            // "-" hides the slot; a picture that the figure's part lacks leaves it as it is at rest.
            int[] shown = [.. line.Keys.Select(key => key.Value == "-" ? -1 : pictures.Find(name, key.Value) ?? slots[slot].Picture)];
            yield return new SkeletonSwitch(slot, [.. line.Keys.Select(key => key.Time)], shown);
        }
    }
}
