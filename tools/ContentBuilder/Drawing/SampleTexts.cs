/*
 * Fills the shared localization module with one language from the plan's text files; each load
 * replaces the one before.
 */
using ContentBuilder.Building;
using GameFramework.Kestrav;

namespace ContentBuilder.Drawing;

/// <summary>Gives templates that are drawn without the game the texts of a language.</summary>
internal static class SampleTexts
{
    private static readonly Dictionary<string, Language> Languages = new()
    {
        ["chs"] = Language.Chinese,
        ["cht"] = Language.TraditionalChinese,
        ["en"] = Language.English,
    };

    public static IEnumerable<string> Names => Languages.Keys;

    public static void Load(ContentPlan plan, string language)
    {
        // Checked before anything is cleared, so an unknown name leaves the loaded texts as they
        // were.
        if (!Languages.TryGetValue(language, out var chosen))
            throw new ArgumentException($"There is no language \"{language}\"; there are {string.Join(", ", Languages.Keys)}");
        var localization = GameFrameworkMode.GetModule<LocalizationManager>();
        localization.Clear();
        localization.SetLanguage(chosen);
        // Lines that don't have exactly four fields are skipped. Field 0 is the key, so a language
        // whose number is 1 has its text in field 2.
        foreach (string line in plan.Files("Texts", "*.txt").SelectMany(File.ReadLines))
            if (line.Split("##") is [var key, _, _, _] fields)
                localization.AddLocalizationString(key, fields[(int)chosen + 1]);
    }
}
