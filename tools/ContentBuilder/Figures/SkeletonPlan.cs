namespace ContentBuilder.Figures;

/// <summary>A bone that every figure has. It stands at a point that the figure's body names; a mirrored one stands at the same point of the other side.</summary>
public sealed record PlannedBone(string Name, string Parent, string Point, (float X, float Y) Offset, bool Mirrored);

/// <summary>A place in the drawing order, filled by the figure's part of one kind; with a picture name it takes only that picture of the part.</summary>
/// <param name="Hidden">A drawing of the kind that all figures with hands have, not to be seen until a clip shows it.</param>
public sealed record PlannedSlot(string Name, string Bone, string Kind, string? Picture, string? Hidden);

/// <summary>The skeleton that all figures share: bones, and slots from back to front.</summary>
public sealed record SkeletonPlan(IReadOnlyList<PlannedBone> Bones, IReadOnlyList<PlannedSlot> Slots)
{
    public static SkeletonPlan Load(string file)
    {
        var bones = new List<PlannedBone>();
        var slots = new List<PlannedSlot>();
        foreach (var element in SourceElement.Load(file).Children)
        {
            string name = element.Required("name");
            switch (element.Name)
            {
                case "Bone":
                    element.Allow("name", "parent", "at", "offset", "mirrored");
                    string parent = element.Text("parent") ?? "";
                    if (parent.Length > 0 && !bones.Exists(bone => bone.Name == parent))
                        throw element.Fault($"the parent \"{parent}\" must stand above its child");
                    bones.Add(new PlannedBone(name, parent, element.Text("at") ?? "", element.Pair("offset"), element.Text("mirrored") == "yes"));
                    break;
                case "Slot":
                    element.Allow("name", "bone", "part", "picture", "hidden");
                    string bone = element.Required("bone");
                    if (!bones.Exists(known => known.Name == bone))
                        throw element.Fault($"there is no bone \"{bone}\"");
                    slots.Add(new PlannedSlot(name, bone, element.Required("part"), element.Text("picture"), element.Text("hidden")));
                    break;
                default:
                    throw element.Fault($"a skeleton has Bone and Slot, not <{element.Name}>");
            }
        }
        return new SkeletonPlan(bones, slots);
    }
}
