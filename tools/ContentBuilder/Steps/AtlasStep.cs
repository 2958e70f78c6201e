using System.Globalization;
using System.Xml;
using ContentBuilder.Art;
using ContentBuilder.Building;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Steps;

/// <summary>
/// Makes an atlas of the drawings of each folder below Atlas/. The attribute data-border of a drawing, in the order left,
/// bottom, right, top, names the edges that keep their size when it is stretched.
/// </summary>
internal sealed class AtlasStep : IContentStep
{
    /// <summary>Pixels for a unit of the screen, so that sprites stay sharp in large windows.</summary>
    private const float Density = 1.5f;

    /// <summary>Its drawings carry words, whose keys begin like this.</summary>
    private const string WordAtlas = "localization";
    private const string WordKeys = "Art_";

    /// <summary>The endings of its atlases, and the languages that their letters are for, by the columns of the texts.</summary>
    private static readonly (string Ending, string Letters)[] Languages = [("", FontBook.Simplified), ("_ct", FontBook.Traditional), ("_en", FontBook.Simplified)];

    public void Plan(ContentPlan plan)
    {
        string definitions = plan.PathOf("Art/defs.svg");
        string[] code = plan.Code("tools/ContentBuilder/Art", "src/Engine/Assets");
        foreach (var atlas in plan.Files("Atlas", "*.svg").GroupBy(file => Path.GetFileName(Path.GetDirectoryName(file)!)))
        {
            string[] files = [.. atlas];
            foreach (string file in files)
            {
                var (size, _) = ReadHead(file);
                plan.Names.AddSprite(atlas.Key, Path.GetFileNameWithoutExtension(file), size.Width, size.Height);
            }
            string digest = plan.Digest([definitions, .. files, .. code], Density.ToString(CultureInfo.InvariantCulture));
            if (atlas.Key == WordAtlas)
                AddWithWords(plan, files, digest);
            else
                Add(plan, atlas.Key, files, digest, words: null);
        }
    }

    /// <summary>Makes an atlas for each language of the drawings that carry words.</summary>
    private static void AddWithWords(ContentPlan plan, string[] files, string digest)
    {
        string[] tables = plan.Files("Texts", "*.txt");
        string list = plan.PathOf("Font/families.txt");
        var families = FontBook.Parse(File.ReadAllText(list));
        if (!FontBook.CanWrite('恶'))
            plan.Warnings.Add(new ContentProblem(list, 1, "no font of this machine has Chinese letters, so that pictures of words show empty boxes; install one, such as Debian's package fonts-noto-cjk"));
        for (int i = 0; i < Languages.Length; i++)
        {
            int column = i + 1;
            var own = FontBook.Choose(families, Languages[i].Letters);
            string font = string.Join(", ", own);
            // Which of them are there decides about the pictures as much as their names.
            string found = string.Join(", ", own.Where(static family => SKFontManager.Default.MatchFamily(family) is not null));
            var texts = tables.SelectMany(File.ReadLines).Select(static line => line.Split("##")).Where(static fields => fields.Length == 4 && fields[0].StartsWith(WordKeys, StringComparison.Ordinal))
                .ToDictionary(static fields => fields[0], fields => fields[column]);
            string source = digest + string.Join('\n', texts.Select(static text => text.Key + text.Value)) + font + found;
            Add(plan, WordAtlas + Languages[i].Ending, files, plan.Digest([], source), new WordArt(texts, font));
        }
    }

    private static void Add(ContentPlan plan, string name, string[] files, string digest, WordArt? words)
    {
        string definitions = plan.PathOf("Art/defs.svg");
        plan.Add(new ContentItem($"Atlas/{name}/{name}.png", AssetReader.Atlas, digest, () => new BuiltContent(Build(definitions, files, words))));
    }

    private static byte[] Build(string definitions, string[] files, WordArt? words)
    {
        var rasterizer = SvgRasterizer.FromFile(definitions);
        return AtlasFormat.Write([.. files.AsParallel().AsOrdered().Select(Draw)]);

        AtlasSprite Draw(string file)
        {
            var drawing = SvgRasterizer.Parse(File.ReadAllText(file), file);
            using var picture = rasterizer.Rasterize(words?.Write(drawing, file) ?? drawing, file, Density);
            var (area, border) = ReadHead(file);
            return new AtlasSprite(
                Path.GetFileNameWithoutExtension(file), PictureFile.Encode(MakeEven(picture)), new SKSizeI(picture.Width, picture.Height), area.Width, area.Height, border);
        }
    }

    /// <summary>The last column and row stand there twice where their number is odd, so that the picture can be halved without fading at its edge.</summary>
    private static SKSurface MakeEven(SKImage picture)
    {
        int right = picture.Width % 2, down = picture.Height % 2;
        var surface = SKSurface.Create(new SKImageInfo(picture.Width + right, picture.Height + down, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        using var copying = new SKPaint { BlendMode = SKBlendMode.Src };
        for (int x = right; x >= 0; x--)
            for (int y = down; y >= 0; y--)
                surface.Canvas.DrawImage(picture, x, y, SKSamplingOptions.Default, copying);
        return surface;
    }

    /// <summary>The size and the borders, which stand in the drawing's first element; the rest isn't read.</summary>
    private static (SKRect Size, Border Border) ReadHead(string file)
    {
        try
        {
            using var reader = XmlReader.Create(file);
            reader.MoveToContent();
            string[] box = (reader.GetAttribute("viewBox") ?? $"0 0 {reader.GetAttribute("width")} {reader.GetAttribute("height")}").Split(' ', ',');
            string? border = reader.GetAttribute("data-border");
            return (SKRect.Create(0, 0, float.Parse(box[2], CultureInfo.InvariantCulture), float.Parse(box[3], CultureInfo.InvariantCulture)),
                border is null ? default : (Border)TemplateValues.Parse(typeof(Border), border));
        }
        catch (Exception fault) when (fault is XmlException or FormatException or IndexOutOfRangeException)
        {
            throw new ContentException(file, 1, $"the drawing needs a viewBox of four numbers, and data-border the same: {fault.Message}", fault);
        }
    }
}
