/*
 * Draws particle effects as a table, with a row for an effect and a column for a moment of its
 * life. Run picks the effects from the build's plan and loads them one by one; DrawRow plays one
 * forward and copies a frame into the sheet whenever the next moment is reached. The rows share
 * one engine, so each has to clear away its objects before the next begins. Effects that can't be
 * made leave their row empty, and the sheet is still written before the problems are printed.
 */
using ContentBuilder.Art;
using ContentBuilder.Building;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Drawing;

/// <summary>"effect-sheet": shows particle effects in several moments of their lives, one row for each.</summary>
internal static class EffectSheetCommand
{
    public const string Usage = """
        effect-sheet OUT.png [EFFECT ...] [--width UNITS]
            particle effects from their start on; all of them unless some are named
        """;

    private const int Cell = 240;

    private static readonly SKColor Back = new(0x3D, 0x2A, 0x6B);
    /// <summary>
    /// Seconds, in growing order: DrawRow only plays forward and can't go back to an earlier
    /// moment.
    /// </summary>
    private static readonly float[] Moments = [0.05f, 0.15f, 0.3f, 0.5f, 0.8f, 1.2f, 2];

    public static int Run(CommandLine options)
    {
        if (options.Words is not [var output, .. var names])
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        var build = new ContentBuild(ContentSteps.Plan(options.ContentFolder), new ContentCache(options.CacheFolder));
        using var engine = new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        new SceneObject("camera").AddComponent<Camera>();
        var loader = new DrawingBundles(build, engine);
        ContentItem[] effects = [.. build.Plan.Items.Where(item => item.Kind == AssetReader.Effect && (names.Count == 0 || names.Contains(NameOf(item))))];
        // Units that fit across a cell: 720 on 240 pixels makes a third of a pixel for a unit, and
        // a smaller number enlarges the effect.
        float width = options.Text("width") is { } units ? (float)TemplateValues.Parse(typeof(float), units) : 720;

        // At least one row, because a surface without height can't be created when no effect
        // matches.
        using var sheet = SKSurface.Create(new SKImageInfo(Cell * Moments.Length, Cell * Math.Max(1, effects.Length)));
        for (int row = 0; row < effects.Length; row++)
            if (loader.Load<ParticleEffectData>(effects[row]) is { } effect)
                DrawRow(engine, sheet.Canvas, effect, row, width);
        File.WriteAllBytes(output, PictureFile.Encode(sheet));
        foreach (var problem in build.Problems)
            Console.Error.WriteLine(problem);
        return build.Problems.Any() ? 1 : 0;
    }

    private static void DrawRow(GameEngine engine, SKCanvas sheet, ParticleEffectData data, int row, float width)
    {
        var shown = new SceneObject(data.Name);
        var effect = shown.AddComponent<ParticleEffect>();
        effect.Data = data;
        var title = new SceneObject("title", shown);
        // Puts the title 0.43 of the width above the centre, about 103 of the 120 pixels to the
        // cell's upper edge.
        title.Transform.AnchoredPosition = new System.Numerics.Vector2(0, width * 0.43f);
        var text = title.AddComponent<Text>();
        text.FontSize = width / 14;
        // The whole screen at the cell's scale, which may be larger or smaller than the cell
        // itself.
        var size = new SKSizeI((int)(Screen.Width * Cell / width), (int)(Screen.Height * Cell / width));
        using var frame = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        for (int column = 0; column < Moments.Length; column++)
        {
            // The tolerance absorbs rounding in the sum of the 0.025 steps; without it a time just
            // short of 0.05 would cost a third step.
            while (effect.Time < Moments[column] - 0.001f)
            {
                engine.RunFrame(0.025);
                engine.EndFrame();
            }
            text.Value = $"{data.Name} {Moments[column]}";
            frame.Canvas.Clear(Back);
            engine.Draw(frame.Canvas, size.Width, size.Height);
            sheet.Save();
            sheet.ClipRect(SKRect.Create(column * Cell, row * Cell, Cell - 1, Cell - 1));
            // Centres the frame on the cell. For a frame larger than the cell the offset is
            // negative, and the clip above keeps the overhang out of the neighbours.
            sheet.DrawSurface(frame, column * Cell + (Cell - size.Width) / 2, row * Cell + (Cell - size.Height) / 2);
            sheet.Restore();
        }
        // Otherwise this effect and its title would still be in the engine and show up in the next
        // row.
        shown.DestroyNow();
    }

    private static string NameOf(ContentItem item) => Path.GetFileNameWithoutExtension(item.Path);
}
