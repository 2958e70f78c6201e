namespace Engine;

/// <summary>A switch: a click turns it over. While it is on it shows its child "Checkmark", and hides "Off" when there is one.</summary>
[TemplateElement("Toggle")]
public sealed class Toggle : Component, IPointerClick
{
    private bool isOn;

    /// <summary>Raised when it was turned, by the player or by code.</summary>
    public event Action<bool>? ValueChanged;

    [TemplateSetting("on")]
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            SetSilently(value);
            ValueChanged?.Invoke(value);
        }
    }

    public void SetSilently(bool on)
    {
        isOn = on;
        ShowState();
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (!data.IsDragging)
            IsOn = !IsOn;
    }

    protected override void OnCreated() => ShowState();

    private void ShowState()
    {
        Owner?.Find("Checkmark")?.SetActive(isOn);
        Owner?.Find("Off")?.SetActive(!isOn);
    }
}
