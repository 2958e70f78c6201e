using System.Globalization;

namespace HotFix.Kestrav;

/// <summary>The settings before the game. They hold the languages too, since a new player needs them first.</summary>
[UIView("Setting")]
public sealed class LoginSetView(SceneObject sceneObject) : SettingViewBase(sceneObject)
{
    private readonly List<SceneObject> btns = [];

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        if (btns.Count > 0 || Find("item") is not { } item)
            return;
        // The table's last row stands for all languages to come.
        for (int i = 0; i < playerModel.playerName.Count - 1; i++)
        {
            var button = EXTool.Clone(item, i, show: false);
            EXTool.SetText(button, "Text", HotFixMode.Localization.Get(FormattableString.Invariant($"LoginSet_{i + 1}")));
            UIEventListener.Get(button, "button.wav").onClick = OnClickChangelanguage;
            if (i == (int)HotFixMode.Localization.Language)
                LanguageChange.MarkChosen(button);
            btns.Add(button);
        }
    }

    private void OnClickChangelanguage(SceneObject button) => LanguageChange.Ask(
        (Language)int.Parse(button.Name, CultureInfo.InvariantCulture),
        () => accountModel.isLoginAccount ? accountModel.ChangeLanguageWithLoginAccount() : accountModel.ChangeLanguageWithoutLoginAccount());
}
