/*
 * Ties each child of "btns" to a language by the child's name and greys the one in use, all in the
 * constructor. A press goes to LanguageChange.Ask, which asks the player and then rebuilds the
 * screens through the account model.
 */
namespace HotFix.Kestrav;

/// <summary>The languages of the game, while a role plays. A button is known by its name.</summary>
[UIView("Setting")]
public sealed class LanguageSelectView : UIView
{
    private readonly AccountModel accountModel = HotFixMode.GameModel.GetModel<AccountModel>();

    public LanguageSelectView(SceneObject sceneObject) : base(sceneObject)
    {
        foreach (var button in Find("btns")?.Children ?? [])
        {
            var language = GetLanguage(button.Name);
            if (language == HotFixMode.Localization.Language)
                LanguageChange.MarkChosen(button);
            UIEventListener.Get(button, "button.wav").onClick = _ => LanguageChange.Ask(language, accountModel.ChangeLanguageInMainView);
        }
    }

    /// <summary>
    /// A name other than the two Chinese ones counts as English.
    /// </summary>
    private static Language GetLanguage(string button) => button switch
    {
        "SimpleChinese" => Language.Chinese,
        "ComplexChinese" => Language.TraditionalChinese,
        _ => Language.English,
    };
}
