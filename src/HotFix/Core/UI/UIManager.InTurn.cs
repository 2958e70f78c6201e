namespace HotFix.Kestrav;

/// <summary>Popups that the player must not miss wait for each other.</summary>
public sealed partial class UIManager
{
    private readonly Dictionary<AssetConfig, Queue<Action>> waiting = [];

    /// <summary>Opens a view like <see cref="Open{T}"/>; while one of its class is open, after that one is closed.</summary>
    public void OpenInTurn<T>(params object?[] parameters) where T : UIView
    {
        if (GetTemplate(typeof(T)) is not { } config)
            return;
        if (!stack.Contains(config))
        {
            Open<T>(parameters);
            return;
        }
        if (!waiting.TryGetValue(config, out var queue))
            waiting[config] = queue = [];
        queue.Enqueue(() => OpenInTurn<T>(parameters));
    }

    /// <summary>Lets the next one in, as soon as everybody has heard that the last one is closed.</summary>
    private async Task OpenNext(AssetConfig closed)
    {
        if (!waiting.ContainsKey(closed))
            return;
        await GameEngine.Current.Scheduler.NextFrame();
        if (waiting.TryGetValue(closed, out var queue) && !stack.Contains(closed) && queue.TryDequeue(out var open))
            open();
    }
}
