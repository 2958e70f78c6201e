namespace Engine;

/// <summary>
/// A living figure in the world, with its feet at the object's place. It moves with game time and plays
/// <see cref="StartClip"/> until told otherwise.
/// </summary>
[TemplateElement("SkeletonAnimation")]
public sealed class SkeletonAnimation : Renderer, IUpdate, ISkeletonHolder
{
    /// <summary>World units for one drawing unit. A devil is some 240 drawing units high.</summary>
    public float UnitSize { get; set; } = 0.01f;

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

    /// <summary>What the figure covers when it stands still, in local units.</summary>
    public Rect FigureBounds => Data is not { } data ? default : new Rect(
        data.Bounds.Left * UnitSize, -data.Bounds.Bottom * UnitSize, data.Bounds.Width * UnitSize, data.Bounds.Height * UnitSize);

    public void OnUpdate()
    {
        if (!Frozen)
            Player?.Update(Engine.Clock.GetDeltaTime(Pace));
    }

    public override void Draw(DrawContext context)
    {
        if (Player is null)
            return;
        context.Canvas.Scale(UnitSize);
        context.DrawFigure(Player, Color, FromPictures);
    }

    /// <summary>Roomy, because figures jump, stretch and swing what they hold.</summary>
    public override Rect? GetBounds()
    {
        var still = FigureBounds;
        return new Rect(still.X - still.Width, still.Y - still.Height, still.Width * 3, still.Height * 3);
    }

    internal override Task UnpackPictures(float scale) => Data?.Unpack(scale) ?? Task.CompletedTask;
}
