namespace GameFramework.Kestrav;

/// <summary>
/// Plays music, interface sounds and battle sounds by their file names. Sounds are loaded when they are first asked for and kept, of
/// music only the piece that plays.
/// Music and sounds have a switch each, stored on the device.
/// </summary>
public sealed class AudioManager : GameFrameworkModule
{
    public const string bgmSaveKey = "bgmState";
    public const string soundEffectSaveKey = "SoundEffect";

    private const string AudioBundle = "Assets/Game/Bundle/Audio/";

    /// <summary>Music that comes back within so many seconds goes on where it was; otherwise people would hear its first bars all day.</summary>
    private const double MusicMemory = 60;

    private readonly ResourceManager resources = GameFrameworkMode.GetModule<ResourceManager>();
    private readonly Dictionary<string, AudioClip> musicClips = [];
    private readonly Dictionary<string, AudioClip> uiClips = [];
    private readonly Dictionary<string, AudioClip> effectClips = [];
    private readonly List<AudioSource> effectSources = [];
    private readonly Dictionary<string, (float Time, double Since)> leftMusic = [];
    private SceneObject? player;
    private AudioSource? music;
    private AudioSource? uiSound;
    private AudioSource? soundEffect;
    private string? wantedMusic;

    public AudioManager()
    {
        var settings = GameEngine.Current.Settings;
        BGMActive = settings.GetInt(bgmSaveKey, 1) == 1;
        SoundEffectActive = settings.GetInt(soundEffectSaveKey, 1) == 1;
        UIEventListener.PlaySound = PlayUISound;
    }

    public bool BGMActive { get; private set; }

    public bool SoundEffectActive { get; private set; }

    public void SetDefaultAudioSource(SceneObject audioPlayer, AudioSource backgroundMusic, AudioSource uiSound, AudioSource soundEffect)
    {
        player = audioPlayer;
        music = backgroundMusic;
        music.Enabled = BGMActive;
        this.uiSound = uiSound;
        this.soundEffect = soundEffect;
        effectSources.Add(uiSound);
        effectSources.Add(soundEffect);
    }

    /// <summary>Plays a piece over and over. The piece that plays already goes on; of two requests the later one counts.</summary>
    public void PlayBackgroundMusic(string audioClipPath)
    {
        wantedMusic = audioClipPath;
        PlayMusic(audioClipPath).Forget();
    }

    public void StopBakgroundMusic()
    {
        wantedMusic = null;
        LeaveMusic();
        music?.Stop();
    }

    public void RemoveBackgroundMusic(string audioClipPath) => musicClips.Remove(audioClipPath);

    public void PlayUISound(string audioClipPath) => PlayOnce(audioClipPath, "Ui", uiClips, 1).Forget();

    public void StopUISoud() => uiSound?.Stop();

    public void RemoveUISound(string audioClipPath) => uiClips.Remove(audioClipPath);

    /// <summary>Each time a little higher or lower: fights go on for hours, and no two blows sound the same.</summary>
    public void PlaySoundEffect(string audioClipPath) =>
        PlayOnce(audioClipPath, "Fight", effectClips, 0.92f + 0.16f * Random.Shared.NextSingle()).Forget();

    public void StopSoundEffect() => soundEffect?.Stop();

    public void RemoveSoundEffect(string audioClipPath) => effectClips.Remove(audioClipPath);

    public bool GetBGMActive() => BGMActive;

    public bool GetSoundEffectActive() => SoundEffectActive;

    public void SetBGMActive(bool active)
    {
        BGMActive = active;
        if (music is not null)
            music.Enabled = active;
        GameEngine.Current.Settings.SetInt(bgmSaveKey, active ? 1 : 0);
    }

    public void SetSoundEffectActive(bool active)
    {
        SoundEffectActive = active;
        if (!active)
        {
            // Else the rest of them would be heard when sounds are switched on again, whenever that is.
            StopUISoud();
            StopSoundEffect();
        }
        if (uiSound is not null)
            uiSound.Enabled = active;
        if (soundEffect is not null)
            soundEffect.Enabled = active;
        GameEngine.Current.Settings.SetInt(soundEffectSaveKey, active ? 1 : 0);
    }

    /// <summary>Plays a clip of any bundle on the object itself, whatever the switches say.</summary>
    public async Task PlayObjectSound(SceneObject target, string assetBundleName, string audioClipPath)
    {
        var source = target.GetOrAddComponent<AudioSource>();
        var clip = await resources.LoadAsset<AudioClip>(assetBundleName, audioClipPath);
        if (clip is null || !source.Exists())
            return;
        source.Clip = clip;
        source.Play();
    }

    public void RemoveObjectSound(SceneObject target)
    {
        if (target.GetComponent<AudioSource>() is { } source)
            target.RemoveComponent(source);
    }

    public override void OnClose() => UIEventListener.PlaySound = null;

    private async Task PlayMusic(string name)
    {
        var clip = await GetClip(name, "Bgm", musicClips);
        if (clip is null || wantedMusic != name || !music.Exists() || music.Clip == clip && music.IsPlaying)
            return;
        LeaveMusic();
        music.Clip = clip;
        music.Loop = true;
        music.Play(leftMusic.TryGetValue(name, out var place) && GameEngine.Current.Clock.RealTime - place.Since < MusicMemory ? place.Time : 0);
        foreach (string other in musicClips.Keys.Where(other => other != name).ToArray())
            musicClips.Remove(other);
    }

    private void LeaveMusic()
    {
        if (music.Exists() && music is { IsPlaying: true, Clip: { } clip })
            leftMusic[clip.Name] = (music.Time, GameEngine.Current.Clock.RealTime);
    }

    private async Task PlayOnce(string name, string folder, Dictionary<string, AudioClip> clips, float speed)
    {
        if (!SoundEffectActive)
            return;
        var clip = await GetClip(name, folder, clips);
        if (clip is null || !player.Exists())
            return;
        var source = effectSources.Find(static s => s.Exists() && !(s.IsPlaying && s.Enabled));
        if (source is null)
            effectSources.Add(source = player.AddComponent<AudioSource>());
        source.Volume = 1;
        source.Speed = speed;
        source.Enabled = true;
        source.Clip = clip;
        source.Loop = false;
        source.Play();
    }

    private async Task<AudioClip?> GetClip(string name, string folder, Dictionary<string, AudioClip> clips)
    {
        if (clips.TryGetValue(name, out var kept))
            return kept;
        var clip = await resources.LoadAsset<AudioClip>(AudioBundle + folder, name);
        if (clip is not null)
            clips.TryAdd(name, clip);
        return clip;
    }
}
