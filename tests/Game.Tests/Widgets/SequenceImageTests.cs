/*
 * Samples a SequenceImage of three sprites six times and compares the names shown with the
 * expected text, for a sequence that stops, loops or destroys its object.
 */
using GameFramework.Kestrav;
using SkiaSharp;

namespace GameTests.Widgets;

public sealed class SequenceImageTests : IDisposable
{
    private readonly EngineDriver driver = new();

    public void Dispose() => driver.Dispose();

    [Theory]
    [InlineData(false, false, "0 1 2 2 2 2")]
    [InlineData(true, false, "0 1 2 0 1 2")]
    [InlineData(false, true, "0 1 2 gone gone gone")]
    public void Sprites_follow_each_other_to_the_end(bool loops, bool destroys, string expected)
    {
        using var surface = SKSurface.Create(new SKImageInfo(4, 4));
        var texture = new Texture("sheet", surface.Snapshot());
        var widget = driver.Root.AddPanel("effect", 10, 10);
        var image = widget.GetComponent<Image>()!;
        var sequence = new SequenceImage { frameUnit = 8, isLoop = loops, autoDestroy = destroys };
        // The sprites are named by their position, so the samples spell out the order.
        for (int i = 0; i < 3; i++)
            sequence.sprite.Add(new Sprite($"{i}", texture, SKRect.Create(4, 4), 20 + i, 20));
        widget.AddComponent(sequence);

        var shown = new List<string>();
        for (int i = 0; i < 6; i++)
        {
            // Existence is asked first, since autoDestroy takes the widget away after the last
            // sprite.
            shown.Add(widget.Exists() ? image.Sprite!.Name : "gone");
            // One step lasts as long as one sprite at a frameUnit of 8.
            driver.Seconds(1 / 8.0);
        }

        Assert.Equal(expected, string.Join(' ', shown));
    }
}
