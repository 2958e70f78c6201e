namespace GameFramework.Kestrav;

/// <summary>The languages of the game, in the order of the text table's columns.</summary>
public enum Language
{
    Chinese = 0,
    TraditionalChinese = 1,
    English = 2,
}

/// <summary>The current language and its texts by key. A key without a text shows itself.</summary>
public sealed class LocalizationManager : GameFrameworkModule
{
    public const string GameLanguageSave = "GameLanguageSave";

    private Dictionary<string, string> texts = new(StringComparer.Ordinal);

    /// <summary>Takes the stored language, or on the first start the player's system's, which is then kept.</summary>
    public LocalizationManager()
    {
        Current = this;
        Language = Choose(GameEngine.Current);
        // A language without letters is kept: the font may be there the next time.
        if (!GameEngine.Current.Settings.Has(GameLanguageSave) && Language == Prefer(GameEngine.Current))
            SetLanguage(Language);
    }

    /// <summary>The module while there is one, for widgets that stand before it.</summary>
    public static LocalizationManager? Current { get; private set; }

    public Language Language
    {
        get;
        private set
        {
            field = value;
            FontBook.Current = FontBook.Current.For(value == Language.TraditionalChinese ? FontBook.Traditional : FontBook.Simplified);
        }
    } = Language.Chinese;

    /// <summary>The language that the player has chosen, or that of his system; English where no font has its letters.</summary>
    public static Language Choose(GameEngine engine) => Prefer(engine) is var language && CanWrite(language) ? language : Language.English;

    /// <summary>Whether this system has a font with the language's letters.</summary>
    public static bool CanWrite(Language language) => FontBook.CanWrite(language switch
    {
        Language.Chinese => '恶',
        Language.TraditionalChinese => '惡',
        _ => 'D',
    });

    private static Language Prefer(GameEngine engine)
    {
        if (!engine.Settings.Has(GameLanguageSave))
            return FromSystem(engine.SystemLanguages);
        var stored = (Language)engine.Settings.GetInt(GameLanguageSave);
        return Enum.IsDefined(stored) ? stored : Language.Chinese;
    }

    public void SetLanguage(Language lan)
    {
        Language = lan;
        GameEngine.Current.Settings.SetInt(GameLanguageSave, (int)lan);
    }

    /// <summary>The text of a key, with the table's "\n" marks as line feeds.</summary>
    public string Get(string key) =>
        texts.TryGetValue(key, out string? text) ? text.Replace("\\n", "\n", StringComparison.Ordinal) : key;

    /// <summary>Adds a text; one that is there already stays.</summary>
    public void AddLocalizationString(string key, string value) => texts.TryAdd(key, value);

    public void ChangeLocalizationString(string key, string value) => texts[key] = value;

    public void SetLocalizationStrings(Dictionary<string, string> map) => texts = map;

    public void Clear() => texts.Clear();

    public override void OnClose()
    {
        Clear();
        if (Current == this)
            Current = null;
    }

    /// <summary>Chooses by the first language of the player's list, as in "zh-Hant-TW" or "en-GB".</summary>
    public static Language FromSystem(IReadOnlyList<string> preferred)
    {
        string first = preferred.Count > 0 ? preferred[0].Replace('_', '-') : "";
        if (!first.StartsWith("zh", StringComparison.OrdinalIgnoreCase))
            return Language.English;
        string[] traditional = ["Hant", "TW", "HK", "MO"];
        // The script counts more than the place: in Hong Kong, too, a system may be set to "zh-Hans-HK".
        return !first.Contains("Hans", StringComparison.OrdinalIgnoreCase)
            && Array.Exists(traditional, mark => first.Contains(mark, StringComparison.OrdinalIgnoreCase))
            ? Language.TraditionalChinese
            : Language.Chinese;
    }
}
