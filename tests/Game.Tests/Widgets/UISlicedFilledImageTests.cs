/*
 * Checks the mesh that UISlicedFilledImage builds for a bar, without drawing it. CreateBar makes a
 * bar 40 high from a sprite of 60 x 40, a test sets the share and direction, and GetColumns turns
 * the quads into "from-to" texts that can be compared.
 */
using System.Numerics;
using GameFramework.Kestrav;
using SkiaSharp;

namespace GameTests.Widgets;

public sealed class UISlicedFilledImageTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));

    public void Dispose() => engine.Dispose();

    // A bar from 0 to 200 with caps of 20; the parts are told by where its columns begin and end.
    [Theory]
    [InlineData(1, "Right", "0-20 20-180 180-200")]
    [InlineData(0.5, "Right", "0-20 20-100")]
    [InlineData(0.5, "Left", "100-180 180-200")]
    [InlineData(0.05, "Right", "0-10")]
    [InlineData(0.0005, "Right", "")]
    public void The_bar_is_cut_where_its_share_ends(float fill, string direction, string expected)
    {
        var bar = CreateBar(200, new Border(20, 5, 20, 5));
        // A share of 0.05 is 10 wide and ends inside the first cap; 0.0005 is 0.1 wide and leaves
        // no quad.
        bar.fillAmount = fill;
        bar.fillDirection = Enum.Parse<UISlicedFilledImage.FillDirection>(direction);
        Assert.Equal(expected, string.Join(' ', GetColumns(bar.Mesh)));
    }

    [Fact]
    public void A_filled_part_shows_the_same_part_of_the_sprite()
    {
        var bar = CreateBar(200, default);
        bar.fillDirection = UISlicedFilledImage.FillDirection.Up;
        bar.fillAmount = 0.25f;

        Assert.Equal(4, bar.Mesh.VertexCount);
        Assert.Equal(new Vector2(0, 10), bar.Mesh.GetPlace(1));
        // A quarter of 40 is 10. Texture rows count from the top, so the sprite's lowest quarter
        // begins at row 30.
        Assert.Equal(new Vector2(0, 30), bar.Mesh.GetTexel(1));
    }

    [Fact]
    public void Borders_that_have_no_room_meet_in_the_middle()
    {
        // Two caps of 20 don't fit into 30, so both shrink to 15 and no middle part is left.
        Assert.Equal(["0-15", "15-30"], GetColumns(CreateBar(30, new Border(20, 5, 20, 5)).Mesh));
    }

    [Theory]
    [InlineData(1.5f, 1)]
    [InlineData(-2, 0)]
    [InlineData(float.NaN, 0)]
    public void Shares_outside_of_the_bar_are_brought_inside(float share, float expected)
    {
        // NaN needs care of its own, as Math.Clamp would return it unchanged.
        var bar = CreateBar(200, default);
        bar.fillAmount = share;
        Assert.Equal(expected, bar.fillAmount);
    }

    /// <summary>
    /// A quad has four vertices, with its left edge at the first and its right edge at the third.
    /// Rows of a sliced bar repeat the same columns, hence Distinct; adding 0 turns a negative zero
    /// into a plain one, which prints without a minus sign.
    /// </summary>
    private static IEnumerable<string> GetColumns(Mesh mesh) =>
        Enumerable.Range(0, mesh.VertexCount / 4).Select(quad => $"{MathF.Round(mesh.GetPlace(quad * 4).X) + 0:0}-{mesh.GetPlace(quad * 4 + 2).X:0}").Distinct();

    private static UISlicedFilledImage CreateBar(float width, Border border)
    {
        using var surface = SKSurface.Create(new SKImageInfo(60, 40));
        var owner = new SceneObject("bar");
        // With the pivot at the lower left corner, the mesh's places count from 0.
        owner.Transform.Pivot = Vector2.Zero;
        owner.Transform.SizeDelta = new Vector2(width, 40);
        var bar = owner.AddComponent<UISlicedFilledImage>();
        bar.sprite = new Sprite("bar", new Texture("bar", surface.Snapshot()), new SKRect(0, 0, 60, 40), 60, 40, border);
        return bar;
    }
}
