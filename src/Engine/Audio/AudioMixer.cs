namespace Engine;

/// <summary>
/// Mixes everything that sounds. The sound device asks for samples from a thread of its own with <see cref="Fill"/>, which
/// allocates nothing but what it takes to unpack music. Without a device the frames move the time on, so that a sound ends when it
/// would have ended.
/// </summary>
public sealed class AudioMixer
{
    private readonly List<AudioVoice> voices = [];

    /// <summary>Set by a host whose sound device calls <see cref="Fill"/>.</summary>
    public bool HasDevice { get; set; }

    /// <summary>Writes the next samples, left and right in turn, at <see cref="AudioClip.SampleRate"/>.</summary>
    public void Fill(Span<float> samples)
    {
        samples.Clear();
        lock (voices)
        {
            foreach (var voice in voices)
                voice.Mix(samples);
            RemoveEnded();
        }
        foreach (ref float sample in samples)
            sample = Soften(sample);
    }

    internal void RunFrame(float elapsed)
    {
        if (HasDevice || voices.Count == 0)
            return;
        lock (voices)
        {
            foreach (var voice in voices)
                voice.Skip((int)(elapsed * AudioClip.SampleRate));
            RemoveEnded();
        }
    }

    internal void Play(AudioVoice added, AudioClip clip)
    {
        added.Prepare();
        lock (voices)
        {
            // Six devils who strike at once would otherwise make one blow six times as loud.
            if (!added.IsLooping && voices.Exists(voice => voice.HasJustBegun(clip)))
                added.Volume = 0;
            voices.Add(added);
        }
    }

    private void RemoveEnded()
    {
        for (int i = voices.Count - 1; i >= 0; i--)
            if (voices[i].HasEnded)
                voices.RemoveAt(i);
    }

    /// <summary>Leaves ordinary levels alone and bends what many loud sounds pile up, which would crackle otherwise.</summary>
    private static float Soften(float sample)
    {
        const float Knee = 0.8f;
        float size = Math.Abs(sample);
        if (size <= Knee)
            return sample;
        float over = (size - Knee) / (1 - Knee);
        return MathF.CopySign(Knee + (1 - Knee) * over / (1 + over), sample);
    }
}
