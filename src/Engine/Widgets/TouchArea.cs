namespace Engine;

/// <summary>Can't be seen, only touched: the ground of a widget whose parts leave gaps.</summary>
internal sealed class TouchArea : Graphic
{
    public TouchArea() => Color = Color.Clear;

    public override void Draw(DrawContext context) { }
}
