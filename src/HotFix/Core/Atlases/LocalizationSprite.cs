namespace HotFix.Kestrav;

/// <summary>Pictures that carry writing: each language has an atlas of its own.</summary>
public static class LocalizationSprite
{
    private static Dictionary<Language, string>? languageAtlasCache;

    public static void OnInit() => languageAtlasCache ??= new Dictionary<Language, string>
    {
        [Language.Chinese] = "localization",
        [Language.TraditionalChinese] = "localization_ct",
        [Language.English] = "localization_en",
    };

    /// <summary>Loads the atlas of the current language.</summary>
    public static Task ReLoadAtlas() => CurrentAtlas is { } atlas ? AtlasLoader.LoadAtlas(atlas) : Task.CompletedTask;

    public static Sprite? LoadSprite(string spriteName) =>
        CurrentAtlas is { } atlas ? AtlasLoader.LoadSprite(atlas, spriteName) : null;

    private static string? CurrentAtlas => languageAtlasCache?.GetValueOrDefault(HotFixMode.Localization.Language);
}
