using System.Numerics;

namespace Engine;

/// <summary>The same random numbers for the same particle in every frame, without storing them.</summary>
internal struct ParticleRandom(uint seed, int particle)
{
    private readonly float start = (Mix(seed) >> 8) / (float)(1 << 24);
    private uint state = Mix(seed ^ (uint)particle * 0x9E3779B9);

    /// <summary>From 0 up to but not including 1, evenly spread over neighbouring particles: chance alone would leave gaps and heaps.</summary>
    public float NextSpread()
    {
        const float GoldenShare = 0.618034f;
        float place = particle * GoldenShare % 1 + (Next() - 0.5f) * 0.1f + start;
        return place - MathF.Floor(place);
    }

    /// <summary>From 0 up to but not including 1.</summary>
    public float Next()
    {
        state = Mix(state + 0x6D2B79F5);
        return (state >> 8) / (float)(1 << 24);
    }

    public float Between(Vector2 range) => range.X + (range.Y - range.X) * Next();

    private static uint Mix(uint value)
    {
        value = (value ^ value >> 16) * 0x7FEB352D;
        value = (value ^ value >> 15) * 0x846CA68B;
        return value ^ value >> 16;
    }
}
