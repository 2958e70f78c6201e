namespace Engine;

/// <summary>A packed sound. Never changes, so any number of readers and threads may share one.</summary>
internal interface ISoundStore
{
    int Frames { get; }

    IBlockReader Open();
}

/// <summary>Unpacks a sound for one listener.</summary>
internal interface IBlockReader
{
    /// <summary>
    /// Unpacks <see cref="SampleBlock.Frames"/> samples; what lies past the sound's end means nothing. Cheapest when the blocks follow each
    /// other. A mono sound has the same on both sides.
    /// </summary>
    void Read(int block, Span<float> left, Span<float> right);
}
