namespace Engine;

/// <summary>
/// One clip being played. The game's thread sets the wishes, the mixer follows them within a few thousandths of a second, so
/// that neither a pause nor a stop clicks.
/// </summary>
internal sealed class AudioVoice(AudioClip clip)
{
    private const float GainStep = 1f / 256;

    private readonly float[] left = new float[SampleBlock.Frames];
    private readonly float[] right = new float[SampleBlock.Frames];
    private int unpacked = -1;
    private int position;
    private float gain = -1;
    private volatile bool isStopped, isPaused, hasEnded;

    public bool IsLooping { get; set; }

    public float Volume { get; set; }

    public bool IsPaused { get => isPaused; set => isPaused = value; }

    /// <summary>The clip has been heard to its end, or was stopped and has faded.</summary>
    public bool HasEnded => hasEnded;

    public void Stop() => isStopped = true;

    public void Mix(Span<float> samples)
    {
        float wanted = isPaused || isStopped ? 0 : Volume;
        if (gain < 0) gain = wanted;
        for (int i = 0; i + 1 < samples.Length; i += 2)
        {
            if (gain != wanted) gain = wanted > gain ? Math.Min(wanted, gain + GainStep) : Math.Max(wanted, gain - GainStep);
            if (gain == 0 && wanted == 0) break;
            if (position >= clip.Frames && !Restart()) return;
            int block = position / SampleBlock.Frames;
            if (block != unpacked) Unpack(block);
            int at = position++ % SampleBlock.Frames;
            samples[i] += left[at] * gain;
            samples[i + 1] += right[at] * gain;
        }
        if (isStopped && gain == 0) hasEnded = true;
    }

    public void Skip(int frames)
    {
        if (isStopped) hasEnded = true;
        if (isPaused || hasEnded) return;
        position += frames;
        if (position < clip.Frames) return;
        if (IsLooping) position %= clip.Frames;
        else hasEnded = true;
    }

    private bool Restart()
    {
        position = 0;
        hasEnded = !IsLooping;
        return IsLooping;
    }

    private void Unpack(int block)
    {
        clip.Unpack(block, 0, left);
        if (clip.Channels == 2) clip.Unpack(block, 1, right);
        else left.CopyTo(right, 0);
        unpacked = block;
    }
}
