namespace GameFramework.Kestrav;

/// <summary>Moves the letters of the text on its object apart; lines keep their alignment.</summary>
[TemplateElement("TextSpacing")]
public sealed class UITextSpacing : Component
{
    private float spacing = 1;

    /// <summary>The room between two letters beyond the usual one, in screen units.</summary>
    [TemplateSetting("spacing")]
    public float Spacing
    {
        get => spacing;
        set
        {
            spacing = value;
            Apply(value);
        }
    }

    protected override void OnEnabled() => Apply(spacing);

    protected override void OnDisabled() => Apply(0);

    private void Apply(float value)
    {
        if (!Owner.Exists())
            return;
        if (GetComponent<Text>() is { } text)
            text.LetterSpacing = value;
        else
            Log.Error("Missing Text component");
    }
}
