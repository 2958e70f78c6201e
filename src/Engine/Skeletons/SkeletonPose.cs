using SkiaSharp;

namespace Engine;

/// <summary>Where the bones of one figure stand at the moment, and which picture each slot shows. Starts in the setup pose.</summary>
public sealed class SkeletonPose
{
    private const int PropertyCount = 6;

    private readonly float[] values;
    private readonly int[] pictures;
    private readonly SKMatrix[] placed;
    private readonly float[] alphas;

    public SkeletonPose(SkeletonData data)
    {
        Data = data;
        values = new float[data.Bones.Count * PropertyCount];
        pictures = new int[data.Slots.Count];
        placed = new SKMatrix[data.Bones.Count];
        alphas = new float[data.Bones.Count];
        Reset();
        Place();
    }

    public SkeletonData Data { get; }

    /// <summary>Each bone's transform in the figure's space, as of the last <see cref="Place"/>.</summary>
    public ReadOnlySpan<SKMatrix> Placed => placed;

    /// <summary>Back to the setup pose.</summary>
    public void Reset()
    {
        for (int bone = 0; bone < Data.Bones.Count; bone++)
        {
            var setup = Data.Bones[bone];
            var own = values.AsSpan(bone * PropertyCount, PropertyCount);
            own[(int)BoneProperty.X] = setup.X;
            own[(int)BoneProperty.Y] = setup.Y;
            own[(int)BoneProperty.Turn] = setup.Turn;
            own[(int)BoneProperty.ScaleX] = setup.ScaleX;
            own[(int)BoneProperty.ScaleY] = setup.ScaleY;
            own[(int)BoneProperty.Alpha] = 1;
        }
        for (int slot = 0; slot < pictures.Length; slot++)
            pictures[slot] = Data.Slots[slot].Picture;
    }

    /// <summary>Sets one property relative to the setup pose.</summary>
    public void Change(int bone, BoneProperty property, float value)
    {
        var setup = Data.Bones[bone];
        values[bone * PropertyCount + (int)property] = property switch
        {
            BoneProperty.X => setup.X + value,
            BoneProperty.Y => setup.Y + value,
            BoneProperty.Turn => setup.Turn + value,
            BoneProperty.ScaleX => setup.ScaleX * value,
            BoneProperty.ScaleY => setup.ScaleY * value,
            _ => value,
        };
    }

    public void Show(int slot, int picture) => pictures[slot] = picture;

    public int PictureOf(int slot) => pictures[slot];

    public float AlphaOf(int bone) => alphas[bone];

    /// <summary>Keeps the bones' values to blend from later.</summary>
    public void CopyTo(float[] kept) => values.CopyTo(kept, 0);

    /// <summary>Moves the bones from kept values towards the present ones; 1 leaves the present ones.</summary>
    public void BlendFrom(float[] kept, float share)
    {
        for (int i = 0; i < values.Length; i++)
            values[i] = kept[i] + (values[i] - kept[i]) * share;
    }

    public float[] NewCopy() => [.. values];

    /// <summary>Works out the bones' transforms after their values have changed.</summary>
    public void Place()
    {
        for (int bone = 0; bone < placed.Length; bone++)
        {
            var own = values.AsSpan(bone * PropertyCount, PropertyCount);
            var (sin, cos) = MathF.SinCos(own[(int)BoneProperty.Turn] * (MathF.PI / 180));
            float scaleX = own[(int)BoneProperty.ScaleX];
            float scaleY = own[(int)BoneProperty.ScaleY];
            var local = new SKMatrix(cos * scaleX, -sin * scaleY, own[(int)BoneProperty.X], sin * scaleX, cos * scaleY, own[(int)BoneProperty.Y], 0, 0, 1);
            int parent = Data.Bones[bone].Parent;
            placed[bone] = parent < 0 ? local : placed[parent].PreConcat(local);
            alphas[bone] = own[(int)BoneProperty.Alpha] * (parent < 0 ? 1 : alphas[parent]);
        }
    }

    /// <summary>What the shown pictures cover at the moment.</summary>
    public SKRect MeasureBounds()
    {
        var bounds = SKRect.Empty;
        for (int slot = 0; slot < pictures.Length; slot++)
        {
            if (pictures[slot] < 0)
                continue;
            var covered = placed[Data.Slots[slot].Bone].MapRect(Data.Pictures[pictures[slot]].Target);
            bounds = bounds.IsEmpty ? covered : SKRect.Union(bounds, covered);
        }
        return bounds;
    }
}
