using System.Numerics;

namespace Engine;

/// <summary>
/// One track on the object that it changes. What the game itself does to the object meanwhile is kept: the clip moves it from there.
/// </summary>
internal sealed class ClipBinding(ClipTrack track, SceneObject target)
{
    private readonly CanvasGroup? group = target.GetComponent<CanvasGroup>();
    private readonly Renderer? renderer = target.GetComponent<Renderer>();
    private Vector2 rest;
    private Vector2? written;

    public void Apply(float time) => Write(track.GetValue(time));

    /// <summary>Puts the object back to where it would be without the clip.</summary>
    public void Undo() => Write(track.Change is ClipChange.Scale or ClipChange.Alpha ? Vector2.One : Vector2.Zero);

    private void Write(Vector2 value)
    {
        if (target.IsDestroyed)
            return;
        var current = Current;
        if (written != current)
            rest = current;
        Current = track.Change is ClipChange.Scale or ClipChange.Alpha ? rest * value : rest + value;
        // Read back, because the target may round.
        written = Current;
    }

    private Vector2 Current
    {
        get => track.Change switch
        {
            ClipChange.Position => target.Transform.AnchoredPosition,
            ClipChange.Scale => new Vector2(target.Transform.LocalScale.X, target.Transform.LocalScale.Y),
            ClipChange.Rotation => new Vector2(target.Transform.Rotation),
            _ => new Vector2(group?.Alpha ?? renderer?.Color.A ?? 1),
        };
        set
        {
            if (track.Change == ClipChange.Position)
                target.Transform.AnchoredPosition = value;
            else if (track.Change == ClipChange.Scale)
                target.Transform.LocalScale = new Vector3(value, target.Transform.LocalScale.Z);
            else if (track.Change == ClipChange.Rotation)
                target.Transform.Rotation = value.X;
            else if (group is not null)
                group.Alpha = value.X;
            else if (renderer is not null)
                renderer.Color = renderer.Color.WithAlpha(value.X);
        }
    }
}
