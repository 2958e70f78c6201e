namespace GameFramework.Kestrav;

/// <summary>
/// Keeps the effects below it just above their canvas, each as far as its template says. A changed canvas counts from the next time
/// that the object is shown.
/// </summary>
[TemplateElement("EffectLayer")]
public sealed class UIEffectLayer : Component
{
    private int[] childrenOriOrder = [];
    private Renderer[]? childrenParticle;

    /// <summary>The canvas to follow; without one the nearest around the object.</summary>
    public Canvas? canvas { get; set; }

    public int extraLayer { get; set; }

    /// <summary>Gives every effect its order again.</summary>
    public void UpdateSortOrder()
    {
        if (childrenParticle is null || !canvas.Exists())
            return;
        for (int i = 0; i < childrenParticle.Length; i++)
            childrenParticle[i].SortingOrder = canvas.SortingOrder + extraLayer + childrenOriOrder[i];
    }

    protected override void OnEnabled()
    {
        // Only now, because the copy of a hidden template is put into its place before it is shown.
        if (childrenParticle is null)
            FindEffects();
        UpdateSortOrder();
    }

    private void FindEffects()
    {
        canvas ??= Owner.GetComponentInParent<Canvas>();
        // Images and texts lie in the canvas itself and follow it by themselves.
        childrenParticle = [.. Owner.GetComponentsInChildren<Renderer>().Where(static r => r is not Graphic)];
        childrenOriOrder = [.. childrenParticle.Select(static r => r.SortingOrder ?? 0)];
    }
}
