/*
 * Computes and draws an emitter's particles for a given time. Draw finds the runs that may still
 * have living particles, seeds a random source for each particle from its index, and lets Place
 * fill one slot of the shared arrays, which go to the canvas in a single atlas call. Trails also
 * need Follow, called with advancing time before Draw, to note where the object stood at each
 * birth; Restart begins that record anew.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The particles of one emitter. Where a particle is follows from the time alone, so an effect can be looked at in any moment and
/// keeps nothing between frames but where its trail began.
/// </summary>
internal sealed class Emitter
{
    private readonly EmitterData data;
    /// <summary>
    /// Infinite for an effect that plays once, which the other methods use as the test for looping.
    /// </summary>
    private readonly float cycle;
    /// <summary>
    /// World positions at birth, null without a trail. Looping effects reuse the slots in a ring.
    /// </summary>
    private readonly Vector2[]? origins;
    private readonly SKRect[] sources;
    private readonly SKRotationScaleMatrix[] places;
    private readonly SKColor[] colors;
    /// <summary>
    /// The index of the next particle whose origin is to be noted.
    /// </summary>
    private int born;

    public Emitter(EmitterData data, float duration, bool loop)
    {
        this.data = data;
        cycle = loop ? duration : float.PositiveInfinity;
        // Enough runs for those that overlap, plus the one just starting. With an End of 2 and a
        // duration of 1 that is 3, so 10 particles a run need 30 slots.
        int cycles = loop ? (int)MathF.Ceiling((data.Life.Y + data.Over + data.At) / duration) + 1 : 1;
        int capacity = data.Count * cycles;
        sources = new SKRect[capacity];
        places = new SKRotationScaleMatrix[capacity];
        colors = new SKColor[capacity];
        if (data.Trail)
            origins = new Vector2[capacity];
    }

    /// <summary>When the last particle of a run is gone.</summary>
    public float End => data.At + data.Over + data.Life.Y;

    public void Restart() => born = 0;

    /// <summary>Notes where the object is for the particles that appear up to now; only trails need it.</summary>
    public void Follow(double time, Vector2 world)
    {
        if (origins is null)
            return;
        // Births since the last call share the present position. Without a loop it stops at Count;
        // with one, the modulo overwrites the oldest origins.
        while (GetBirth(born) <= time && (born < data.Count || cycle < float.PositiveInfinity))
            origins[born++ % origins.Length] = world;
    }

    public void Draw(DrawContext context, Sprite sprite, double time, uint seed, float turn, Color color, Transform transform)
    {
        int shown = 0, first = 0, last = data.Count;
        if (cycle < float.PositiveInfinity)
        {
            // Skips runs that are surely over. With 10 particles, a cycle of 1, an End of 2 and a
            // time of 5.5, indices 30 to 59 remain.
            first = Math.Max(0, (int)((time - End) / cycle)) * data.Count;
            last = ((int)(time / cycle) + 1) * data.Count;
        }
        var toLocal = Matrix3x2.Identity;
        // Drawing happens in the object's space, so noted origins are brought back through its
        // present transform. A scale of 0 has no inverse, and nothing is drawn.
        if (origins is not null && !Matrix3x2.Invert(transform.World, out toLocal))
            return;
        for (int i = first; i < last && shown < places.Length; i++)
        {
            float age = (float)(time - GetBirth(i));
            if (age < 0)
                continue;
            // The same seed and index must give the same numbers in every frame, so the order of
            // draws from here through Place matters: another order changes every particle.
            var random = new ParticleRandom(seed, i);
            float life = random.Between(data.Life);
            if (age >= life)
                continue;
            var offset = origins is null ? Vector2.Zero : Vector2.Transform(origins[i % origins.Length], toLocal);
            Place(shown, sprite, ref random, age, age / life, turn, offset);
            shown++;
        }
        if (shown == 0)
            return;
        // The whole arrays are drawn, whatever the count. Zeroed places have no size and hide what
        // earlier frames left in the unused slots.
        places.AsSpan(shown).Clear();
        if (sprite.Texture.Ready is { } image)
            context.DrawAtlas(image, sources, places, colors, color, data.Additive);
    }

    // A loop may run for days, which floats would not count finely enough.
    private double GetBirth(int particle)
    {
        int run = particle / data.Count;
        // Run 0 is set apart because 0 times an infinite cycle is NaN. Later runs of an effect
        // without a loop start at infinity and are never born.
        double start = run == 0 ? 0 : run * (double)cycle;
        return start + data.At + data.Over * (particle % data.Count) / data.Count;
    }

    private void Place(int slot, Sprite sprite, ref ParticleRandom random, float age, float share, float turn, Vector2 offset)
    {
        var start = PickStart(ref random);
        float direction = data.Outward && start != Vector2.Zero
            ? MathF.Atan2(start.Y, start.X)
            : (data.Angle + (random.NextSpread() - 0.5f) * data.Spread) * MathF.PI / 180;
        var (sin, cos) = MathF.SinCos(direction);
        var velocity = new Vector2(cos, sin) * random.Between(data.Speed);
        // Speed decays as exp(-Drag * age); this is its integral, and the next line integrates
        // once more for gravity. A drag of 2 at age 1 gives about 0.43 and 0.28, against 1 and 0.5
        // without drag.
        float slowed = data.Drag > 0 ? (1 - MathF.Exp(-data.Drag * age)) / data.Drag : age;
        float fallen = data.Drag > 0 ? (age - slowed) / data.Drag : age * age / 2;
        var place = offset + data.Place + start + velocity * slowed + new Vector2(0, data.Gravity * fallen);

        float angle = (turn + random.Between(data.Turn) + random.Between(data.Spin) * age) * MathF.PI / 180;
        if (data.Follow)
        {
            float slowing = data.Drag > 0 ? MathF.Exp(-data.Drag * age) : 1;
            // The derivative of the place above, so both formulas must change together.
            var heading = velocity * slowing + new Vector2(0, data.Gravity * slowed);
            angle += MathF.Atan2(heading.Y, heading.X);
        }
        float size = random.Between(data.Size) * Curve.At(data.SizeOverLife, share);
        // Fits the longer side: size 30 for a 60 by 40 sprite gives 0.5, so 30 by 20.
        float scale = size / Math.Max(sprite.Source.Width, sprite.Source.Height);
        sources[slot] = sprite.Source;
        // Canvases count y and angles downwards.
        places[slot] = SKRotationScaleMatrix.Create(scale, -angle, place.X, -place.Y, sprite.Source.Width / 2, sprite.Source.Height / 2);
        var tint = data.Tints[(int)(random.Next() * data.Tints.Length)];
        var color = Curve.At(data.Colors, share) * tint;
        colors[slot] = color.WithAlpha(color.A * Curve.At(data.AlphaOverLife, share)).ToSkia();
    }

    private Vector2 PickStart(ref ParticleRandom random)
    {
        if (data.Extent == Vector2.Zero)
            return Vector2.Zero;
        if (data.Shape == EmitterShape.Box)
            return new Vector2(random.Next() * 2 - 1, random.Next() * 2 - 1) * data.Extent;
        var (sin, cos) = MathF.SinCos(random.NextSpread() * 2 * MathF.PI);
        // The root spreads particles evenly over the area: half the reach encloses a quarter of it
        // and should get a quarter of them.
        float reach = data.Shape == EmitterShape.Ring ? 1 : MathF.Sqrt(random.Next());
        return new Vector2(cos, sin) * data.Extent * reach;
    }
}
