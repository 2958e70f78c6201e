namespace Engine;

/// <summary>Alpha, colour, interaction and touch blocking for everything below it; groups inside groups multiply.</summary>
[TemplateElement("CanvasGroup")]
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>When off, what lies below still stops touches but reacts to none.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>When off, touches go through to what lies behind.</summary>
    public bool BlocksTouches { get; set; } = true;

    public float EffectiveAlpha
    {
        get
        {
            float alpha = 1;
            for (var group = this; group is not null; group = group.Outer)
                alpha *= group.IsRunning ? group.Alpha : 1;
            return alpha;
        }
    }

    public bool IsInteractable => Interactable && Outer is not { IsInteractable: false };

    public bool IsBlocking => BlocksTouches && Outer is not { IsBlocking: false };

    private CanvasGroup? Outer => Owner.Parent?.GetComponentInParent<CanvasGroup>();
}
