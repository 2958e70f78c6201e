using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Art;

/// <summary>
/// Turns SVG text into pictures. Every drawing may use the gradients of one shared definitions file
/// (content/Art/defs.svg) by their id, without repeating them.
/// </summary>
public sealed partial class SvgRasterizer
{
    private static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    private readonly Dictionary<string, XElement> shared = new(StringComparer.Ordinal);

    /// <param name="definitions">SVG text whose &lt;defs&gt; are shared by all drawings.</param>
    /// <param name="file">Name of that text in error messages.</param>
    public SvgRasterizer(string definitions, string file = "defs.svg")
    {
        foreach (var element in Parse(definitions, file).Descendants())
            if ((string?)element.Attribute("id") is { } id && !shared.TryAdd(id, element))
                throw new ContentException(file, LineOf(element), $"the id \"{id}\" is used twice");
    }

    public static SvgRasterizer FromFile(string definitionsFile) => new(File.ReadAllText(definitionsFile), definitionsFile);

    /// <summary>The whole drawing (its viewBox, or its width and height), enlarged by <paramref name="scale"/>.</summary>
    /// <param name="file">Name of the drawing in error messages.</param>
    public SKImage Rasterize(string svg, string file, float scale = 1) => Rasterize(Parse(svg, file), file, scale);

    /// <inheritdoc cref="Rasterize(string, string, float)"/>
    public SKImage Rasterize(XElement root, string file, float scale = 1)
    {
        var box = ViewBox(root, file);
        int width = Math.Max(1, (int)MathF.Ceiling(box.Width * scale));
        int height = Math.Max(1, (int)MathF.Ceiling(box.Height * scale));
        return Rasterize(root, file, new SKSizeI(width, height), SKMatrix.CreateScale(scale, scale).PreConcat(SKMatrix.CreateTranslation(-box.Left, -box.Top)));
    }

    /// <summary>Draws in the drawing's own user units, placed by <paramref name="matrix"/>, on a clear picture of the given size.</summary>
    public SKImage Rasterize(XElement root, string file, SKSizeI size, SKMatrix matrix)
    {
        // The renderer would fit the viewBox into width and height by itself; equal boxes keep user units and pixels one to one.
        var box = ViewBox(root, file);
        var copy = new XElement(root);
        copy.SetAttributeValue("viewBox", FormattableString.Invariant($"{box.Left} {box.Top} {box.Width} {box.Height}"));
        copy.SetAttributeValue("width", box.Width);
        copy.SetAttributeValue("height", box.Height);
        AddSharedDefinitions(copy, root, file);

        using var drawing = new SKSvg();
        if (drawing.FromSvg(copy.ToString(SaveOptions.DisableFormatting)) is not { } picture)
            throw new ContentException(file, LineOf(root), "the drawing can't be read");
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul))
            ?? throw new ContentException(file, LineOf(root), $"no picture of {size.Width} x {size.Height} pixels can be made");
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.SetMatrix(matrix.PreConcat(SKMatrix.CreateTranslation(box.Left, box.Top)));
        surface.Canvas.DrawPicture(picture);
        return surface.Snapshot();
    }

    /// <summary>Reads SVG text; a fault names the file and the line.</summary>
    public static XElement Parse(string svg, string file)
    {
        try
        {
            return XDocument.Parse(svg, LoadOptions.SetLineInfo | LoadOptions.PreserveWhitespace).Root!;
        }
        catch (XmlException fault)
        {
            throw new ContentException(file, fault.LineNumber, fault.Message, fault);
        }
    }

    /// <summary>The area that the drawing covers, in its own user units.</summary>
    public static SKRect ViewBox(XElement root, string file)
    {
        string text = (string?)root.Attribute("viewBox") ?? $"0 0 {(string?)root.Attribute("width")} {(string?)root.Attribute("height")}";
        var numbers = new List<float>(4);
        foreach (string word in text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries))
            if (float.TryParse(word, out float number))
                numbers.Add(number);
        if (numbers.Count != 4 || numbers[2] <= 0 || numbers[3] <= 0)
            throw new ContentException(file, LineOf(root), "the drawing needs a viewBox or a width and a height");
        return SKRect.Create(numbers[0], numbers[1], numbers[2], numbers[3]);
    }

    private void AddSharedDefinitions(XElement copy, XElement source, string file)
    {
        var own = source.DescendantsAndSelf().Select(element => (string?)element.Attribute("id")).ToHashSet();
        var wanted = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var element in source.DescendantsAndSelf())
            foreach (string id in References(element))
                if (!own.Contains(id) && !AddWithReferences(id, wanted))
                    throw new ContentException(file, LineOf(element), $"\"#{id}\" stands neither in the drawing nor in the shared definitions");
        if (wanted.Count > 0)
            copy.AddFirst(new XElement(Svg + "defs", wanted.Select(id => new XElement(shared[id]))));
    }

    private bool AddWithReferences(string id, SortedSet<string> wanted)
    {
        if (!shared.TryGetValue(id, out var definition))
            return false;
        return !wanted.Add(id) || definition.DescendantsAndSelf().SelectMany(References).All(other => AddWithReferences(other, wanted));
    }

    private static IEnumerable<string> References(XElement element)
    {
        foreach (var attribute in element.Attributes())
        {
            if (attribute.Name.LocalName == "href" && attribute.Value.StartsWith('#'))
                yield return attribute.Value[1..];
            foreach (Match match in Reference().Matches(attribute.Value))
                yield return match.Groups[1].Value;
        }
    }

    private static int LineOf(XElement element) => ((IXmlLineInfo)element).LineNumber;

    [GeneratedRegex(@"url\(#([^)]+)\)")]
    private static partial Regex Reference();
}
