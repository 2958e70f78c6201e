namespace Engine;

/// <summary>Shows more and more letters of a text, from those on that stand there already. Nothing is hidden once it has ended.</summary>
internal sealed class TypingTween(Text text, string value, float seconds) : PropertyTween(text.Owner, text, seconds)
{
    private int first;
    private int letters;

    internal override TweenChannels Channels => TweenChannels.Text;

    internal override void Begin()
    {
        Owner.Scene.Engine.Tweens.Replace(this);
        string known = text.PlainText;
        text.Value = value;
        letters = text.PlainText.Length;
        first = known.Length < letters && text.PlainText.StartsWith(known, StringComparison.Ordinal) ? known.Length : 0;
    }

    protected override void Apply(float part) => text.VisibleLetters = part == 1 ? -1 : first + (int)((letters - first) * part);
}
