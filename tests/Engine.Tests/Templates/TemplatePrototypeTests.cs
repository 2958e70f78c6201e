using System.Numerics;

namespace EngineTests;

public sealed class TemplatePrototypeTests : IDisposable
{
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));

    public void Dispose() => engine.Dispose();

    [Fact]
    public void An_instance_has_the_settings_and_references_that_its_file_spells_out()
    {
        var root = new TemplateNode("View");
        var table = new TemplatePart("References");
        table.Set("close ", "#2");
        root.Parts.Add(table);
        var window = new TemplateNode("Win") { Active = false, Placement = TemplatePlacement.Default with { SizeDelta = new Vector2(300, 200) } };
        var close = new TemplateNode("close") { Layer = RenderLayers.Battle };
        var image = new TemplatePart("Image");
        image.Set("color", "#FF0000");
        image.Set("type", "simple");
        close.Parts.Add(image);
        window.Children.Add(close);
        root.Children.Add(window);

        var prototype = TemplatePrototype.Build(TemplateFormat.Read(TemplateFormat.Write(root)), engine);
        var view = prototype.Clone();

        Assert.Equal("View(Clone)", view.Name);
        Assert.Equal([view], engine.Scene.Roots);
        Assert.Equal(new Vector2(300, 200), view.GetChild(0).Transform.Rect.Size);
        Assert.False(view.GetChild(0).ActiveSelf);
        var button = view.GetComponent<ReferenceCollector>()!.Get<SceneObject>("close ")!;
        Assert.Same(view.Find("Win/close"), button);
        Assert.Equal(RenderLayers.Battle, button.Layer);
        Assert.Equal((new Color(1, 0, 0), ImageType.Simple), (button.GetComponent<Image>()!.Color, button.GetComponent<Image>()!.Type));
    }

    [Theory]
    [InlineData(typeof(Vector2), "3", "<3, 3>")]
    [InlineData(typeof(Vector3), "3 -4.5", "<3, -4.5, 0>")]
    [InlineData(typeof(int?), "-7", "-7")]
    [InlineData(typeof(TextAlignForTest), "upperLeft", "UpperLeft")]
    public void Values_are_read(Type type, string text, string expected) => Assert.Equal(expected, TemplateValues.Parse(type, text).ToString());

    [Theory]
    [InlineData(typeof(Vector2), "3 4 5")]
    [InlineData(typeof(float), "3,5")]
    [InlineData(typeof(float), "NaN")]
    [InlineData(typeof(int), "3.5")]
    [InlineData(typeof(bool), "yes")]
    [InlineData(typeof(Color), "red")]
    [InlineData(typeof(TextAlignForTest), "7")]
    [InlineData(typeof(TextAlignForTest), "")]
    public void Wrong_values_are_refused_with_a_text(Type type, string text) => Assert.Throws<FormatException>(() => TemplateValues.Parse(type, text));

    private enum TextAlignForTest { Middle, UpperLeft }
}
