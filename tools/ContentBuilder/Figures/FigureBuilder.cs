/*
 * Turns a figure's definition into skeleton data, with one builder and its own state per figure.
 * The constructor loads palettes and drawings and then places the bones, which need the body's
 * drawing. Build adds the slots, which also fills the pictures and may add bones, then makes the
 * clips, which refer to bones, slots and pictures by index, and packs the pictures last. BuildAll
 * does this for many figures in parallel and gathers their faults.
 */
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
    private readonly FigureBones bones;
    /// <summary>
    /// From back to front. A switch names its slot by the index in this list, so entries are only
    /// appended and must all be there before the clips are built.
    /// </summary>
    private readonly List<SlotData> slots = [];

    private FigureBuilder(FigureKit kit, string path)
    {
        this.kit = kit;
        figure = kit.LoadFigure(path);
        skin = kit.FindPalette(figure.Palette, figure.Source);
        accent = kit.FindPalette(figure.Accent, figure.Source);
        // Size 1.5 and detail 2 give 3 here, while the root bone is scaled by the size alone.
        pictures = new FigurePictures(kit.Rasterizer, figure.Size * figure.Detail);
        foreach (var part in figure.Parts)
            drawings[part] = kit.LoadPart(part, PaletteOf(part, "palette", skin), PaletteOf(part, "accent", accent));
        // The key is the bare kind, so a body with an id doesn't count. Without a body,
        // FigureBones leaves out the bones that need a point.
        bones = new FigureBones(kit.Plan, figure, figure.Parts.Find(part => part.Key == Body) is { } body ? drawings[body] : null);
    }

    /// <param name="path">Where its file stands below content/Figures, without the extension; the skeleton's name is the last word of it.</param>
    public static SkeletonData Build(FigureKit kit, string path) => new FigureBuilder(kit, path).Build(path[(path.LastIndexOf('/') + 1)..]);

    /// <summary>Builds many figures side by side. Throws once for all faults that it found.</summary>
    public static IReadOnlyDictionary<string, SkeletonData> BuildAll(FigureKit kit, IReadOnlyList<string> paths)
    {
        var figures = new ConcurrentDictionary<string, SkeletonData>(StringComparer.Ordinal);
        var faults = new ConcurrentBag<ContentException>();
        // The threads share the kit and the two concurrent collections, so what a builder calls on
        // the kit must bear parallel calls. A figure stops at its first fault while the others go
        // on; exceptions of other types are not gathered.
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
        // A fault in a shared file comes up once for each figure that uses it, so equal problems
        // are merged. Sorting makes the order independent of the threads.
        throw new ContentProblemsException([.. faults.Select(fault => new ContentProblem(fault.File, fault.Line, fault.Text)).Distinct().OrderBy(problem => problem.ToString(), StringComparer.Ordinal)]);
    }

    private SkeletonData Build(string name)
    {
        foreach (var (slot, part) in OrderParts())
            AddSlot(slot, part);
        if (slots.Count == 0)
            throw figure.Source.Fault("the figure has no parts");
        // ToList builds the clips here, so that their faults surface before the pictures are
        // packed.
        var clips = kit.ClipsFor(figure).Select(BuildClip).ToList();
        var (texture, placed) = pictures.Pack();
        return new SkeletonData(name, bones.All, [.. slots], placed, clips, texture);
    }

    private Palette PaletteOf(FigurePart part, string attribute, Palette otherwise) =>
        part.Source.Text(attribute) is { } name ? kit.FindPalette(name, part.Source) : otherwise;

    /// <summary>The parts from back to front: in the order of the skeleton's slots, then those that a figure puts above another slot.</summary>
    private List<(PlannedSlot Slot, FigurePart Part)> OrderParts()
    {
        var ordered = new List<(PlannedSlot Slot, FigurePart Part)>();
        // The slot is the outer loop, so slots decide the depth and parts within one slot keep the
        // figure's order. Parts A and B of a kind with slots 1 and 2 give 1A, 1B, 2A, 2B.
        foreach (var slot in kit.Plan.Slots)
            foreach (var part in figure.Parts.Where(part => part.Kind == slot.Kind && part.Source.Text("above") is null))
                ordered.Add((Named(slot, part), part));
        foreach (var part in figure.Parts.Where(part => part.Source.Text("above") is not null))
        {
            // Slots of parts inserted earlier can be named too, those of later ones can't. Each
            // part goes directly above its slot: A and then B, both above "head", end up as head,
            // B, A.
            int below = ordered.FindLastIndex(entry => entry.Slot.Name == part.Source.Text("above"));
            if (below < 0)
                throw part.Source.Fault($"the figure has no slot \"{part.Source.Text("above")}\" to stand above");
            ordered.InsertRange(below + 1, kit.Plan.Slots.Where(slot => slot.Kind == part.Kind).Select(slot => (Named(slot, part), part)));
        }
        // A part without a slot would otherwise vanish silently. Markings need none, because they
        // go into the look of the body.
        foreach (var part in figure.Parts)
            if (part.Kind != Markings && !kit.Plan.Slots.Any(slot => slot.Kind == part.Kind))
                throw part.Source.Fault($"skeleton.xml has no slot for parts of the kind \"{part.Kind}\"");
        return ordered;
    }

    /// <summary>
    /// Slot "eyes" with the id "third" becomes "eyes:third"; BuildSwitches relies on the colon.
    /// </summary>
    private static PlannedSlot Named(PlannedSlot slot, FigurePart part) =>
        part.Id.Length == 0 ? slot : slot with { Name = $"{slot.Name}:{part.Id}" };

    private void AddSlot(PlannedSlot slot, FigurePart part)
    {
        var drawing = drawings[part];
        // Pictures that slots of this kind ask for by name. A slot that names none gets the rest:
        // of open, shut and back, with back claimed elsewhere, it takes open and shut.
        var taken = kit.Plan.Slots.Where(other => other.Kind == slot.Kind && other.Picture is not null).Select(other => other.Picture);
        string[] shown = slot.Picture is not null
            ? [.. drawing.Pictures.Where(picture => picture == slot.Picture)]
            : [.. drawing.Pictures.Except(taken)!];
        // Leaves before Carry could add a bone that nothing hangs on.
        if (shown.Length == 0)
            return;
        int bone = bones.Carry(slot.Name, bones.IndexOf(part.Source.Text("bone") ?? slot.Bone, part.Source), part.Source);
        var look = new PartLook(part.Source.Number("scale", 1), PaletteOf(part, "palette", skin), PaletteOf(part, "accent", accent), part.Key == Body ? FindMarkings() : null);
        int[] added = [.. shown.Select(picture => pictures.Add(slot.Name, drawing.Holding(picture), picture, look))];
        // At rest the slot shows its first picture, or nothing (-1) when the plan has a Hidden
        // value for it. Its pictures are added either way, so a clip can still show them.
        slots.Add(new SlotData(slot.Name, bone, slot.Hidden is null ? added[0] : -1));
    }

    private SkinMarkings? FindMarkings()
    {
        if (figure.Parts.Find(part => part.Key == Markings) is not { } markings)
            return null;
        // "at" counts from the belly: a belly at 0,-90 and an "at" of 5,10 give 5,-80. PointOf
        // throws when the body lacks that point, so markings require it.
        var (x, y) = bones.PointOf("belly");
        var at = markings.Source.Pair("at");
        return new SkinMarkings(drawings[markings], new SKPoint(x + at.X, y + at.Y), markings.Source.Number("scale", 1));
    }

    private SkeletonClip BuildClip(ClipText clip)
    {
        var curves = new List<SkeletonCurve>();
        var switches = new List<SkeletonSwitch>();
        foreach (var line in clip.Lines)
        {
            // Bone names are checked against the whole plan, not the bones built. A figure without
            // a body thus gets no curves for a bone it lacks, instead of a fault. One line can
            // drive several bones, through "like".
            if (line.Action == "show")
                switches.AddRange(BuildSwitches(line));
            else if (!kit.Plan.Bones.Any(bone => bone.Name == line.Target) && !figure.Bones.Exists(bone => bone.Name == line.Target))
                throw new ContentException(line.File, line.Line, $"there is no bone \"{line.Target}\"");
            else
                foreach (var (bone, mirrored) in bones.MovedBy(line.Target))
                    curves.AddRange(clip.Curves(line, bone, mirrored));
        }
        return new SkeletonClip(clip.Name, clip.Length, clip.Round, [.. curves], [.. switches]);
    }

    private IEnumerable<SkeletonSwitch> BuildSwitches(ClipLine line)
    {
        // Checked against the plan, so that a shared clip may name a slot that this figure doesn't
        // have; it then yields no switch.
        if (!kit.Plan.Slots.Any(slot => slot.Name == line.Target))
            throw new ContentException(line.File, line.Line, $"there is no slot \"{line.Target}\"");
        for (int slot = 0; slot < slots.Count; slot++)
        {
            // The target "eyes" also reaches "eyes:third", but "eye" doesn't reach "eyes", since
            // the colon is part of the prefix.
            string name = slots[slot].Name;
            if (name != line.Target && !name.StartsWith(line.Target + ":", StringComparison.Ordinal))
                continue;
            // "-" hides the slot; a picture that the figure's part lacks leaves it as it is at rest.
            int[] shown = [.. line.Keys.Select(key => key.Value == "-" ? -1 : pictures.Find(name, key.Value) ?? slots[slot].Picture)];
            yield return new SkeletonSwitch(slot, [.. line.Keys.Select(key => key.Time)], shown);
        }
    }
}
