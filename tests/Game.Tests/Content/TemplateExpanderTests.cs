/*
 * Expands small XML templates and checks the scene objects or the problems that come out. Write
 * puts a template into the temporary folder, Expand turns the view under test into an element tree
 * with a list of problems, and Open also builds a prototype and returns a clone of it. The names,
 * the styles and the Button piece from the constructor are shared by the tests, and what isn't
 * among them counts as missing. The constructor has to register the elements before anything is
 * expanded.
 */
using System.Numerics;
using ContentBuilder;
using ContentBuilder.Building;
using ContentBuilder.Templates;

namespace GameTests.Content;

using GameFramework.Kestrav;

public sealed class TemplateExpanderTests : IDisposable
{
    /// <summary>
    /// "small" is based on "body": it keeps the colour gold and replaces the font size 32 by 24.
    /// </summary>
    private const string Styles = """
        <Styles>
          <Color name="gold" value="#FFE98A" />
          <Text name="body" fontSize="32" color="gold" />
          <Text name="small" base="body" fontSize="24" />
        </Styles>
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("kestrav-templates-").FullName;
    private readonly GameEngine engine = new(new EngineClock(start: DateTimeOffset.UnixEpoch));
    /// <summary>
    /// Common_1 is the one text key known here, so a template that asks for Common_2 is refused.
    /// </summary>
    private readonly ContentNames names = new() { TextKeys = ["Common_1"] };

    public TemplateExpanderTests()
    {
        TemplateElements.Register(typeof(GameFrameworkMode).Assembly);
        // The size matters: an image without a size of its own takes the 120 by 100 of its sprite.
        names.AddSprite("Common", "btn_yellow", 120, 100);
        names.AddSprite("Common", "btn_red", 120, 100);
        File.WriteAllText(Path.Combine(folder, "Styles.xml"), Styles);
        // The values in Parameters hold when the user of the piece gives none, so without a colour
        // the sprite is btn_yellow.
        Write("UI/Common/Button", """
            <Image sprite="Common/btn_{color}" size="280 112">
              <Parameters color="yellow" text="" />
              <Text key="text" text="{text}" style="small" />
            </Image>
            """);
    }

    public void Dispose()
    {
        engine.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Keys_belong_to_the_file_or_row_that_they_are_written_in()
    {
        var view = Open("""
            <View>
              <Use template="UI/Common/Button" key="close " text="Common_1"><Text key="cost" sample="12" /></Use>
              <Object key="item" references="true">
                <Use template="UI/Common/Button" key="btn" color="red"><Ref key="row" /><Ref key="title" to="cost" /></Use>
              </Object>
            </View>
            """);

        // The space at the end of "close " is part of the key and must survive.
        var button = Get(view, "close ");
        Assert.Equal("Common_1", Get(button, "text").GetComponent<LocalizationText>()!.Text);
        // The cost text is placed inside the button but written in the view's file, so the view
        // has the key and the button doesn't.
        Assert.Same(button, Get(view, "cost").Parent);
        Assert.Null(EXTool.GetReferceKey(button, "cost"));
        var row = Get(view, "item");
        // references="true" makes the item a row that keeps its own keys, so "btn" is found in the
        // row and not in the view.
        Assert.Null(EXTool.GetReferceKey(view, "btn"));
        // A Ref without "to" points at the row around it. The next one gives the button a second
        // name, "title", for what the view calls "cost".
        Assert.Same(row, Get(Get(row, "btn"), "row"));
        Assert.Same(Get(view, "cost"), Get(Get(row, "btn"), "title"));
        Assert.Equal((24f, Color.Parse("#FFE98A")), (Get(button, "text").GetComponent<Text>()!.FontSize, Get(button, "text").GetComponent<Text>()!.Color));
    }

    [Fact]
    public void A_key_that_the_user_of_a_piece_names_is_the_users_too()
    {
        Write("UI/Common/Panel", """<Object><Parameters close="shut" open="open" /><Object key="{close}" /><Use template="UI/Common/Button" key="{open}" /></Object>""");
        var view = Open("""<View><Use template="UI/Common/Panel" key="panel" close="exit" /><Use template="UI/Common/Panel" open="enter" /></View>""");

        // The first panel is given close="exit", so that key is known in the panel and in the
        // view.
        Assert.Same(Get(Get(view, "panel"), "exit"), Get(view, "exit"));
        Assert.NotNull(Get(view, "enter"));
        // The first panel leaves "open" at its default. The view didn't choose that name, so it
        // stays inside the panel.
        Assert.Null(EXTool.GetReferceKey(view, "open"));
    }

    [Fact]
    public void The_keys_of_a_zone_belong_to_the_view_that_it_is_a_part_of()
    {
        // With zone="true" the keys of the Board go to the view, also "figure", which the view
        // never names.
        Write("UI/Main/Board", """<Object><Parameters shut="close" /><Object key="figure" /><Use template="UI/Common/Button" key="{shut}" /></Object>""");
        var view = Open("""<View><Use template="UI/Main/Board" key="board" zone="true" shut="exit" /></View>""");

        Assert.Same(Get(view, "board"), Get(view, "figure").Parent);
        Assert.Same(Get(view, "board"), Get(view, "exit").Parent);
        // This reaches one level only: the key "text" still belongs to the Button that the Board
        // uses.
        Assert.NotNull(Get(Get(view, "exit"), "text"));
    }

    [Fact]
    public void Slots_repetitions_and_conditions_shape_the_tree()
    {
        Write("UI/Common/Panel", """
            <Object><Parameters badge="" /><Object name="head"><Slot name="head" /></Object><Slot /><Object if="{badge}" name="badge" /></Object>
            """);
        var view = Open("""
            <View><Use template="UI/Common/Panel">
              <Repeat count="2"><Object name="{index}" /></Repeat><Object name="title" slot="head" />
            </Use></View>
            """);

        // The two repeated objects land in the unnamed slot, behind the head. An empty badge makes
        // the condition false, so that object is missing, and the slots leave no objects of their
        // own.
        Assert.Equal(["head", "0", "1"], view.GetChild(0).Children.Select(child => child.Name));
        Assert.NotNull(view.Find("Panel/head/title"));
    }

    /// <summary>
    /// The numbers are the lower left corner and the size within a view of 1000 by 400. Without an
    /// anchor a sized image is centred: (1000 - 100) / 2 + 5 = 455 and (400 - 40) / 2 + 6 = 186.
    /// Anchored at the top right, its centre sits on the corner: 1000 - 50 = 950. With right="10"
    /// its edge keeps that distance: 1000 - 10 - 100 = 890. Left 10 and right 30 leave a width of
    /// 960.
    /// </summary>
    [Theory]
    [InlineData("""size="100 40" pos="5 6" """, 455, 186, 100, 40)]
    [InlineData("""size="100 40" anchor="top-right" """, 950, 380, 100, 40)]
    [InlineData("""size="100 40" right="10" top="20" """, 890, 340, 100, 40)]
    [InlineData("""left="10" right="30" height="40" bottom="5" pivot="0 1" """, 10, 5, 960, 40)]
    [InlineData("""margin="10 20" """, 10, 20, 980, 360)]
    [InlineData("""sprite="Common/btn_red" """, 440, 150, 120, 100)]
    [InlineData("", 0, 0, 1000, 400)]
    public void Elements_stand_where_their_attributes_say(string attributes, float left, float bottom, float width, float height)
    {
        var view = Open($"""<View size="1000 400"><Image {attributes}/></View>""");

        var child = view.GetChild(0).Transform;

        // Measuring from corner to corner keeps the pivots of both objects out of the result.
        var corner = child.TransformPoint(child.Rect.Min) - view.Transform.TransformPoint(view.Transform.Rect.Min);
        Assert.Equal((new Vector2(left, bottom), new Vector2(width, height)), (corner, child.Rect.Size));
    }

    /// <summary>
    /// The second text is what the message has to name: the wrong word itself, or a hint such as
    /// "bottom" for "botom" and "Sliced" among the types that exist. A view that uses itself must
    /// be refused instead of being expanded for ever.
    /// </summary>
    [Theory]
    [InlineData("<Imag />", "<Imag>")]
    [InlineData("""<Image sprit="Common/btn_red" />""", "sprit")]
    [InlineData("""<Image sprite="Common/btn_green" />""", "Common/btn_green")]
    [InlineData("""<Image color="golden" />""", "golden")]
    [InlineData("""<Image type="round" />""", "Sliced")]
    [InlineData("""<Image size="100" left="a" />""", "\"a\"")]
    [InlineData("""<Image left="10" />""", "width")]
    [InlineData("""<Text text="Common_2" />""", "Common_2")]
    [InlineData("""<Text style="huge" />""", "huge")]
    [InlineData("""<Text sample="{what}" />""", "{what}")]
    [InlineData("""<ScrollView content="list" />""", "list")]
    [InlineData("""<Object><With.Canva /></Object>""", "<Canva>")]
    [InlineData("""<Use template="UI/Common/Buton" />""", "Common/Buton")]
    [InlineData("""<Use template="UI/Common/Button" colour="red" />""", "colour")]
    [InlineData("""<Use template="UI/Common/Button" color="green" />""", "Common/btn_green")]
    [InlineData("""<Image botom="50" />""", "bottom")]
    [InlineData("""<Use template="UI/View/TestView" />""", "without an end")]
    public void What_does_not_exist_is_refused_with_its_line(string element, string named)
    {
        Write("UI/View/TestView", $"<View>\n\n{element}\n</View>");

        var problems = Expand().Problems;

        Assert.Contains(problems, problem => problem.Message.Contains(named) && problem.Line == 3);
    }

    /// <summary>
    /// Throws when the key is missing, so tests that expect a key to be absent call
    /// EXTool.GetReferceKey themselves.
    /// </summary>
    private static SceneObject Get(SceneObject go, string key) => EXTool.GetReferceKey(go, key) ?? throw new InvalidOperationException($"no \"{key}\" in {go}");

    /// <summary>
    /// Overwrites the view under test, and stops with the list of problems if the template has any.
    /// The objects returned are those of the clone, so keys and references must also hold after
    /// copying.
    /// </summary>
    private SceneObject Open(string view)
    {
        Write("UI/View/TestView", view);
        var template = Expand();
        Assert.Empty(template.Problems);
        return TemplatePrototype.Build(template.Root, engine).Clone();
    }

    /// <summary>
    /// The library and the style sheet are made anew for each call, so pieces that a test has just
    /// written are found.
    /// </summary>
    private ExpandedTemplate Expand() => TemplateExpander.Expand(
        "UI/View/TestView", new TemplateLibrary(Path.Combine(folder, "Template")), new StyleSheet(SourceElement.Load(Path.Combine(folder, "Styles.xml"))), names);

    private void Write(string path, string text)
    {
        string file = Path.Combine(folder, "Template", path + ".xml");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
