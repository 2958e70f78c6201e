namespace Engine;

/// <summary>Shows more and more letters of a text. Nothing is hidden once it has ended.</summary>
internal sealed class TypingTween(Text text, string value, float seconds) : PropertyTween(text.Owner, text, seconds)
{
    private int letters;

    internal override TweenChannels Channels => TweenChannels.Text;

    internal override void Begin()
    {
        Owner.Scene.Engine.Tweens.Replace(this);
        text.Value = value;
        letters = text.PlainText.Length;
    }

    protected override void Apply(float part) => text.VisibleLetters = part == 1 ? -1 : (int)(letters * part);
}
