/*
 * Checks which of two overlapping images ends up on top, and where nested clip areas cut a drawing
 * off. Each test builds objects under the driver's root, renders them into a Picture and reads
 * single pixels, counted from the middle of the screen. xUnit makes a new instance for each case,
 * so no scene is shared, and disposing the driver fails a test that logged errors.
 */
using SkiaSharp;

namespace EngineTests;

public sealed class DrawingOrderTests : IDisposable
{
    private readonly EngineDriver driver = new();

    public void Dispose() => driver.Dispose();

    // The red panel is the first in the tree, the blue one the second.
    [Theory]
    [InlineData(null, null, "blue")]
    [InlineData(100, null, "red")]
    [InlineData(100, 100, "blue")]
    [InlineData(100, 101, "blue")]
    [InlineData(-90, -95, "red")]
    public void Canvases_sort_before_the_tree_does(int? red, int? blue, string expected)
    {
        AddPanel("red", red);
        AddPanel("blue", blue);

        using var picture = new Picture(driver.Engine);
        Assert.Equal(expected == "red" ? SKColors.Red : SKColors.Blue, picture[0, 0]);
    }

    [Fact]
    public void A_renderer_with_an_order_of_its_own_leaves_its_canvas()
    {
        var red = AddPanel("red", 10);
        AddPanel("blue", 20);
        // At 30 the image beats blue's canvas at 20; null hands it back to its own canvas at 10,
        // below blue.
        red.SortingOrder = 30;
        using (var picture = new Picture(driver.Engine))
            Assert.Equal(SKColors.Red, picture[0, 0]);
        red.SortingOrder = null;
        using (var picture = new Picture(driver.Engine))
            Assert.Equal(SKColors.Blue, picture[0, 0]);
    }

    [Fact]
    public void Nothing_is_drawn_outside_of_the_clip_areas_around_it()
    {
        var window = driver.Root.AddPanel("window", 100, 100);
        window.AddComponent<ClipArea>();
        var inner = window.AddPanel("inner", 300, 40);
        inner.GetComponent<Image>()!.Color = Color.Parse("#FF0000");
        inner.AddComponent<ClipArea>();
        inner.AddPanel("content", 500, 500).GetComponent<Image>()!.Color = Color.Parse("#0000FF");

        // Inner reaches 20 upwards and window 50 sideways: (48, 18) lies in both, (48, 22) only in
        // the white window, and (52, 0) in neither, though content reaches 250.
        using var picture = new Picture(driver.Engine);
        Assert.Equal(SKColors.Blue, picture[48, 18]);
        Assert.Equal(SKColors.White, picture[48, 22]);
        Assert.Equal(SKColors.Black, picture[52, 0]);
    }

    /// <summary>
    /// The panels cover each other fully, so the middle pixel shows the upper one. A null order
    /// adds no canvas at all.
    /// </summary>
    private Image AddPanel(string color, int? order)
    {
        var panel = driver.Root.AddPanel(color, 200, 200);
        if (order is { } own)
            panel.AddComponent<Canvas>().SortingOrder = own;
        var image = panel.GetComponent<Image>()!;
        image.Color = Color.Parse(color == "red" ? "#FF0000" : "#0000FF");
        return image;
    }
}
