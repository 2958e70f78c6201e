/*
 * Draws staged fights into one picture, either a single map with chosen effects or a sheet of the
 * maps without fighters. Run decides by whether --map is given; without it DrawMaps ignores the
 * effects, --way and --time. For a single map the order matters: the camera is placed, Fill adds
 * the fighters around the same spot, and the effects then pick their targets by position among the
 * characters.
 */
using System.Globalization;
using ContentBuilder.Art;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Drawing;

/// <summary>"battle-sheet": shows the battles' maps with fighters on them.</summary>
internal static class BattleSheetCommand
{
    public const string Usage = """
        battle-sheet OUT.png [EFFECT ...] [--map N] [--way 0..1] [--time SECONDS]
            a fight on one map, with skill effects on the foremost enemies; without a map all of them, at both ends of the way and between
        """;

    /// <summary>
    /// Maps are numbered from 1, so the sheet shows 1 to 12.
    /// </summary>
    private const int Maps = 12;

    /// <summary>What is seen of the battle above the board, in units of the screen.</summary>
    private const int Height = 720;

    /// <summary>
    /// The length of this list is also where the enemies begin among the characters, because Fill
    /// adds the devils first.
    /// </summary>
    private static readonly int[] Devils = [101001, 102001, 103001, 104002, 102006, 104007];
    private static readonly int[] Enemies = [200006, 200005, 200007, 200005, 200006];

    public static int Run(CommandLine options)
    {
        if (options.Words is not [var output, .. var effects])
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        using var stage = new FightStage(options);
        if (options.Text("map") is null)
        {
            DrawMaps(stage, output);
            return 0;
        }
        stage.ShowMap((int)Number("map", 1));
        float way = Number("way", 0);
        stage.MoveCamera(way);
        // The option is a share of the way; the fighters need it in the stage's units, so that
        // they stand where the camera looks.
        Fill(stage, way * FightStage.Way);
        stage.Run(0.2f);
        // Index 6 + i skips the six devils: the first effect goes to the first enemy, the second
        // to the next.
        for (int i = 0; i < effects.Count; i++)
            stage.AddEffect("Template/Effect/Skill/" + effects[i], stage["CharactersRoot"].Children[Devils.Length + i], raised: true);
        // The effects exist from here on, so --time sets how far they have run in the picture, 0.1
        // seconds by default.
        stage.Run(Number("time", 0.1f));
        // The surface has 720 rows while the engine draws at the screen's full height, so anything
        // below row 720 is cut off.
        using var picture = SKSurface.Create(new SKImageInfo(Screen.Width, Height));
        stage.Engine.Draw(picture.Canvas, Screen.Width, Screen.Height);
        File.WriteAllBytes(output, PictureFile.Encode(picture));
        return 0;

        float Number(string name, float usual) => options.Text(name) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : usual;
    }

    /// <summary>Puts six devils and a wave with its boss into sight, as a full fight has them.</summary>
    public static void Fill(FightStage stage, float middle)
    {
        float[] depths = [0.05f, 0.25f, 0.45f, 0.1f, 0.3f, 0.5f];
        for (int i = 0; i < Devils.Length; i++)
            stage.AddBar(stage.AddFighter(Devils[i], middle - 4.1f - i * 0.82f, depths[i], isEnemy: false), "Complex");
        // Enemies take their depths two places further on, wrapping around: the first gets 0.45,
        // the fifth gets (4 + 2) % 6 = 0 and so 0.05.
        for (int i = 0; i < Enemies.Length; i++)
            stage.AddBar(stage.AddFighter(Enemies[i], middle - 2.8f + i * 0.8f, depths[(i + 2) % 6], isEnemy: true), "Hp");
        stage.AddBar(stage.AddFighter(201003, middle - 0.2f, 0.27f, isEnemy: true), "Hp");
    }

    private static void DrawMaps(FightStage stage, string output)
    {
        const int Columns = 3, Width = Screen.Width / Columns, Row = Height / Columns;
        using var sheet = SKSurface.Create(new SKImageInfo(Screen.Width, Row * Maps));
        using var cell = SKSurface.Create(new SKImageInfo(Width, Screen.Height / Columns));
        for (int i = 0; i < Maps * Columns; i++)
        {
            // Three cells in a row share a map and differ in the camera: i = 35 gives map 12 and
            // the way 2 / 2 = 1. The divisor is a float, since whole numbers would turn the middle
            // 0.5 into 0.
            stage.ShowMap(i / Columns + 1);
            stage.MoveCamera(i % Columns / (Columns - 1f));
            stage.Engine.Draw(cell.Canvas, Width, Screen.Height / Columns);
            sheet.Canvas.Save();
            // The clip drops the part of the cell below the row's 240 pixels, and the missing last
            // pixel leaves a line between neighbours.
            sheet.Canvas.ClipRect(SKRect.Create(i % Columns * Width, i / Columns * Row, Width - 1, Row - 1));
            sheet.Canvas.DrawSurface(cell, i % Columns * Width, i / Columns * Row);
            sheet.Canvas.Restore();
        }
        File.WriteAllBytes(output, PictureFile.Encode(sheet));
    }
}
