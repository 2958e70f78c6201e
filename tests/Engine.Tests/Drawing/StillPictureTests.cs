/*
 * Compares a picture put together from kept parts with one drawn from scratch, while a small scene
 * changes step by step. After each change the test runs 60 frames and draws each through Keeper.
 * ShowStill copies a known part to the screen; for an unknown one it turns Canvas to the layer,
 * and EndStill then stores the result, shows it and turns Canvas back.
 */
using System.Numerics;
using SkiaSharp;

namespace EngineTests.Drawing;

/// <summary>What stands still is drawn once and kept: the screen must look at any time as if everything were drawn anew.</summary>
public sealed class StillPictureTests
{
    [Fact]
    public void Whatever_changes_is_seen_in_the_same_frame_and_the_rest_is_not_drawn_again()
    {
        using var driver = new EngineDriver();
        using var keeper = new Keeper();
        var back = Add<Image>(driver.Root, new Vector2(1080, 1920), Vector2.Zero);
        back.Color = Color.Parse("#203040");
        var group = new SceneObject("group", driver.Root).AddComponent<CanvasGroup>();
        group.Transform.SizeDelta = new Vector2(600, 600);
        group.Owner.AddComponent<ClipArea>();
        // The panel is 700 high in a clip of 600, so 50 are cut off above and below from the
        // start.
        var panel = Add<Image>(group.Owner, new Vector2(500, 700), Vector2.Zero);
        panel.Color = Color.Parse("#FF8000");
        var text = Add<Text>(group.Owner, new Vector2(500, 200), Vector2.Zero);
        (text.FontSize, text.Value) = (120, "Devil");

        // The changes add up: each works on the scene that the earlier ones left. Doing nothing
        // comes first, to check the scene as built. Moving the panel by 60 puts its right edge at
        // 310, past the clip's 300.
        Action[] changes =
        [
            static () => { },
            () => text.Value = "Angel",
            () => panel.Color = Color.Parse("#0080FF"),
            () => panel.Transform.AnchoredPosition = new Vector2(60, 0),
            () => group.Alpha = 0.5f,
            () => group.Transform.SizeDelta = new Vector2(400, 600),
            () => text.Owner.SetActive(false),
            () => back.WorldClip = new Rect(-400, -400, 800, 800),
        ];
        foreach (var change in changes)
        {
            change();
            for (int i = 0; i < 60; i++)
            {
                driver.Frames();
                // Frame 0 catches a change that shows too late, frame 59 a kept picture that went
                // stale. Differences up to 2 of 255 pass, as blending by way of a layer can round
                // differently.
                if (i is 0 or 59)
                    Assert.True(keeper.Draw(driver.Engine) <= 2, "it differs from what is drawn anew");
                else
                    keeper.Draw(driver.Engine);
            }
            // The counters hold just the last draw: by then nothing is new, and at least one kept
            // part was shown.
            Assert.Equal((0, true), (keeper.NewInFrame, keeper.ShownInFrame > 0));
        }
    }

    private static T Add<T>(SceneObject parent, Vector2 size, Vector2 place) where T : Component, new()
    {
        var owner = new SceneObject(typeof(T).Name, parent);
        owner.Transform.SizeDelta = size;
        owner.Transform.AnchoredPosition = place;
        return owner.AddComponent<T>();
    }

    private sealed class Keeper : IStillKeeper, IDisposable
    {
        private const int Width = 270;
        private const int Height = 480;

        private readonly SKSurface screen = SKSurface.Create(new SKImageInfo(Width, Height));
        private readonly SKSurface layer = SKSurface.Create(new SKImageInfo(Width, Height));
        private readonly SKSurface anew = SKSurface.Create(new SKImageInfo(Width, Height));
        private readonly Dictionary<ulong, SKImage> known = [];
        /// <summary>
        /// The key of the part being drawn into the layer, from a miss in ShowStill until EndStill.
        /// There is room for one, so a second miss in between would overwrite it.
        /// </summary>
        private ulong taken;

        public SKCanvas Canvas { get; private set; } = null!;

        public int NewInFrame { get; private set; }

        public int ShownInFrame { get; private set; }

        /// <summary>Draws with and without kept pictures and returns the largest difference of a colour.</summary>
        public int Draw(GameEngine engine)
        {
            NewInFrame = ShownInFrame = 0;
            Canvas = screen.Canvas;
            Canvas.Clear(SKColors.Black);
            engine.Draw(this, Width, Height);
            anew.Canvas.Clear(SKColors.Black);
            engine.Draw(anew.Canvas, Width, Height);
            using var kept = screen.PeekPixels();
            using var drawn = anew.PeekPixels();
            int worst = 0;
            var a = kept.GetPixelSpan<byte>();
            var b = drawn.GetPixelSpan<byte>();
            for (int i = 0; i < a.Length; i++)
                worst = Math.Max(worst, Math.Abs(a[i] - b[i]));
            return worst;
        }

        public bool ShowStill(ulong look, SKRectI area)
        {
            if (known.TryGetValue(look, out var image))
            {
                Show(image, area);
                return true;
            }
            NewInFrame++;
            taken = look;
            // Cleared to transparent, not black, so that what lies behind the part stays visible
            // when it is laid over the screen.
            layer.Canvas.Clear();
            Canvas = layer.Canvas;
            return false;
        }

        public void EndStill()
        {
            Canvas = screen.Canvas;
            // The snapshot keeps its pixels when the layer is cleared for the next part.
            Show(known[taken] = layer.Snapshot(), SKRectI.Create(Width, Height));
        }

        public void Dispose()
        {
            screen.Dispose();
            layer.Dispose();
            anew.Dispose();
        }

        private void Show(SKImage image, SKRectI area)
        {
            ShownInFrame++;
            // Save and Restore keep the clip from cutting what is drawn on the screen afterwards.
            screen.Canvas.Save();
            screen.Canvas.ClipRect(area);
            screen.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
            screen.Canvas.Restore();
        }
    }
}
