using System.Xml.Linq;
using ContentBuilder.Art;
using SkiaSharp;

namespace ContentBuilder.Figures;

/// <summary>
/// A part's SVG file in the colours of one figure. Its groups with an id are its pictures (an eye that is open, shut, hurt);
/// a drawing without such groups is one picture. A body also names the points where other parts are attached, as data-NAME="x y".
/// </summary>
public sealed class PartDrawing
{
    private static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    private readonly XElement root;

    private readonly PartDrawing? common;

    private PartDrawing(XElement root, string file, PartDrawing? common)
    {
        this.root = root;
        this.common = common;
        File = file;
        Pictures = [.. root.Elements(Svg + "g").Select(group => (string?)group.Attribute("id")).OfType<string>()];
        if (Pictures.Count == 0)
            Pictures = ["rest"];
        if (common is not null)
            Pictures = [.. Pictures.Union(common.Pictures)];
    }

    public string File { get; }

    /// <summary>Names of the pictures; the first is shown at rest.</summary>
    public IReadOnlyList<string> Pictures { get; }

    /// <summary>Reads a part. What it doesn't draw itself it takes from _common.svg beside it, such as eyes that are shut.</summary>
    public static PartDrawing Load(string file, Palette skin, Palette accent)
    {
        string beside = Path.Combine(Path.GetDirectoryName(file)!, "_common.svg");
        var common = beside != file && System.IO.File.Exists(beside) ? Load(beside, skin, accent) : null;
        return new PartDrawing(SvgRasterizer.Parse(Palette.Paint(System.IO.File.ReadAllText(file), skin, accent, file), file), file, common);
    }

    /// <summary>The drawing that holds a picture: this one, or the common one.</summary>
    public PartDrawing Holding(string picture) => common is null || HasOwn(picture) ? this : common;

    public SKRect ViewBox => SvgRasterizer.ViewBox(root, File);

    public (float X, float Y)? Point(string name) =>
        (string?)root.Attribute("data-" + name) is not { } text ? null
            : SourceElement.TryPair(text) ?? throw new SourceElement(root, File).Fault($"data-{name} is no pair of numbers");

    /// <summary>One picture as a drawing of its own, outlined in ink of the given width unless a shape says otherwise.</summary>
    public XElement Extract(string picture, float outline, PartLook look)
    {
        var named = root.Elements(Svg + "g").FirstOrDefault(group => (string?)group.Attribute("id") == picture);
        var content = named is not null ? [new XElement(named)] : root.Elements().Select(element => new XElement(element)).ToList();
        if ((string?)root.Attribute("data-solid") is { } light)
            content = [.. Solid(content, light, look.Markings)];
        return new XElement(Svg + "svg",
            root.Attribute("viewBox"),
            Gradients(look.Skin, look.Accent),
            new XElement(Svg + "g",
                new XAttribute("stroke", Palette.Ink), new XAttribute("stroke-width", outline),
                new XAttribute("stroke-linejoin", "round"), new XAttribute("stroke-linecap", "round"), new XAttribute("fill", "none"),
                content));
    }

    private bool HasOwn(string picture) => !root.Elements(Svg + "g").Any(group => group.Attribute("id") is not null)
        ? picture == "rest"
        : root.Elements(Svg + "g").Any(group => (string?)group.Attribute("id") == picture);

    // A solid body is one closed path: filled with its shade, then again with its light side moved towards the lamp, so that a
    // crescent of shade stays at the lower right. Markings lie on the skin and end at its edge; the outline comes last.
    private IEnumerable<XElement> Solid(List<XElement> content, string light, SkinMarkings? markings)
    {
        var shape = content.FirstOrDefault(element => element.Name.LocalName == "path")
            ?? throw new SourceElement(root, File).Fault("a solid body begins with a path");
        string outline = (string?)shape.Attribute("d") ?? "";
        var (x, y) = SourceElement.TryPair(light) ?? throw new SourceElement(root, File).Fault("data-solid is the place of the highlight, as a pair of numbers");
        XElement Path(params object[] attributes) => new(Svg + "path", new XAttribute("d", outline), attributes);

        yield return new XElement(Svg + "defs", new XElement(Svg + "clipPath", new XAttribute("id", "inside"), Path()));
        yield return new XElement(Svg + "g", new XAttribute("clip-path", "url(#inside)"), new XAttribute("stroke", "none"),
            Path(new XAttribute("fill", "url(#skin-shade)")),
            Path(new XAttribute("fill", "url(#skin)"), new XAttribute("transform", "translate(-13 -10)")),
            markings is null ? null : new XElement(Svg + "g",
                new XAttribute("transform", FormattableString.Invariant($"translate({markings.At.X} {markings.At.Y}) scale({markings.Scale})")),
                markings.Drawing.root.Elements().Select(element => new XElement(element))),
            new XElement(Svg + "ellipse", new XAttribute("cx", x), new XAttribute("cy", y), new XAttribute("rx", 25), new XAttribute("ry", 12),
                new XAttribute("fill", "#fff"), new XAttribute("opacity", ".45"), new XAttribute("transform", FormattableString.Invariant($"rotate(-28 {x} {y})"))),
            new XElement(Svg + "circle", new XAttribute("cx", x - 27), new XAttribute("cy", y + 24), new XAttribute("r", 6),
                new XAttribute("fill", "#fff"), new XAttribute("opacity", ".4")));
        yield return Path();
        foreach (var element in content.Where(element => element != shape))
            yield return element;
    }

    private static XElement Gradients(Palette skin, Palette accent) => new(Svg + "defs",
        Round("skin", skin.Light, skin.Main, skin.Main),
        Round("skin-shade", skin.Main, skin.Shade, skin.Shade),
        Round("cloth", accent.Light, accent.Main, accent.Shade),
        Round("limb", skin.Light, skin.Main, skin.Shade));

    private static XElement Round(string id, params string[] tones) => new(Svg + "radialGradient",
        new XAttribute("id", id), new XAttribute("cx", ".36"), new XAttribute("cy", ".24"), new XAttribute("r", ".9"),
        tones.Select((tone, index) => new XElement(Svg + "stop", new XAttribute("offset", index switch { 0 => "0", 1 => ".55", _ => "1" }), new XAttribute("stop-color", tone))));
}
