namespace GameFramework.Kestrav;

/// <summary>Typed access to the stored settings, and the switch of the on-screen performance monitor.</summary>
public sealed class SettingManager : GameFrameworkModule
{
    private static SettingsStore Store => GameEngine.Current.Settings;

    private bool debugEnable = true;
    private SceneObject? debuger;

    public bool DebugEnable
    {
        get => debugEnable;
        set
        {
            debugEnable = value;
            if (debuger.Exists())
                debuger.SetActive(value);
        }
    }

    public void SetDebuger(SceneObject? monitor) => debuger = monitor;

    /// <summary>The chosen level of detail; the highest until the player chooses.</summary>
    public int GetQuality() => Store.GetInt("QualitySettings", 2);

    public void SetQuality(int level) => Store.SetInt("QualitySettings", level);

    public float GetAllSoundVolume() => Store.GetFloat("AllSoundVolume", 1);

    public void SetAllSoundVolume(float volume) => Store.SetFloat("AllSoundVolume", volume);

    public float GetBackgrounddMusicVolumme() => Store.GetFloat("BackgroundMusicVolume", 1);

    public void SetBackgroundMusicVolume(float volume) => Store.SetFloat("BackgroundMusicVolume", volume);

    public float GetUISoundVolume() => Store.GetFloat("UISoundVolume", 1);

    public void SetUISoundVolume(float volume) => Store.SetFloat("UISoundVolume", volume);

    public float GetSoundEffectVolumme() => Store.GetFloat("SoundEffectVolume", 1);

    public void SetSoundEffectVolume(float volume) => Store.SetFloat("SoundEffectVolume", volume);

    public int GetInt(string key) => Store.GetInt(key);

    public void SetInt(string key, int value) => Store.SetInt(key, value);

    public float GetFloat(string key) => Store.GetFloat(key);

    public void SetFloat(string key, float value) => Store.SetFloat(key, value);

    public string GetString(string key) => Store.GetString(key);

    public void SetString(string key, string value) => Store.SetString(key, value);

    public override void OnClose() { }
}
