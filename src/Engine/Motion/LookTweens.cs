namespace Engine;

/// <summary>A component that shows a part of itself, from 0 to 1: a bar.</summary>
public interface IFilled { float FillAmount { get; set; } }

/// <summary>Fades, colours, fills and writes what is drawn.</summary>
public static class LookTweens
{
    private static readonly TweenProperty<CanvasGroup, float> GroupAlpha =
        new(TweenChannels.Alpha, static g => g.Alpha, static (g, v) => g.Alpha = v, float.Lerp);

    private static readonly TweenProperty<Renderer, float> Alpha =
        new(TweenChannels.Alpha, static r => r.Color.A, static (r, v) => r.Color = r.Color.WithAlpha(v), float.Lerp);

    private static readonly TweenProperty<Renderer, Color> Tint =
        new(TweenChannels.Color, static r => r.Color, static (r, v) => r.Color = v, Color.Lerp);

    private static readonly TweenProperty<IFilled, float> Fill =
        new(TweenChannels.Fill, static f => f.FillAmount, static (f, v) => f.FillAmount = v, float.Lerp);

    public static PropertyTween FadeTo(this CanvasGroup group, float alpha, float seconds) => group.Play(GroupAlpha, alpha, seconds);

    public static PropertyTween FadeTo(this Renderer renderer, float alpha, float seconds) => renderer.Play(Alpha, alpha, seconds);

    public static PropertyTween ColorTo(this Renderer renderer, Color color, float seconds) => renderer.Play(Tint, color, seconds);

    public static PropertyTween FillTo<T>(this T bar, float amount, float seconds) where T : Component, IFilled =>
        bar.Owner.Scene.Engine.Tweens.Add(new PropertyTween<IFilled, float>(bar.Owner, bar, bar, Fill, amount, seconds));

    /// <summary>Writes a text letter by letter, with its tags at work from the start and every letter at its final place. What it only adds to stays.</summary>
    public static PropertyTween Type(this Text text, string value, float seconds) =>
        text.Owner.Scene.Engine.Tweens.Add(new TypingTween(text, value, seconds)).With(Ease.Linear);

    private static PropertyTween Play<TObject, TValue>(
        this TObject component, TweenProperty<TObject, TValue> property, TValue to, float seconds) where TObject : Component =>
        component.Owner.Scene.Engine.Tweens.Add(
            new PropertyTween<TObject, TValue>(component.Owner, component, component, property, to, seconds));
}
