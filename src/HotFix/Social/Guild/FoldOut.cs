namespace HotFix.Kestrav;

/// <summary>A panel that a button unfolds over its view and folds again. So does a click beside it, on the mask below the panel.</summary>
internal sealed class FoldOut
{
    private readonly SceneObject panel;
    private readonly SceneObject mask;

    public FoldOut(SceneObject button, SceneObject panel, SceneObject mask)
    {
        (this.panel, this.mask) = (panel, mask);
        UIEventListener.Get(button, "button.wav").onClick = _ => Show(!panel.ActiveSelf);
        UIEventListener.Get(mask, "button.wav").onClick = _ => Show(false);
    }

    private void Show(bool isShown)
    {
        // A text that is alone in its panel says how high that has to be.
        if (panel.Children is [var only] && only.GetComponent<Text>() is { } text)
            panel.Transform.SetSize(panel.Transform.Width, text.PreferredHeight + panel.Transform.Height - text.Transform.Height);
        panel.SetActive(isShown);
        mask.SetActive(isShown);
    }
}
