/*
 * Turns the chosen way in into a login or a registration. ShowPanel switches between FirstEnter
 * and LoginRoot, and ShowStart decides which of them comes first. Login and Register both take the
 * fields through ReadFields, save them with Remember and then pass them to accountModel. Success
 * comes back through HandleEventNotify, which hides both panels; when the wait fails, LoadAnime
 * calls Recover to bring one back.
 */
namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>
/// The login screen: a choice of ways in, and behind the first of them name and password. Who has been here before stands at
/// once before both, filled in, and needs a single click.
/// </summary>
[UIView("Login")]
public sealed class LoginView : AccountEntryView
{
    /// <summary>
    /// The presence of this key, not its value, tells isNewHere and ShowStart that somebody has
    /// played here.
    /// </summary>
    private const string saveAccountKey = "account";
    private const string savePasswordKey = "password";

    /// <summary>Nobody has played here yet, so most will want a new account.</summary>
    private readonly bool isNewHere = !GameEngine.Current.Settings.Has(saveAccountKey);

    private readonly SceneObject? FirstEnter;
    private readonly SceneObject? LoginRoot;
    private readonly InputField? accountInputField;
    private readonly InputField? passwordInputField;

    public LoginView(SceneObject sceneObject) : base(sceneObject)
    {
        FirstEnter = Find("FirstEnter");
        LoginRoot = Find("LoginRoot");
        accountInputField = EXTool.GetReferceKey<InputField>(sceneObject, "AccountInputField");
        passwordInputField = EXTool.GetReferceKey<InputField>(sceneObject, "PasswordInputField");
        EXTool.TrySetActive(EXTool.GetBattleCollectorObj("BattleCutMask"), false);

        OnClick("AccountLoginImage", ChooseAccountLogin);
        OnClick("GuestLoginImage", static () => EXTool.TextTips("Unlock_Function1"));
        OnClick("Return", () => ShowPanel(FirstEnter));
        OnClick("RegisterBtn", Register);
        OnClick("LoginBtn", Login);
        if (accountInputField is not null)
        {
            accountInputField.Value = GameEngine.Current.Settings.GetString(saveAccountKey);
            // Enter in the name field moves on to the password; Enter there submits.
            accountInputField.Submitted += _ => passwordInputField?.Activate();
        }
        if (passwordInputField is not null)
        {
            passwordInputField.Value = GameEngine.Current.Secrets.Get(savePasswordKey) ?? "";
            // Submits with the button that ShowMainButton highlights: Register for a newcomer,
            // otherwise Login. isNewHere is set when the view is built, so saving a name later
            // doesn't change either.
            passwordInputField.Submitted += _ => (isNewHere ? (Action)Register : Login)();
        }
    }

    public override void OnEnter(params object?[] parameters)
    {
        base.OnEnter(parameters);
        HotFixMode.Audio.PlayBackgroundMusic(LauncherPanel.LoginMusic);
        SetWords("AccountLoginImage", "login_btn_01");
        SetWords("GuestLoginImage", "login_btn_02");
        EXTool.SetText(sceneObject, "Version", HotFixMode.Localization.Get("Launcher_14") + GameMode.Instance.gameVersion);
        EXTool.TrySetActive(Find("Text"), false);
        EXTool.TrySetActive(Find("Text1"), false);
        // This view shows the same logo at the same place.
        if (GameMode.Instance.DynamicLoginBG.Exists())
            EXTool.HandleLauncherLoginView(false);
        ShowMainButton();
        ShowStart();
        TellOwnServerFault();
    }

    public override void HandleEventNotify(object? sender, IEventArgs? arg)
    {
        // The panels go before the base class handles the event. Other notifications pass straight
        // to the base, which opens the main screen on LoginRoleSuccess.
        if (arg is UINotifyEventArg { notifyEvnet: UINotifyEvent.LoginSuccess })
        {
            HotFixMode.UI.RemoveUI<LoginSetView>(isDestroy: true);
            ShowPanel(null);
        }
        base.HandleEventNotify(sender, arg);
    }

    /// <summary>
    /// Without the SDK the type is ignored. Since Login and Register have saved the name by then,
    /// ShowStart returns to the fields rather than to the choice of ways in.
    /// </summary>
    public override void Recover(int type)
    {
        if (GlobalVariable.useSDK)
            base.Recover(type);
        else
            ShowStart();
    }

