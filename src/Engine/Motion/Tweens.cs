namespace Engine;

/// <summary>
/// All running tweens. They advance once a frame, after the objects' updates and before the late phase, without allocating.
/// </summary>
public sealed class Tweens(EngineClock clock)
{
    private readonly List<Tween> playing = [];

    /// <summary>Ends every tween on the object and its components, where it stands and without its callback.</summary>
    public void Stop(SceneObject owner)
    {
        for (int i = 0; i < playing.Count; i++)
            playing[i].StopFor(owner);
    }

    internal T Add<T>(T tween) where T : Tween
    {
        playing.Add(tween);
        return tween;
    }

    internal void Replace(PropertyTween successor)
    {
        if (successor.Channels == TweenChannels.None)
            return;
        for (int i = 0; i < playing.Count; i++)
            if (playing[i] is { IsAlive: true, Parent: null } tween)
                tween.Yield(successor);
    }

    internal void RunFrame()
    {
        // Callbacks may add tweens, which begin in this same frame.
        for (int i = 0; i < playing.Count; i++)
            if (playing[i].Parent is null)
                Tick(playing[i]);
        playing.RemoveAll(static t => !t.IsAlive || t.Parent is not null);
    }

    private void Tick(Tween tween)
    {
        try
        {
            tween.Tick(clock);
        }
        catch (Exception error)
        {
            // It would fail again in every frame.
            tween.Stop();
            Log.Exception(error, tween.Target);
        }
    }
}
