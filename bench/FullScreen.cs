/*
 * Builds a scene of fixed size once, in the constructor; afterwards Move changes it. The objects
 * hang below a canvas under a camera, each made by Add, and Engine runs and draws them, so a
 * caller moves before it runs the frame. BareLoop reads the same counts and place functions but
 * repeats the numbers for lists and texts, so a change to those belongs in both.
 */
using System.Numerics;
using SkiaSharp;

namespace Bench;

/// <summary>As much as the fullest screen of the game shows: moving sprites, living figures, texts and lists.</summary>
internal sealed class FullScreen : IDisposable
{
    public const int SpriteCount = 300;
    public const int TextCount = 80;
    public const int ListCount = 3;
    public const int RowsInList = 10;
    public const int FigureCount = 12;

    private readonly List<SceneObject> sprites = [];
    private readonly List<Text> texts = [];

    public FullScreen(Texture texture, SkeletonData[] figures)
    {
        Engine = new GameEngine(new EngineClock(start: DateTimeOffset.UnixEpoch));
        var root = new SceneObject("UICamera");
        root.Transform.SizeDelta = Screen.Size;
        root.AddComponent<Camera>();
        var view = new SceneObject("view", root);
        view.AddComponent<Canvas>();
        var sprite = new Sprite("devil", texture, new SKRect(0, 0, 128, 128), 128, 128);
        var panel = new Sprite("panel", texture, new SKRect(128, 0, 256, 128), 128, 128, new Border(32, 32, 32, 32));
        // The same places that GetPlace gives for frame 0.
        for (int i = 0; i < SpriteCount; i++)
            sprites.Add(Add<Image>(view, 96, 96, i * 37 % 1000 - 500, i * 61 % 1800 - 900, image => image.Sprite = sprite).Owner);
        for (int i = 0; i < ListCount; i++)
            AddList(view, i, sprite, panel);
        for (int i = 0; i < FigureCount; i++)
        {
            var place = GetFigurePlace(i);
            Add<SkeletonGraphic>(view, 0, 0, place.X, place.Y, figure => figure.Data = figures[i % figures.Length]);
        }
        for (int i = 0; i < TextCount; i++)
        {
            texts.Add(Add<Text>(view, 300, 50, i % 4 * 260 - 390, i / 4 * 92 - 880, text =>
            {
                text.FontSize = 30;
                text.Value = i % 3 == 0 ? $"恶魔 Lv.{i}" : $"Devil {i * 12.5}b";
            }));
        }
    }

    public GameEngine Engine { get; }

    public IReadOnlyList<Text> Texts => texts;

    /// <summary>Turns and moves every sprite, and writes that many texts anew.</summary>
    public void Move(int frame, int changingTexts)
    {
        for (int i = 0; i < sprites.Count; i++)
        {
            sprites[i].Transform.Rotation = frame + i * 7;
            sprites[i].Transform.AnchoredPosition = GetPlace(i, frame);
        }
        // The number grows by 17 a frame, so a text differs from its last value and must be laid
        // out again: text 3 in frame 2 becomes "37.3b". Asking for more than TextCount runs past
        // the list and throws.
        for (int i = 0; i < changingTexts; i++)
            texts[i].Value = $"{frame * 17 + i}.{i}b";
    }

    /// <summary>
    /// The drift to the side grows from 0 to 59 and then jumps back: sprite 30 in frame 61 is at
    /// (-389, -870).
    /// </summary>
    public static Vector2 GetPlace(int sprite, int frame) => new(sprite * 37 % 1000 - 500 + frame % 60, sprite * 61 % 1800 - 900);

    /// <summary>
    /// Four stand in a row, 250 apart: figure 5 is at (-125, -600).
    /// </summary>
    public static Vector2 GetFigurePlace(int figure) => new(figure % 4 * 250 - 375, figure / 4 * 250 - 850);

    public void Dispose() => Engine.Dispose();

    private static void AddList(SceneObject view, int number, Sprite sprite, Sprite panel)
    {
        var list = Add<Image>(view, 340, 500, number * 350 - 350, 100, image => image.Sprite = panel).Owner;
        list.AddComponent<ClipArea>();
        for (int i = 0; i < RowsInList; i++)
        {
            // Rows count from the list's middle, from -500 to 400, so only rows 3 to 7 fit into
            // its height of 500 and the clip area has something to cut.
            var row = Add<Image>(list, 320, 90, 0, i * 100 - 500, image => image.Sprite = panel).Owner;
            Add<Image>(row, 70, 70, -110, 0, image => image.Sprite = sprite);
            Add<Text>(row, 200, 60, 40, 0, text => text.Value = $"Row {i}");
        }
    }

    /// <summary>
    /// Runs set before it returns, so a lambda that captures a loop's i still sees the value of
    /// that turn.
    /// </summary>
    private static T Add<T>(SceneObject parent, float width, float height, float x, float y, Action<T> set) where T : Component, new()
    {
        var added = new SceneObject(typeof(T).Name, parent);
        added.Transform.SizeDelta = new Vector2(width, height);
        added.Transform.AnchoredPosition = new Vector2(x, y);
        var component = added.AddComponent<T>();
        set(component);
        return component;
    }
}
