namespace HotFix.Kestrav;

/// <summary>Popups that the player must not miss wait for each other, of whatever class they are.</summary>
public sealed partial class UIManager
{
    private readonly HashSet<AssetConfig> inTurn = [];
    private readonly Queue<Action> waiting = [];

    /// <summary>Opens a view like <see cref="Open{T}"/>; while another one that came in turn is open, after that one is closed.</summary>
    public void OpenInTurn<T>(params object?[] parameters) where T : UIView
    {
        if (GetTemplate(typeof(T)) is not { } config)
            return;
        if (inTurn.Overlaps(stack))
        {
            waiting.Enqueue(() => OpenInTurn<T>(parameters));
            return;
        }
        inTurn.Add(config);
        Open<T>(parameters);
    }

    /// <summary>Lets the next one in, as soon as everybody has heard that the last one is closed.</summary>
    private async Task OpenNext(AssetConfig closed)
    {
        if (!inTurn.Contains(closed))
            return;
        await GameEngine.Current.Scheduler.NextFrame();
        if (!inTurn.Overlaps(stack) && waiting.TryDequeue(out var open))
            open();
    }
}
