namespace Engine;

/// <summary>A layer of an input field that is drawn only during an edit, in the space of the field's text.</summary>
internal abstract class EditGraphic : Graphic
{
    protected EditGraphic() => Touchable = false;

    public InputField? Field { get; set; }

    public sealed override void Draw(DrawContext context)
    {
        if (Field is not { IsFocused: true } field)
            return;
        // The text moves in its area when it is longer than it.
        var place = field.Text.Transform.LocalPosition;
        context.Canvas.Translate(place.X, -place.Y);
        Draw(context, field, field.Text);
    }

    protected abstract void Draw(DrawContext context, InputField field, Text text);

    /// <summary>Marks letters with one rectangle for each line that they take, as high as the line unless told otherwise.</summary>
    protected static void Mark(DrawContext context, Text text, int start, int end, Color color, float? height = null)
    {
        var first = text.GetCaret(start);
        var last = first;
        for (int i = start + 1; i <= end; i++)
        {
            var next = text.GetCaret(i);
            if (next.Y != first.Y)
            {
                Fill();
                first = next;
            }
            last = next;
        }
        Fill();

        void Fill() => context.DrawRect(new Rect(first.X, first.Y, last.X - first.X, height ?? first.Height), color);
    }
}

/// <summary>The selection, below the text.</summary>
internal sealed class SelectionGraphic : EditGraphic
{
    protected override void Draw(DrawContext context, InputField field, Text text)
    {
        if (field.Editor.HasSelection)
            Mark(context, text, field.Editor.SelectionStart, field.Editor.SelectionEnd, field.SelectionColor);
    }
}

/// <summary>The blinking caret and the line under what an input method still works on, above the text.</summary>
internal sealed class CaretGraphic : EditGraphic
{
    public const float Width = 4;
    private const float UnderlineHeight = 3;
    private const double BlinkTime = 0.5;

    private double lastChange;

    /// <summary>Shows the caret now and lets it begin to blink anew.</summary>
    public void Wake() => lastChange = Engine.Clock.RealTime;

    protected override void Draw(DrawContext context, InputField field, Text text)
    {
        var (start, length) = field.Composition;
        if (length > 0)
            Mark(context, text, start, start + length, field.CaretColor, UnderlineHeight);
        if ((Engine.Clock.RealTime - lastChange) % (2 * BlinkTime) >= BlinkTime)
            return;
        context.DrawRect(text.GetCaret(field.ShownCaret) with { Width = Width }, field.CaretColor);
    }
}
