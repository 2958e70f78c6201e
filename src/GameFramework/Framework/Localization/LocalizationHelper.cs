namespace GameFramework.Kestrav;

/// <summary>Reads the text table into the localization module.</summary>
public static class LocalizationHelper
{
    private const string Bundle = "Assets/Game/Bundle/DataTable/localization";
    private const string Separator = "##";

    /// <summary>
    /// Loads the texts of a language, makes it the current one and writes it into every widget of the scene, hidden ones too.
    /// Until it is done every key shows itself.
    /// </summary>
    public static async Task LoadLocalization(Language lan)
    {
        var localization = GameMode.Localization;
        localization.Clear();
        var table = await GameMode.Resource.LoadAsset<TextAsset>(Bundle, "localization.txt")
            ?? throw new VarnokException("The text table localization.txt is missing");
        // What the player chose stays stored while the game speaks another language because there is no font for it.
        if (lan != localization.Language)
            localization.SetLanguage(lan);
        Fill(localization, table.Text, lan);
        foreach (var root in GameEngine.Current.Scene.Roots)
            foreach (var text in root.GetComponentsInChildren<LocalizationText>())
                text.Refresh();
    }

    /// <summary>Adds the lines below the header: key, Chinese, traditional Chinese, English. Comments and lines without this language are passed over.</summary>
    internal static void Fill(LocalizationManager localization, string table, Language lan)
    {
        foreach (string line in table.Replace("\r", "", StringComparison.Ordinal).Split('\n').Skip(1))
        {
            string[] fields = line.Split(Separator);
            string key = fields[0];
            if (key.Length == 0 || key[0] is '#' or '/' || fields.Length <= (int)lan + 1)
                continue;
            localization.AddLocalizationString(key, fields[(int)lan + 1]);
        }
    }
}
