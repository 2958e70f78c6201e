namespace ContentBuilder.Sound;

/// <summary>White noise that is the same in every build.</summary>
public struct Grain(uint seed)
{
    private uint state = seed * 2654435761 | 1;

    /// <summary>A value from -1 to 1.</summary>
    public double Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return state / 2147483648.0 - 1;
    }
}
