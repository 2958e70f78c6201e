using System.Numerics;

namespace HotFix.Kestrav;

/// <summary>Celebrates buttons that have just come: each appears at its place with a burst and a bounce, one after the other.</summary>
public sealed class UnlockShow(SceneObject effect)
{
    private const float Pause = 0.9f;
    private const float EffectTime = 1.2f;
    private const string Sound = "unlock.wav";

    private readonly Queue<SceneObject> waiting = [];
    private double next;

    /// <summary>Hides the button until its turn comes.</summary>
    public void Add(SceneObject button)
    {
        button.Transform.LocalScale = Vector3.Zero;
        waiting.Enqueue(button);
    }

    /// <summary>To be called each frame in which nothing else calls for the player's eyes.</summary>
    public void OnUpdate()
    {
        double now = GameEngine.Current.Clock.Time;
        if (now < next)
            return;
        HotFixMode.UI.Sky.Leave(SkyBanner.Unlock);
        if (!waiting.TryDequeue(out var button) || !button.Exists())
            return;
        next = now + Pause;
        HotFixMode.UI.Sky.Take(SkyBanner.Unlock);
        HotFixMode.Audio.PlayUISound(Sound);
        _ = button.Transform.ScaleTo(1, 0.35f).With(Ease.Overshoot);
        var burst = effect.Clone(effect.Parent);
        burst.Transform.Position = new Vector3(button.Transform.TransformPoint(button.Transform.Rect.Center), 0);
        burst.Transform.LocalScale = new Vector3(0.6f);
        burst.SetActive(true);
        burst.Sequence().Wait(EffectTime).Call(burst.Destroy);
    }
}
