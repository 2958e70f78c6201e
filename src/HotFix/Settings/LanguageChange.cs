namespace HotFix.Kestrav;

/// <summary>Asks before it changes the language; both language screens do it this way.</summary>
internal static class LanguageChange
{
    private static readonly Color Chosen = new(155 / 255f, 155 / 255f, 155 / 255f, 1);

    /// <summary>Greys the button of the language that is spoken already.</summary>
    public static void MarkChosen(SceneObject? button)
    {
        if (button?.GetComponent<Image>() is { } image)
            image.Color = Chosen;
    }

    /// <param name="rebuild">Builds the screens anew. It starts while the texts are still loading, behind the black cut.</param>
    public static void Ask(Language language, Func<Task> rebuild)
    {
        if (language == HotFixMode.Localization.Language)
        {
            EXTool.TextTips("Setting_2");
            return;
        }
        if (!LocalizationManager.CanWrite(language))
        {
            EXTool.TextTips("Setting_NoFont");
            return;
        }
        string name = HotFixMode.Localization.Get(FormattableString.Invariant($"LoginSet_Switch_{(int)language + 1}"));
        HotFixMode.UI.Ask(EXTool.Format("Setting_Hint_ChangeLanguage", name), () =>
        {
            ChangeLanguage(language).Forget();
            rebuild().Forget();
        });
    }

    private static async Task ChangeLanguage(Language language)
    {
        HotFixMode.Localization.SetLanguage(language);
        await LocalizationHelper.LoadLocalization(language);
        await LocalizationSprite.ReLoadAtlas();
    }
}
