namespace EngineTests;

/// <summary>Finds what a test points at as the game's own code does: by the keys of reference tables.</summary>
public static class WidgetLookup
{
    /// <summary>The object under the key; with more keys each is looked up in the table of the object before it.</summary>
    public static SceneObject Widget(this SceneObject view, params ReadOnlySpan<string> keys)
    {
        var current = view;
        foreach (string key in keys)
        {
            current = current.GetComponent<ReferenceCollector>()?.GetObject(key) switch
            {
                SceneObject found => found,
                Component component => component.Owner,
                _ => throw new KeyNotFoundException($"\"{current.Name}\" has no widget \"{key}\""),
            };
        }
        return current;
    }

    /// <summary>What the text on the object, or below it, says without its tags.</summary>
    public static string ReadText(this SceneObject widget) =>
        widget.GetComponentInChildren<Text>(includeInactive: false)?.PlainText
        ?? throw new InvalidOperationException($"\"{widget.Name}\" shows no text");
}
