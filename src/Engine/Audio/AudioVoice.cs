namespace Engine;

/// <summary>
/// One clip being played. The game's thread sets the wishes, the mixer follows them within a few thousandths of a second, so
/// that neither a pause nor a stop clicks.
/// </summary>
internal sealed class AudioVoice(AudioClip clip)
{
    private const float QuickStep = 1f / 256;

    /// <summary>Music that ends or gives way to other music fades over half a second.</summary>
    private const float SlowStep = 2f / AudioClip.SampleRate;

    private readonly IBlockReader reader = clip.Open();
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

    /// <summary>Whether this clip began so shortly ago that a second one now would only make it louder.</summary>
    public bool HasJustBegun(AudioClip other) => clip == other && position < AudioClip.SampleRate / 30 && !hasEnded;

    public void Mix(Span<float> samples)
    {
        bool isSilenced = isPaused || isStopped;
        float wanted = isSilenced ? 0 : Volume;
        if (gain < 0)
            gain = wanted;
        float step = isStopped && IsLooping && !isPaused ? SlowStep : QuickStep;
        for (int i = 0; i + 1 < samples.Length; i += 2)
        {
            if (gain != wanted)
                gain = wanted > gain ? Math.Min(wanted, gain + step) : Math.Max(wanted, gain - step);
            if (gain == 0 && isSilenced)
                break;
            if (position >= clip.Frames && !Restart())
                return;
            int block = position / SampleBlock.Frames;
            if (block != unpacked)
                Unpack(block);
            int at = position++ % SampleBlock.Frames;
            samples[i] += left[at] * gain;
            samples[i + 1] += right[at] * gain;
        }
        if (isStopped && gain == 0)
            hasEnded = true;
    }

    public void Skip(int frames)
    {
        if (isStopped)
            hasEnded = true;
        if (isPaused || hasEnded)
            return;
        position += frames;
        if (position < clip.Frames)
            return;
        if (IsLooping)
            position %= clip.Frames;
        else
            hasEnded = true;
    }

    private bool Restart()
    {
        position = 0;
        hasEnded = !IsLooping;
        return IsLooping;
    }

    private void Unpack(int block)
    {
        reader.Read(block, left, right);
        unpacked = block;
    }
}
