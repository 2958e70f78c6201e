namespace GameFramework.Kestrav;

/// <summary>Shows the text of a key in the text widget of the same object.</summary>
[TemplateElement("LocalizedText")]
public sealed class LocalizationText : Component
{
    private string key = "";
    private string written = "";
    private Text? widget;

    /// <summary>The key; a new one shows at once.</summary>
    [TemplateSetting("text")]
    public string Text
    {
        get => key;
        set
        {
            key = value;
            if (widget.Exists())
                SetUIText(value);
        }
    }

    public void SetUIText(string key)
    {
        if (!widget.Exists())
            return;
        // Before there are texts, nothing is better than a key.
        written = LocalizationManager.Current?.Get(key) ?? "";
        widget.Value = written;
    }

    /// <summary>Shows the text in the language that was loaded meanwhile, unless the game has written something else there.</summary>
    public void Refresh()
    {
        if (widget.Exists() && widget.Value == written)
            SetUIText(key);
    }

    // At once, not at the first frame: whoever opens a view may measure its texts in the same call.
    protected override void OnCreated()
    {
        widget = GetComponent<Text>();
        SetUIText(key);
    }
}
