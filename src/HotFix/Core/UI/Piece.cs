namespace HotFix.Kestrav;

/// <summary>A piece of a screen whose object has a key table of its own: a view, a panel, a list's row. It finds its widgets by key.</summary>
public abstract class Piece
{
    protected const string ClickSound = "button.wav";

    public SceneObject sceneObject { get; set; } = null!;

    /// <summary>The widget under a key of the piece's own table, or null.</summary>
    protected SceneObject? Find(string key) => EXTool.GetReferceKey(sceneObject, key);

    /// <summary>The component of a widget that the template must have.</summary>
    protected T Find<T>(string key) where T : class => EXTool.GetReferceKey<T>(sceneObject, key)
        ?? throw new VarnokException($"The template of {GetType().Name} has no {typeof(T).Name} \"{key}\"");

    /// <summary>Sets the text of the widget under a key, if it is there.</summary>
    protected void SetText(string key, string text) => EXTool.SetText(sceneObject, key, text);

    /// <summary>Shows or hides the widget under a key, if it is there.</summary>
    protected void Show(string key, bool isShown) => EXTool.TrySetActive(Find(key), isShown);

    /// <summary>Binds a click of the widget under a key, with the usual button sound unless another is named.</summary>
    protected void OnClick(string key, Action action, string sound = ClickSound) => OnClick(Find(key), action, sound);

    /// <summary>Binds a click of a widget, such as one in a list's row.</summary>
    protected static void OnClick(SceneObject? widget, Action action, string sound = ClickSound)
    {
        if (widget is not null)
            UIEventListener.Get(widget, sound).onClick = _ => action();
    }
}
