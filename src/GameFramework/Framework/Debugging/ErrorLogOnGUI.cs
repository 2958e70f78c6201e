/*
 * Gathers logged errors on whatever thread raises them and shows them on the main thread. The log
 * event puts finished strings into a concurrent queue; the frame update moves them to the list and
 * redraws the text, so the list and the scene objects are touched only from the main thread.
 * Creation builds the button and the window before it subscribes to the log, and destruction
 * unsubscribes.
 */
using System.Collections.Concurrent;
using System.Numerics;

namespace GameFramework.Kestrav;

/// <summary>
/// For testers: collects every error that is logged and lists them in a window that lies over everything. While it is closed, a
/// large "Open" button stays on the screen.
/// </summary>
public sealed class ErrorLogOnGUI : Component, IUpdate
{
    private const int AboveEverything = 30000;
    /// <summary>
    /// Counted in characters: of a text of 20,500 the first 500 are dropped, so the display may
    /// begin in the middle of an entry.
    /// </summary>
    private const int LongestText = 20000;

    private static readonly Color Red = Color.Parse("#FF6060");

    // Errors come from any thread; the list is the main thread's.
    private readonly ConcurrentQueue<string> arrived = new();
    private readonly List<string> entries = [];
    private SceneObject openButton = null!;
    private SceneObject window = null!;
    private Text list = null!;

    public IReadOnlyList<string> Entries => entries;

    /// <summary>
    /// Exactly one of window and button is active after a set. Both are null until OnCreated has
    /// run, so don't use this earlier.
    /// </summary>
    public bool IsVisible
    {
        get => window.ActiveSelf;
        set
        {
            window.SetActive(value);
            openButton.SetActive(!value);
        }
    }

    public void Clear()
    {
        // Errors still waiting in the queue survive this and appear with the next update.
        entries.Clear();
        ShowEntries();
    }

    public void OnUpdate()
    {
        // Without this return the whole text would be joined and measured again in each frame.
        if (arrived.IsEmpty)
            return;
        while (arrived.TryDequeue(out string? entry))
            entries.Add(entry);
        ShowEntries();
    }

    protected override void OnCreated()
    {
        var root = new SceneObject("ErrorLog", Owner);
        root.Transform.SizeDelta = Screen.Size;
        root.AddComponent<Canvas>().SortingOrder = AboveEverything;
        openButton = AddButton(root, "Open", new Vector2(-380, -880), () => IsVisible = true);

        window = new SceneObject("Console", root);
        window.Transform.Stretch();
        window.AddComponent<Image>().Color = Color.Black.WithAlpha(0.92f);
        AddButton(window, "Clear", new Vector2(-380, 880), Clear);
        AddButton(window, "Close", new Vector2(-160, 880), () => IsVisible = false);

        var view = new SceneObject("Scroll View", window);
        view.Transform.Stretch();
        view.Transform.OffsetMin = new Vector2(30, 30);
        view.Transform.OffsetMax = new Vector2(-30, -150);
        view.AddComponent<Image>().Color = Color.Clear.WithAlpha(0.01f);
        view.AddComponent<ClipArea>();
        var content = new SceneObject("Content", view);
        content.Transform.AnchorMin = new Vector2(0, 1);
        content.Transform.AnchorMax = content.Transform.Pivot = Vector2.One;
        list = AddText(content, "", 30, TextAlign.UpperLeft);
        var scroll = view.AddComponent<ScrollView>();
        scroll.Content = content;
        window.SetActive(false);
        Log.Written += OnLogWritten;
    }

    /// <summary>
    /// The event would otherwise keep this component reachable, and its queue would grow with no
    /// update to empty it.
    /// </summary>
    protected override void OnDestroyed() => Log.Written -= OnLogWritten;

    private void OnLogWritten(LogLine line)
    {
        // The entry is put together on the logging thread, which must not touch the list or the
        // text.
        if (line.Kind is LogKind.Error or LogKind.Exception)
            arrived.Enqueue($"{line.Message}\n{line.Stack}");
    }

    private void ShowEntries()
    {
        string text = string.Join("\n\n", entries);
        // The newest errors count when there are more than anybody reads.
        list.Value = text.Length > LongestText ? text[^LongestText..] : text;
        // The parent is the "Content" object, since AddText puts the text into a child of its own.
        // Measure only after the value is set: a preferred height of 500 gives 540.
        list.Owner.Parent!.Transform.SizeDelta = new Vector2(0, list.PreferredHeight + 40);
    }

    private static SceneObject AddButton(SceneObject parent, string label, Vector2 position, Action action)
    {
        var button = new SceneObject(label, parent);
        button.Transform.SizeDelta = new Vector2(200, 100);
        button.Transform.AnchoredPosition = position;
        button.AddComponent<Image>().Color = Color.Black.WithAlpha(0.7f);
        AddText(button, label, 50, TextAlign.MiddleCenter);
        UIEventListener.Get(button).onClick = _ => action();
        return button;
    }

    private static Text AddText(SceneObject parent, string value, float size, TextAlign align)
    {
        var holder = new SceneObject("Text", parent);
        holder.Transform.Stretch();
        var text = holder.AddComponent<Text>();
        text.Rich = false;
        text.Value = value;
        text.FontSize = size;
        text.Align = align;
        text.Color = Red;
        return text;
    }
}
