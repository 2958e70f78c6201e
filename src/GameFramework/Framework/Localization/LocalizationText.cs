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
        if (widget.Exists()) widget.Value = GameMode.Localization.Get(key);
    }

    protected override void OnStart()
    {
        widget = GetComponent<Text>();
        SetUIText(key);
    }
}
