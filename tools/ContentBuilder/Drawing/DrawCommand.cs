/*
 * Builds one template with what it depends on, lets it run for a moment in an engine of its own
 * and writes a picture of it. Run finds the item, loads it through DrawingBundles and clones it
 * under a camera as large as the screen, then fills in sample content and advances the frames.
 * Draw renders the whole screen at the scale that GetPicture chose and cuts out the wanted area.
 * The exit code is 2 for wrong arguments and 1 when the template can't be made.
 */
using System.Numerics;
using ContentBuilder.Building;
using ContentBuilder.Templates;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Drawing;

/// <summary>"draw": shows a template as the game would draw it, as a picture file.</summary>
internal static class DrawCommand
{
    public const string Usage = """
        draw TEMPLATE OUT.png [--lang en|chs|cht] [--size WIDTH] [--time SECONDS] [--back #RRGGBB]
            a whole screen for a view; for a smaller piece the piece alone, one pixel for a unit
        """;

    /// <summary>Room around a piece that is drawn alone.</summary>
    private const int Margin = 40;

    public static int Run(CommandLine options)
    {
        if (options.Words is not [var name, var output])
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        var build = new ContentBuild(ContentSteps.Plan(options.ContentFolder), new ContentCache(options.CacheFolder));
        using var engine = new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        var item = FindTemplate(build.Plan, name);
        var loader = new DrawingBundles(build, engine);
        if (loader.Load<SceneObject>(item) is not { } template)
        {
            foreach (var problem in build.Problems)
                Console.Error.WriteLine(problem);
            return 1;
        }
        var camera = new SceneObject("UICamera");
        camera.Transform.SizeDelta = Screen.Size;
        camera.AddComponent<Camera>();
        SampleTexts.Load(build.Plan, options.Text("lang") ?? "en");
        var shown = template.Clone(camera);
        SampleLists.Fill(shown);
        // Windows spring open first; effects need their time.
        float seconds = options.Text("time") is { } time ? (float)TemplateValues.Parse(typeof(float), time) : 0.6f;
        // Goes in steps of 0.05 seconds, about a dozen frames for the default 0.6. With --time 0
        // no frame runs and the template is drawn as it was cloned.
        for (float done = 0; done < seconds; done += 0.05f)
        {
            engine.RunFrame(0.05);
            engine.EndFrame();
        }
        Draw(engine, shown, options, output);
        return 0;
    }

    private static ContentItem FindTemplate(ContentPlan plan, string name)
    {
        string path = TemplateLibrary.AssetPath(name);
        string end = "/" + name + TemplateFormat.Extension;
        ContentItem[] found = [.. plan.Items.Where(item => item.Path == path)];
        // A name that isn't an exact path may still be the file name of a template in any folder.
        // Several matches are refused with their paths listed, so that the caller can give a
        // longer name.
        if (found.Length == 0)
            found = [.. plan.Items.Where(item => item.Path.EndsWith(end, StringComparison.Ordinal))];
        return found.Length switch
        {
            1 => found[0],
            0 => throw new ArgumentException($"There is no template \"{name}\""),
            _ => throw new ArgumentException($"\"{name}\" may be {string.Join(" or ", found.Select(item => item.Path))}"),
        };
    }

    private static void Draw(GameEngine engine, SceneObject shown, CommandLine options, string output)
    {
        var (area, scale) = GetPicture(shown.Transform, options.Text("size"));
        // The surface holds the scaled screen, not just the piece, so a large --size for a small
        // piece costs memory: at scale 4 it has sixteen times the screen's pixels.
        using var surface = SKSurface.Create(new SKImageInfo((int)(Screen.Width * scale), (int)(Screen.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(Color.Parse(options.Text("back") ?? "#2B1B4A").ToSkia());
        engine.Draw(surface.Canvas, (int)(Screen.Width * scale), (int)(Screen.Height * scale));
        // Units count upwards from the bottom and pixels downwards from the top, so the upper edge
        // of the area becomes the distance from the screen's top.
        using var image = surface.Snapshot(SKRectI.Floor(SKRect.Create(
            area.X * scale, (Screen.Height - area.Top) * scale, area.Width * scale, area.Height * scale)));
        using var encoded = image.Encode(SKEncodedImageFormat.Png, 100);
        // The full path comes first because a bare file name has no folder part to create.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(output))!);
        File.WriteAllBytes(output, encoded.ToArray());
    }

    /// <summary>The part of the screen that is drawn, and the pixels for a unit.</summary>
    private static (Rect Area, float Scale) GetPicture(Transform shown, string? size)
    {
        // A piece less than one unit wide or high has no useful area of its own, so it gets the
        // whole screen too.
        bool isScreen = shown.Width >= Screen.Width || shown.Height >= Screen.Height || shown.Width < 1 || shown.Height < 1;
        // Adding the centre moves the origin from the middle of the screen to its corner. The
        // margin is then held within the screen, so a piece near an edge gets less room there.
        var corner = Vector2.Max(shown.TransformPoint(shown.Rect.Min) + Screen.Center - new Vector2(Margin), Vector2.Zero);
        var end = Vector2.Min(shown.TransformPoint(shown.Rect.Max) + Screen.Center + new Vector2(Margin), Screen.Size);
        var area = isScreen ? new Rect(0, 0, Screen.Width, Screen.Height) : Rect.FromCorners(corner, end);
        // The width asked for includes the margin: a piece of 100 units away from the edges has an
        // area of 180, so --size 360 gives scale 2. Of "360x640" just the 360 is read.
        return (area, size is null ? isScreen ? 0.5f : 1 : int.Parse(size.Split('x')[0]) / area.Width);
    }
}
