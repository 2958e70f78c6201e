namespace Engine;

/// <summary>Fades and colours what is drawn.</summary>
public static class LookTweens
{
    private static readonly TweenProperty<CanvasGroup, float> GroupAlpha =
        new(TweenChannels.Alpha, static g => g.Alpha, static (g, v) => g.Alpha = v, float.Lerp);

    private static readonly TweenProperty<Renderer, float> Alpha =
        new(TweenChannels.Alpha, static r => r.Color.A, static (r, v) => r.Color = r.Color.WithAlpha(v), float.Lerp);

    private static readonly TweenProperty<Renderer, Color> Tint =
        new(TweenChannels.Color, static r => r.Color, static (r, v) => r.Color = v, Color.Lerp);

    public static PropertyTween FadeTo(this CanvasGroup group, float alpha, float seconds) => group.Play(GroupAlpha, alpha, seconds);

    public static PropertyTween FadeTo(this Renderer renderer, float alpha, float seconds) => renderer.Play(Alpha, alpha, seconds);

    public static PropertyTween ColorTo(this Renderer renderer, Color color, float seconds) => renderer.Play(Tint, color, seconds);

    internal static PropertyTween Play<TObject, TValue>(
        this TObject component, TweenProperty<TObject, TValue> property, TValue to, float seconds) where TObject : Component =>
        component.Owner.Scene.Engine.Tweens.Add(
            new PropertyTween<TObject, TValue>(component.Owner, component, component, property, to, seconds));
}
