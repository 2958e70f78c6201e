using System.Numerics;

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
    private float part = 1;
    private float rise = QuickStep;
    private float gain = -1;
    private Vector2 last, next;
    private volatile bool isStopped, isPaused, hasEnded;

    public bool IsLooping { get; set; }

    public float Volume { get; set; }

    /// <summary>1 plays the clip as it is, 2 an octave higher and in half the time.</summary>
    public float Speed { get; init; } = 1;

    /// <summary>Seconds from the clip's beginning. What begins in the middle fades in.</summary>
    public float Time
    {
        get => position / (float)AudioClip.SampleRate;
        init
        {
            position = Math.Clamp((int)(value * AudioClip.SampleRate), 0, clip.Frames - 1);
            rise = position > 0 ? SlowStep : QuickStep;
        }
    }

    public bool IsPaused { get => isPaused; set => isPaused = value; }

    /// <summary>The clip has been heard to its end, or was stopped and has faded.</summary>
    public bool HasEnded => hasEnded;

    public void Stop() => isStopped = true;

    /// <summary>Whether this clip is heard, and began so shortly ago that a second one now would only make it louder.</summary>
    public bool HasJustBegun(AudioClip other) => clip == other && Volume > 0 && position < AudioClip.SampleRate / 15 && !hasEnded;

    /// <summary>Unpacks what is heard first, which takes longest, so that the sound device needn't wait for it.</summary>
    public void Prepare() => Unpack(position / SampleBlock.Frames);

    public void Mix(Span<float> samples)
    {
        bool isSilenced = isPaused || isStopped;
        float wanted = isSilenced ? 0 : Volume;
        if (gain < 0)
            gain = IsLooping ? 0 : wanted; // A loop begins with what rings on from its end, and that would click.
        float fall = isStopped && IsLooping && !isPaused ? SlowStep : QuickStep;
        for (int i = 0; i + 1 < samples.Length; i += 2)
        {
            if (gain != wanted)
                gain = wanted > gain ? Math.Min(wanted, gain + rise) : Math.Max(wanted, gain - fall);
            if (gain == 0 && isSilenced)
                break;
            for (part += Speed; part > 1; part--)
                if (!MoveOn())
                    return;
            var heard = Vector2.Lerp(last, next, part) * gain;
            samples[i] += heard.X;
            samples[i + 1] += heard.Y;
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
        position += (int)(frames * Speed);
        if (position < clip.Frames)
            return;
        if (IsLooping)
            position %= clip.Frames;
        else
            hasEnded = true;
    }

    /// <summary>False at the end of a clip that plays once.</summary>
    private bool MoveOn()
    {
        if (position >= clip.Frames && !Restart())
            return false;
        int block = position / SampleBlock.Frames;
        if (block != unpacked)
            Unpack(block);
        int at = position++ % SampleBlock.Frames;
        last = next;
        next = new Vector2(left[at], right[at]);
        return true;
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
