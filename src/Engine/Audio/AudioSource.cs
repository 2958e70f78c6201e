namespace Engine;

/// <summary>
/// Plays one clip at a time. Switched off, a source is silent and keeps its clip and its place in it; switched on again it goes
/// on from there, and with what it was told to play meanwhile.
/// </summary>
public sealed class AudioSource : Component
{
    private AudioVoice? voice;
    private AudioClip? clip;
    private bool loop;
    private float volume = 1;

    /// <summary>Another clip ends what is being played; it begins with <see cref="Play"/>.</summary>
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            Stop();
            clip = value;
        }
    }

    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            if (voice is not null)
                voice.IsLooping = value;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            if (voice is not null)
                voice.Volume = volume;
        }
    }

    /// <summary>How fast and high the next <see cref="Play"/> sounds: 1 as the clip is, 2 an octave higher.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>How many seconds into the clip it plays.</summary>
    public float Time => voice?.Time ?? 0;

    /// <summary>From <see cref="Play"/> until the clip's end or <see cref="Stop"/>, also while the source is switched off.</summary>
    public bool IsPlaying => voice is { HasEnded: false };

    /// <summary>Plays the clip from its beginning, or from some seconds later; does nothing without one.</summary>
    public void Play(float from = 0)
    {
        Stop();
        if (!clip.Exists())
            return;
        voice = new AudioVoice(clip) { IsLooping = loop, Volume = volume, IsPaused = !IsRunning, Speed = Speed, Time = from };
        Engine.Audio.Play(voice, clip);
    }

    public void Stop()
    {
        voice?.Stop();
        voice = null;
    }

    protected override void OnEnabled()
    {
        if (voice is not null)
            voice.IsPaused = false;
    }

    protected override void OnDisabled()
    {
        if (voice is not null)
            voice.IsPaused = true;
    }

    protected override void OnDestroyed() => Stop();
}
