namespace GameFramework.Kestrav;

/// <summary>Shows the text of a key in the text widget of the same object.</summary>
[TemplateElement("LocalizedText")]
public sealed class LocalizationText : Component
{
    private string key = "";
    private Text? widget;

    /// <summary>The key; a new one shows at once.</summary>
    [TemplateSetting("text")]
    public string Text
    {
        get => key;
        set
        {
            key = value;
            if (widget.Exists()) SetUIText(value);
        }
    }

    public void SetUIText(string key)
    {
        if (widget.Exists()) widget.Value = GameFrameworkMode.GetModule<LocalizationManager>().Get(key);
    }

    // At once, not at the first frame: whoever opens a view may measure its texts in the same call.
    protected override void OnCreated()
    {
        widget = GetComponent<Text>();
        SetUIText(key);
    }
}
