/*
 * Adds buttons for further views and for logging out to the sound, frame rate and idle settings
 * that the base class binds.
 */
namespace HotFix.Kestrav;

/// <summary>The settings in the game, with the ways to other languages, servers and accounts.</summary>
[UIView("Setting")]
public sealed class MainSetView : SettingViewBase
{
    public MainSetView(SceneObject sceneObject) : base(sceneObject)
    {
        OnClick("languageBtn", Open<LanguageSelectView>);
        OnClick("codeBtn", OpenGiftCodes);
        OnClick("probabilityBtn", Open<ProbabilityView>);
        OnClick("selectBtn", Open<SwitchSelectView>);
        OnClick("logoutBtn", AskToLogOut);
    }

    private static void Open<T>() where T : UIView => HotFixMode.UI.Open<T>();

    private static void OpenGiftCodes()
    {
        // A true result means that the function is still locked, and the view stays shut.
        if (!EXTool.FunctionLockTips(GameFunction.GiftCodes, null))
            Open<ConversionCodeView>();
    }

    /// <summary>
    /// Nothing happens until the player agrees; then either the platform's SDK or the account model
    /// does the logout.
    /// </summary>
    private void AskToLogOut() => HotFixMode.UI.Ask("Setting_Hint_Logout", () =>
    {
        if (GlobalVariable.useSDK)
            Platform.Dispatch(Platform.SdkFuncID.Logout);
        else
            accountModel.SendRoleLogout();
    });
}
