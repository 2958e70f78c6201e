/*
 * Turns the sorted entries of a frame into steps and draws these in the same order, which decides
 * what covers what. Prepare leaves out what can't be seen and works out matrices and pixels for
 * the rest. One Draw then paints all steps to a canvas; the other has Watch judge which stand
 * still, lets FindRun group neighbours, and offers runs worth keeping to the keeper before it
 * paints them. Begin and End bracket all painting, and the canvas, its save counts and the current
 * clip are shared through fields between them.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Draws sorted renderers. To a surface that keeps what stands still it hands over runs of such things as one picture.</summary>
internal sealed class ScenePainter
{
    /// <summary>A run that covers less than this share of the screen is drawn sooner than kept.</summary>
    private const float SmallestShare = 1 / 500f;

    /// <summary>So much of the screen may be copied in vain to keep two things in one picture.</summary>
    private const float LargestGap = 1 / 20f;

    private readonly DrawContext context = new();
    /// <summary>
    /// Used again in each frame and only replaced when too short; only the first count steps are
    /// valid.
    /// </summary>
    private Step[] steps = new Step[256];
    private int count;
    private Matrix3x2 device;
    private SKRect screen;
    /// <summary>
    /// Null whenever no canvas is open between Begin and End.
    /// </summary>
    private SKCanvas? canvas;
    /// <summary>
    /// Save counts to return to: the first undoes all that Begin did, the second only the clip
    /// areas, so that the limit to the screen stays.
    /// </summary>
    private int outerState, clipState;
    private ClipArea? clip;

    /// <summary>A renderer that is seen in this frame, with all that decides how it is drawn.</summary>
    private struct Step
    {
        public Renderer Renderer;
        public Camera Camera;
        public ClipArea? Clip;
        /// <summary>
        /// From the world to pixels; Place goes there from the renderer's local space.
        /// </summary>
        public Matrix3x2 View;
        public Matrix3x2 Place;
        public SKRect Pixels;
        public bool HasBounds;
        public float Alpha;
        /// <summary>
        /// Filled in by Watch, like IsStill; both stay at their defaults when drawing straight to a
        /// canvas.
        /// </summary>
        public ulong Look;
        public bool IsStill;
    }

    public void Draw(ReadOnlySpan<DrawList.Entry> entries, SKCanvas target, int pixelWidth, int pixelHeight)
    {
        Prepare(entries, pixelWidth, pixelHeight);
        DrawAll(target, 0, count);
    }

    public void Draw(ReadOnlySpan<DrawList.Entry> entries, IStillKeeper keeper, int pixelWidth, int pixelHeight)
    {
        Prepare(entries, pixelWidth, pixelHeight);
        for (int i = 0; i < count; i++)
            Watch(ref steps[i]);
        for (int start = 0, end; start < count; start = end)
        {
            end = FindRun(start, out var area);
            if (IsWorthKeeping(start, end, area, out ulong look))
            {
                // Closes what earlier moving things left open, so that the keeper gets its canvas
                // without their clips and matrix. Does nothing if none is open.
                End();
                if (keeper.ShowStill(look, area))
                    continue;
                DrawAll(keeper.Canvas, start, end);
                keeper.EndStill();
                continue;
            }
            // Runs that are drawn directly one after the other share one opened canvas.
            if (canvas is null)
                Begin(keeper.Canvas);
            for (int i = start; i < end; i++)
                Draw(steps[i]);
        }
        End();
    }

    private void Prepare(ReadOnlySpan<DrawList.Entry> entries, int pixelWidth, int pixelHeight)
    {
        var (scale, left, top) = DrawList.Fit(pixelWidth, pixelHeight);
        // Screen points have y upwards, pixels downwards.
        device = new Matrix3x2(scale, 0, 0, -scale, left, top + Screen.Height * scale);
        // The letterboxed part of the target in pixels, which bounds both the culling and the
        // drawing.
        screen = SKRect.Create(left, top, Screen.Width * scale, Screen.Height * scale);
        context.StartFrame();
        if (steps.Length < entries.Length)
            steps = new Step[entries.Length * 2];
        int before = count;
        count = 0;
        CanvasGroup? group = null;
        ClipArea? area = null;
        float alpha = 1;
        var visible = screen;
        foreach (ref readonly var entry in entries)
        {
            if (entry.Camera.Covered)
                continue;
            if (entry.Group != group)
            {
                group = entry.Group;
                alpha = group?.EffectiveAlpha ?? 1;
            }
            if (alpha <= 0 || entry.Renderer.Color.A <= 0)
                continue;
            if (entry.Clip != area)
            {
                area = entry.Clip;
                visible = GetVisible(area, entry.Camera);
            }
            var transform = entry.Renderer.Transform;
            var view = entry.Camera.GetView(transform.WorldDepth) * device;
            var place = transform.World * view;
            var pixels = visible;
            var bounds = entry.Renderer.GetBounds();
            // Map's result is stored on the way, so Pixels becomes the renderer's own rectangle.
            // Without bounds it stays the whole visible area, and the renderer is never left out
            // here.
            if (bounds is { } local && !(pixels = Map(local, place)).IntersectsWithInclusive(visible))
                continue;
            steps[count++] = new Step
            {
                Renderer = entry.Renderer, Camera = entry.Camera, Clip = area, View = view, Place = place,
                Pixels = SKRect.Intersect(pixels, visible), HasBounds = bounds is not null, Alpha = alpha,
            };
        }
        // Nothing that left the screen is held on to.
        if (count < before)
            Array.Clear(steps, count, before - count);
    }

    private void Watch(ref Step step)
    {
        // Without bounds nobody knows which pixels a kept picture would need, so such a step never
        // counts as still.
        if (!step.HasBounds)
            return;
        // The look is taken under the same alpha and pixel scale that Draw sets later.
        Set(step);
        var look = context.LookAt(step.Renderer, ToSkia(step.Place));
        look.Add(step.Place);
        // A clip area that moves, changes its size or is switched off alters the picture even if
        // the renderer itself stays the same, so the whole chain goes into the look.
        for (var area = step.Clip; area is not null; area = area.Outer)
        {
            look.Add(area.IsRunning ? GetPlace(area, step.Camera) : default);
            look.Add(DrawContext.ToSkia(area.Transform.Rect));
        }
        if (step.Renderer.WorldClip is { } limit)
        {
            look.Add(DrawContext.ToSkia(limit));
            look.Add(step.View);
        }
        step.Look = look.Value;
        step.IsStill = step.Renderer.Stillness.Watch(look);
    }

    /// <summary>Where a run of still things ends that lie together: one that moves, or one too far away from them, begins something new.</summary>
    private int FindRun(int start, out SKRectI area)
    {
        var all = steps[start].Pixels;
        int end = start + 1;
        while (steps[start].IsStill && end < count && steps[end].IsStill)
        {
            var next = SKRect.Union(all, steps[end].Pixels);
            // On a screen of 1000 by 2000 pixels the gap may be 100,000. Two squares of 100 lying
            // 500 apart side by side span 60,000 and stay together; shifted by 400 both across and
            // down they span 250,000, more than 120,000, and are parted.
            if (Measure(next) > Measure(all) + Measure(steps[end].Pixels) + Measure(screen) * LargestGap)
                break;
            all = next;
            end++;
        }
        // Rounded outwards to whole pixels, so that no edge is cut off.
        area = SKRectI.Ceiling(all, outwards: true);
        return end;
    }

    private static float Measure(SKRect area) => area.Width * area.Height;

    private bool IsWorthKeeping(int start, int end, SKRectI area, out ulong look)
    {
        look = 0;
        // Looking at the first step is enough: FindRun only goes beyond it while all are still.
        if (!steps[start].IsStill || Measure(area) < Measure(screen) * SmallestShare)
            return false;
        var looks = new Look();
        for (int i = start; i < end; i++)
            looks.Add(steps[i].Look);
        look = looks.Value;
        return true;
    }

    private void DrawAll(SKCanvas target, int start, int end)
    {
        Begin(target);
        for (int i = start; i < end; i++)
            Draw(steps[i]);
        End();
    }

    private void Begin(SKCanvas target)
    {
        context.Canvas = canvas = target;
        outerState = canvas.Save();
        canvas.ClipRect(screen);
        clipState = canvas.Save();
        // A fresh canvas has no clip area applied, whatever the last one ended with.
        clip = null;
    }

    private void End()
    {
        canvas?.RestoreToCount(outerState);
        canvas = null;
    }

    private void Set(in Step step)
    {
        context.Alpha = step.Alpha;
        // The root of the area's growth gives one scale for both axes: 3 across and 12 up make 6.
        // The sign is dropped because turning y downwards makes the determinant negative.
        context.PixelScale = MathF.Sqrt(Math.Abs(step.Place.GetDeterminant()));
    }

    private void Draw(in Step step)
    {
        if (step.Clip != clip)
        {
            // Clips can only narrow, so another area needs a return to the state with just the
            // screen's limit.
            canvas!.RestoreToCount(clipState);
            clipState = canvas.Save();
            clip = step.Clip;
            Clip(clip, step.Camera);
        }
        Set(step);
        // Counted before the world clip is saved, so the restore at the end takes that clip away
        // too.
        int state = canvas!.SaveCount;
        if (step.Renderer.WorldClip is { } area)
        {
            canvas.Save();
            SetMatrix(step.View);
            canvas.ClipRect(DrawContext.ToSkia(area));
        }
        SetMatrix(step.Place);
        // The pair is passed along so that the lambda can be static and no closure is allocated
        // for each step.
        Guard.Run((step.Renderer, context), static e => e.Renderer.Draw(e.context));
        // A renderer that failed halfway may have left a layer open, which would swallow the rest of the frame.
        if (canvas.SaveCount != state)
            canvas.RestoreToCount(state);
    }

    private void Clip(ClipArea? area, Camera camera)
    {
        // Each outer area narrows the clip further; one that isn't running is passed over, but
        // those around it still count.
        for (; area is not null; area = area.Outer)
        {
            if (!area.IsRunning)
                continue;
            SetMatrix(GetPlace(area, camera));
            canvas!.ClipRect(DrawContext.ToSkia(area.Transform.Rect));
        }
    }

    /// <summary>
    /// The upright box around what Clip lets through. For turned areas it is larger than the real
    /// shape, so it serves only to leave things out.
    /// </summary>
    private SKRect GetVisible(ClipArea? area, Camera camera)
    {
        var visible = screen;
        for (; area is not null; area = area.Outer)
            if (area.IsRunning)
                visible = SKRect.Intersect(visible, Map(area.Transform.Rect, GetPlace(area, camera)));
        return visible;
    }

    private Matrix3x2 GetPlace(ClipArea area, Camera camera) => area.Transform.World * camera.GetView(area.Transform.WorldDepth) * device;

    /// <summary>The pixels that a rectangle of a local space touches.</summary>
    private static SKRect Map(Rect area, in Matrix3x2 place)
    {
        var center = Vector2.Transform(area.Center, place);
        var half = area.Size / 2;
        // Absolute values add up the reach of both axes however the rectangle is turned: 100 by 40
        // turned by 90 degrees gives 20 and 50, a box of 40 by 100.
        float x = Math.Abs(half.X * place.M11) + Math.Abs(half.Y * place.M21);
        float y = Math.Abs(half.X * place.M12) + Math.Abs(half.Y * place.M22);
        return new SKRect(center.X - x, center.Y - y, center.X + x, center.Y + y);
    }

    // Local space has y upwards, what renderers draw into has it downwards, so the second row changes its sign.
    private static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, -m.M21, m.M31, m.M12, -m.M22, m.M32, 0, 0, 1);

    /// <summary>
    /// Replaces the canvas's matrix instead of adding to it; clips set under an earlier matrix stay
    /// where they were.
    /// </summary>
    private void SetMatrix(in Matrix3x2 place) => canvas!.SetMatrix(ToSkia(place));
}
