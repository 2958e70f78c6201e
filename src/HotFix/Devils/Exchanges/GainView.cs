namespace HotFix.Kestrav;

/// <summary>The show of an exchange that worked: first its staging, then the panel springs open, and at last what was gained is typed behind the numbers.</summary>
public abstract class GainView(SceneObject sceneObject) : UIView(sceneObject)
{
    private const float TypingSeconds = 1;

    private readonly List<(Text Text, string Final)> typeWriterDic = [];

    /// <summary>Opens the panel after so many seconds. The gains follow a second later.</summary>
    protected void Begin(string panel, float opensAt)
    {
        Show(panel, isShown: false);
        sceneObject.Sequence().CallAt(opensAt, () =>
        {
            Show(panel, isShown: true);
            OnOpened();
        }).CallAt(opensAt + 1, ShowGains);
    }

    /// <summary>The panel is open.</summary>
    protected virtual void OnOpened() => HotFixMode.Audio.PlayUISound("success.wav");

    /// <summary>The words on the ribbon, a picture in the player's language.</summary>
    protected void ShowBanner(string name) => Find<Image>("bg1").Sprite = LocalizationSprite.LoadSprite(name);

    /// <summary>Writes a line's value now, and later what was gained behind it.</summary>
    protected void Write(SceneObject? line, string key, string value, string gain)
    {
        if (EXTool.GetReferceKey<Text>(line, key) is not { } text)
            return;
        text.Value = value;
        if (gain.Length > 0)
            typeWriterDic.Add((text, $"{value} ({DevilNumbers.Green}{gain}</color>)"));
    }

    /// <summary>Writes the devil's numbers, with the difference to what they were.</summary>
    protected void WriteNumbers(SceneObject panel, long[] before, long[] now)
    {
        int i = 0;
        foreach (var (line, label, number) in DevilNumbers.List(panel, now))
        {
            long gain = now[i] - before[i++];
            Write(line, "value", label + number, Gain(gain));
        }
    }

    /// <summary>A difference with its sign; nothing when there is none.</summary>
    protected static string Gain(long difference) => difference == 0 ? "" : (difference > 0 ? "+" : "-") + EXTool.GetBigLongNumber(Math.Abs((double)difference));

    protected virtual void ShowGains()
    {
        foreach (var (text, final) in typeWriterDic)
            text.Type(final, TypingSeconds);
    }
}