    /// <summary>A damaged save or a full disk looks like a network fault from here; the player reads what it is, and where.</summary>
    private static void TellOwnServerFault()
    {
        var fault = GameMode.Instance.AskOwnServer();
        if (fault == OwnServerFault.None)
            return;
        // The enum's name completes the text key: Other gives Server_FaultOther and points to
        // logs/game.log in the persistent folder, while the remaining faults point to its Server
        // folder.
        string place = fault == OwnServerFault.Other ? Path.Combine("logs", "game.log") : "Server";
        HotFixMode.UI.Tell(EXTool.Format($"Server_Fault{fault}", Path.Combine(GameEngine.Current.Folders.Persistent, place)));
    }

    /// <summary>The main action has the strong colour.</summary>
    private void ShowMainButton()
    {
        Paint("RegisterBtn", isNewHere ? "btn_yellow" : "btn_blue");
        Paint("LoginBtn", isNewHere ? "btn_blue" : "btn_yellow");

        void Paint(string key, string sprite)
        {
            // A button keeps its present picture when the sprite can't be loaded.
            if (EXTool.GetReferceKey<Image>(sceneObject, key) is { } button && AtlasLoader.LoadSprite(AtlasLoader.CommonAtlas, sprite) is { } slab)
                button.Sprite = slab;
        }
    }

    /// <summary>
    /// With the SDK the name and password panel isn't opened: this falls to FirstEnter, and
    /// ChooseAccountLogin goes to the SDK instead.
    /// </summary>
    private void ShowStart() =>
        ShowPanel(!GlobalVariable.useSDK && GameEngine.Current.Settings.Has(saveAccountKey) ? LoginRoot : FirstEnter);

    /// <summary>
    /// Null hides both panels, as neither equals it.
    /// </summary>
    private void ShowPanel(SceneObject? panel)
    {
        EXTool.TrySetActive(FirstEnter, panel == FirstEnter);
        EXTool.TrySetActive(LoginRoot, panel == LoginRoot);
        // The cursor goes where input is needed: an empty name selects the name field, while a
        // filled one such as "anna" selects the password, so Enter submits at once.
        if (panel == LoginRoot)
            (accountInputField?.Value.Length == 0 ? accountInputField : passwordInputField)?.Activate();
    }

    private void ChooseAccountLogin()
    {
        if (GlobalVariable.useSDK)
            LoginBySdk().Forget();
        else
            ShowPanel(LoginRoot);
    }

    private void Login()
    {
        var (name, password) = ReadFields();
        if (name.Length == 0)
            return;
        // Saved before the server answers, so the fields are filled next time even if this login
        // is refused.
        Remember(name, password);
        if (!GlobalVariable.useSDK)
            accountModel.LoginAccount(name, password);
    }

    private void Register()
    {
        var (name, password) = ReadFields();
        if (name.Length == 0)
            return;
        Remember(name, password);
        accountModel.SendRegAccount(new AccountRegReq
        {
            AccountName = name, Password = password, Channel = accountModel.channel, RegLog = accountModel.GetDeviceAccountLog(),
        });
    }

    /// <summary>What stands in the fields; whoever wants no password gets the usual one. Without a name the player is asked for it.</summary>
    private (string Name, string Password) ReadFields()
    {
        // Only the name is trimmed: " anna " becomes "anna", but spaces in a password count. A
        // missing field reads as empty.
        string name = accountInputField?.Value.Trim() ?? "", password = passwordInputField?.Value ?? "";
        if (name.Length == 0)
            EXTool.TextTips("Account_NameMissing");
        // An empty name is returned as it is, and both callers stop on it before saving or sending
        // anything.
        return (name, password.Length == 0 ? defaultPwd : password);
    }

    private static void Remember(string name, string password)
    {
        // This also creates the key that ShowStart looks for, so from now on the fields come
        // first. The password saved with it is the one ReadFields returned, which may be
        // defaultPwd.
        GameEngine.Current.Settings.SetString(saveAccountKey, name);
        GameEngine.Current.Secrets.Set(savePasswordKey, password);
    }
}
