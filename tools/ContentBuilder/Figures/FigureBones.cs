using Engine;

namespace ContentBuilder.Figures;

/// <summary>
/// The bones of a figure in the making: those of the shared skeleton, placed by the points that the body names, and the figure's
/// own. Without a body there are only the bones that stand at the figure's feet.
/// </summary>
internal sealed class FigureBones
{
    private readonly FigureDefinition figure;
    private readonly PartDrawing? body;
    private readonly List<BoneData> bones = [];
    private readonly List<(float X, float Y, bool Mirrored)> places = [];
    private readonly Dictionary<string, string> likes = new(StringComparer.Ordinal);

    public FigureBones(SkeletonPlan plan, FigureDefinition figure, PartDrawing? body)
    {
        this.figure = figure;
        this.body = body;
        foreach (var bone in plan.Bones)
        {
            if (body is null && bone.Point.Length > 0)
                continue;
            var (x, y) = bone.Point.Length == 0 ? default : PointOf(bone.Point, bone.Mirrored);
            Add(bone.Name, bone.Parent, (x + bone.Offset.X, y + bone.Offset.Y), bone.Mirrored, 0, figure.Source);
        }
        bones[0] = bones[0] with { ScaleX = figure.Size, ScaleY = figure.Size };
        foreach (var bone in figure.Bones)
            AddOwn(bone);
    }

    public BoneData[] All => [.. bones];

    /// <summary>A point of the body by its name; the mirrored one lies on the other side unless the body names it as well.</summary>
    public (float X, float Y) PointOf(string name, bool mirrored = false)
    {
        if (mirrored && body?.Point(name + "-left") is { } own)
            return own;
        var (x, y) = body?.Point(name) ?? throw new ContentException(body?.File ?? figure.Source.File, 1, $"the body needs the point data-{name}");
        return (mirrored ? -x : x, y);
    }

    public int IndexOf(string name, SourceElement source)
    {
        int index = bones.FindIndex(bone => bone.Name == name);
        return index >= 0 ? index : throw source.Fault($"there is no bone \"{name}\"");
    }

    /// <summary>The bone that carries a part: the given one, or a new one on it when the part is moved, turned or scaled.</summary>
    public int Carry(string slot, int bone, SourceElement part)
    {
        var (x, y) = part.Pair("at");
        float scale = part.Number("scale", 1);
        float turn = part.Number("turn", 0);
        if ((x, y, scale, turn) == (0, 0, 1, 0))
            return bone;
        bones.Add(new BoneData(slot + "+", bone, x, y, turn, scale, scale));
        places.Add(default);
        return bones.Count - 1;
    }

    /// <summary>The bones that a clip's line moves: the one of that name, and those that move like it.</summary>
    public IEnumerable<(int Bone, bool Mirrored)> MovedBy(string target)
    {
        for (int bone = 0; bone < bones.Count; bone++)
            if (bones[bone].Name == target || likes.GetValueOrDefault(bones[bone].Name) == target)
                yield return (bone, bones[bone].ScaleX < 0);
    }

    private void AddOwn(FigureBone bone)
    {
        string at = bone.Source.Required("at");
        Add(bone.Name, bone.Source.Text("parent") ?? "body", SourceElement.TryPair(at) ?? PointOf(at), false, bone.Source.Number("turn", 0), bone.Source);
        if (bone.Source.Text("like") is { } like)
            likes[bone.Name] = like;
    }

    private void Add(string name, string parent, (float X, float Y) place, bool mirrored, float turn, SourceElement source)
    {
        int index = parent.Length == 0 ? -1 : IndexOf(parent, source);
        var from = index < 0 ? default : places[index];
        float side = from.Mirrored ? -1 : 1;
        bones.Add(new BoneData(name, index, (place.X - from.X) * side, place.Y - from.Y, turn, mirrored && !from.Mirrored ? -1 : 1));
        places.Add((place.X, place.Y, mirrored || from.Mirrored));
    }
}
