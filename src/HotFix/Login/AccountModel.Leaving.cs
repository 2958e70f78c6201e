namespace HotFix.Kestrav;

using static UINotifyEventArg;

/// <summary>The ways back to a login screen, to another server, and through a change of language. Most hide behind the black cut.</summary>
public sealed partial class AccountModel
{
    private bool isLeaving;
    private bool isMoving;

    /// <summary>Says goodbye to the server and returns to the login screen without waiting for its answer.</summary>
    public void SendRoleLogout()
    {
        HotFixMode.Battle.DropItem.BringHome();
        HotFixMode.Network.Send(MessageID.MSG_ROLE_LOGOUT_REQ, new RoleLogoutReq { AccountID = accountID });
        LoginOutAccount().Forget();
    }

    /// <summary>The player has waited long enough for the server. A platform's SDK logs out first and tells of it.</summary>
    public void GiveUp()
    {
        HotFixMode.Network.Close();
        if (GlobalVariable.useSDK)
            Platform.Dispatch(Platform.SdkFuncID.Logout);
        else
            LoginOutAccount().Forget();
    }

    /// <summary>Tells the server which language it shall write in; without an account it hears it at the login.</summary>
    public void SendRoleSwitchLanguage()
    {
        if (isLoginAccount)
            HotFixMode.Network.Send(MessageID.MSG_ROLE_SWITCH_LANG_REQ, new RoleSwitchLangReq { LangID = (uint)HotFixMode.Localization.Language });
    }

    /// <summary>Forgets role and account and shows the login screen.</summary>
    public async Task LoginOutAccount()
    {
        if (EXTool.screenCutMask is null || isLeaving)
            return;
        isLeaving = true;
        isMoving = isLoginAccount = false;
        try
        {
            await EXTool.CutScreen(null, async () =>
            {
                await LeaveRole();
                await HotFixMode.UI.Push<LoginView>(UILayer.Low, allowMulti: false);
            });
        }
        finally
        {
            isLeaving = false;
        }
    }

    /// <summary>Starts the login anew after its line broke.</summary>
    public void RebackToLogin()
    {
        if (isRebackToLogin)
            return;
        isRebackToLogin = true;
        HotFixMode.Network.Close();
        HotFixMode.UI.PopAll(isDestory: true, isExcludeMainView: false, isExcludeGuideView: false);
        LoadLoginView().Forget();
        isRebackToLogin = false;
    }

    /// <summary>Shows the login screen, or asks whether the platform's SDK shall try again.</summary>
    public async Task LoadLoginView()
    {
        isMoving = false;
        isLoginAccount = false;
        await LauncherPanel.ShowBackground(EXTool.GetBattleCollectorObj("UICamera"));
        if (!GlobalVariable.useSDK)
        {
            await HotFixMode.UI.Push<LoginView>(UILayer.Low, allowMulti: false);
            return;
        }
        await HotFixMode.UI.PushDialog(UIManager.DialogType.OKCancel, OnAnswer, HotFixMode.Localization.Get("Launcher_19"));

        static async void OnAnswer(UIManager.DialogButton button)
        {
            if (button != UIManager.DialogButton.OK)
            {
                GameEngine.Current.Quit();
                return;
            }
            await LoadAnime.Show(LoadAnime.Account);
            await HotFixMode.UI.Push<DirectLoginView>(UILayer.Low, allowMulti: false);
        }
    }

    /// <summary>Builds the game's screens anew in the language just chosen. The role plays on.</summary>
    public Task ChangeLanguageInMainView() => RebuildScreens(async () =>
    {
        playerModel.StartBattle();
        await GameEngine.Current.Scheduler.Delay(1000);
        await HotFixMode.UI.Push<MainView>(UILayer.Low, allowMulti: false);
        HotFixMode.GameModel.Each(static model => model.OnLanguageChanged());
    });

    /// <summary>The same before the game, for an account that has logged in.</summary>
    public Task ChangeLanguageWithLoginAccount() => RebuildScreens(async () =>
    {
        HotFixMode.UI.ClearRedSystem();
        await LauncherPanel.ShowBackground(EXTool.GetBattleCollectorObj("UICamera"));
        await HotFixMode.UI.Push<EnterGameView>(UILayer.Low, allowMulti: false);
    });

    /// <summary>The same on the login screen.</summary>
    public Task ChangeLanguageWithoutLoginAccount() => RebuildScreens(async () =>
    {
        // Not later: whoever presses Enter as soon as the login screen is there has a new line.
        HotFixMode.Network.Close();
        HotFixMode.UI.ClearRedSystem();
        await LauncherPanel.ShowBackground(EXTool.GetBattleCollectorObj("UICamera"));
        await HotFixMode.UI.Push<LoginView>(UILayer.Low, allowMulti: false);
    });

    private async Task RebuildScreens(Func<Task> open)
    {
        if (EXTool.screenCutMask is null)
            return;
        var before = (isLogin, logins);
        SendRoleSwitchLanguage();
        await EXTool.CutScreen(null, async () =>
        {
            // Somebody else plays the role by now, and only the message of it leads on. Or a slow login has come through, and leads into the game.
            if (before != (isLogin, logins))
                return;
            GameModelManager.ClearScreens();
            await open();
        });
    }

    /// <summary>Under the black cut: the line is closed, every model forgets the role, and the login screens have their background again.</summary>
    private static async Task LeaveRole()
    {
        HotFixMode.Network.Close();
        HotFixMode.GameModel.OnRoleLogout();
        // Nobody answers any more what the screen may be covered for.
        EXTool.CloseMask();
        // Last, since a fight in the arena gives back at its end what it has changed.
        GlobalVariable.isAutoSkill = false;
        await LauncherPanel.ShowBackground(EXTool.GetBattleCollectorObj("UICamera"));
    }

    private void ReceiveRoleLogout(MessageRecvData data)
    {
        // A late answer must not end the connection of the next login.
        if (data.Read<RoleLogoutAck>().RetCode != 0 || !HotFixMode.Network.IsCurrent(data.Client))
            return;
        SendViewEvent(UINotifyEvent.LoginOutRoleSuccess);
        HotFixMode.Network.Close();
    }

    private void ReceiveReSelectServer(MessageRecvData data)
    {
        if (data.TryRead(out SelectServerAck answer))
            MoveToServer(answer).Forget();
    }

    /// <summary>Leaves the role of one server for that of another: nothing of the first may show in the second.</summary>
    private async Task MoveToServer(SelectServerAck answer)
    {
        await EXTool.CutScreen(null, async () =>
        {
            await LeaveRole();
            await LoadAnime.Show(LoadAnime.Role);
        });
        isMoving = true;
        EnterServer(answer);
    }

    /// <summary>No login screen stands behind a player who moves, so the way into the game begins here.</summary>
    private void OpenMainScreenAfterMove(object? sender, IEventArgs? arg)
    {
        if (!isMoving || arg is not UINotifyEventArg { notifyEvnet: UINotifyEvent.LoginRoleSuccess })
            return;
        isMoving = false;
        MainScreenEntry.Open(this).Forget();
    }
}
