namespace Engine;

/// <summary>Draws an input field's caret, its selection and the line under what an input method still works on.</summary>
internal sealed class CaretGraphic : Graphic
{
    private const float CaretWidth = 4;
    private const double BlinkTime = 0.5;

    private double lastChange;

    public CaretGraphic() => Touchable = false;

    public InputField? Field { get; set; }

    /// <summary>Shows the caret now and lets it begin to blink anew.</summary>
    public void Wake() => lastChange = Engine.Clock.RealTime;

    public override void Draw(DrawContext context)
    {
        if (Field is not { IsFocused: true } field) return;
        var text = field.Text;
        // The text moves below this area when it is longer than it.
        var place = text.Transform.LocalPosition;
        context.Canvas.Translate(place.X, -place.Y);
        if (field.Editor.HasSelection)
            DrawLetters(context, text, field.Editor.SelectionStart, field.Editor.SelectionEnd, field.SelectionColor, isLine: false);
        var (start, length) = field.Composition;
        if (length > 0) DrawLetters(context, text, start, start + length, field.CaretColor, isLine: true);
        if ((Engine.Clock.RealTime - lastChange) % (2 * BlinkTime) >= BlinkTime) return;
        var caret = text.GetCaret(field.ShownCaret);
        context.DrawRect(caret with { X = caret.X - CaretWidth / 2, Width = CaretWidth }, field.CaretColor);
    }

    // One rectangle for each line that the letters take.
    private static void DrawLetters(DrawContext context, Text text, int start, int end, Color color, bool isLine)
    {
        var first = text.GetCaret(start);
        var last = first;
        for (int i = start + 1; i <= end; i++)
        {
            var next = text.GetCaret(i);
            if (next.Y == first.Y)
            {
                last = next;
                if (i < end) continue;
            }
            float height = isLine ? 3 : first.Height;
            context.DrawRect(new Rect(first.X, first.Y, last.X - first.X, height), color);
            first = last = next;
        }
    }
}
