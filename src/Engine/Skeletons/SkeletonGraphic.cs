using System.Numerics;

namespace Engine;

/// <summary>
/// A living figure in a view. With <see cref="KeepSize"/> it is fitted into the rectangle that the template gives it, standing on
/// the lower edge, the small ones smaller and with wings that may stick out a little; else it has its natural size with its feet at the pivot, and <see cref="FitToBounds"/> lays the rectangle around it.
/// </summary>
[TemplateElement("SkeletonGraphic")]
public sealed class SkeletonGraphic : Graphic, IUpdate, ISkeletonHolder
{
    /// <summary>Lower figures don't grow to fill a rectangle, so that a bun beside a king stays a bun.</summary>
    private const float UsualHeight = 240;

    /// <summary>How far wings and tools may reach beyond the rectangle.</summary>
    private const float Overhang = 1.25f;

    public bool KeepSize { get; set; }

    /// <summary>Played in a loop as soon as there is a figure that has it.</summary>
    public string StartClip { get; set; } = "idle";

    public bool Frozen { get; set; }

    /// <inheritdoc/>
    public bool FromPictures { get; set; }

    /// <summary>The clock that the figure moves by.</summary>
    public Pace Pace { get; set; }

    public SkeletonData? Data
    {
        get => Player?.Data;
        set => Player = value is null ? null : SkeletonPlayer.Start(value, StartClip);
    }

    public SkeletonPlayer? Player { get; private set; }

    /// <summary>Makes the rectangle as large as the figure, without moving its feet. Does nothing with <see cref="KeepSize"/>.</summary>
    public void FitToBounds()
    {
        if (KeepSize || Data is not { Bounds.IsEmpty: false } data)
            return;
        var bounds = data.Bounds;
        Transform.Pivot = new Vector2(-bounds.Left / bounds.Width, bounds.Bottom / bounds.Height);
        Transform.SetSize(bounds.Width, bounds.Height);
    }

    public void OnUpdate()
    {
        if (!Frozen)
            Player?.Update(Engine.Clock.GetDeltaTime(Pace));
    }

    public override void Draw(DrawContext context)
    {
        if (Player is null)
            return;
        if (KeepSize)
        {
            var rect = Transform.Rect;
            float scale = ScaleInto(rect);
            context.Canvas.Translate(rect.Center.X, -rect.Y - Player.Data.Bounds.Bottom * scale);
            context.Canvas.Scale(scale);
        }
        context.DrawFigure(Player, Color, FromPictures);
    }

    /// <summary>Roomy, because figures jump, stretch and swing what they hold.</summary>
    public override Rect? GetBounds()
    {
        if (Data is not { } data)
            return Transform.Rect;
        float scale = KeepSize ? ScaleInto(Transform.Rect) : 1;
        float reach = MathF.Max(data.Bounds.Width, data.Bounds.Height) * scale * 1.5f;
        var center = KeepSize ? Transform.Rect.Center : new Vector2(0, -data.Bounds.MidY);
        return new Rect(center.X - reach, center.Y - reach, reach * 2, reach * 2);
    }

    internal override Task UnpackPictures(float scale) => Data?.Unpack(scale) ?? Task.CompletedTask;

    // The feet stay in the middle, so what sticks out on one side counts twice.
    private float ScaleInto(Rect rect)
    {
        var bounds = Data!.Bounds;
        float width = 2 * MathF.Max(-bounds.Left, bounds.Right);
        return MathF.Min(rect.Width * Overhang / width, rect.Height / MathF.Max(bounds.Height, UsualHeight));
    }
}
