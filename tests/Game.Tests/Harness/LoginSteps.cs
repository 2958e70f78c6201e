namespace GameTests;

/// <summary>What a player does on the way into the game.</summary>
internal static class LoginSteps
{
    public static AccountModel Account => HotFixMode.GameModel.GetModel<AccountModel>();

    public static PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    /// <summary>Fills in the login screen and presses one of its buttons, "LoginBtn" or "RegisterBtn".</summary>
    public static void Knock(this GameDriver game, string button, string name, string password = "")
    {
        var login = game.WaitForView("LoginView");
        game.Hand.Seconds(0.5);
        if (!login.Widget("LoginRoot").ActiveSelf)
            game.Hand.Click(login.Widget("AccountLoginImage"));
        game.Hand.Seconds(0.5);
        game.Fill(login.Widget("AccountInputField"), name);
        game.Fill(login.Widget("PasswordInputField"), password);
        game.Hand.Click(login.Widget(button));
    }

    /// <summary>Listens to the story and gets as far as the confirm button.</summary>
    public static SceneObject HearStory(this GameDriver game)
    {
        var create = game.WaitForView("CreateRoleView");
        game.Hand.Seconds(0.5);
        while (!create.Widget("create").ActiveSelf)
            game.Hand.Click(create.Widget("mask"));
        game.Hand.Seconds(6);
        return create;
    }

    /// <summary>Comes into the game with a new account and a new role.</summary>
    public static void PlayAsNew(this GameDriver game, string name, string password = "")
    {
        game.Knock("RegisterBtn", name, password);
        var create = game.HearStory();
        game.Fill(create.Widget("InputField"), name);
        game.Hand.Click(create.Widget("sureBtn"));
        game.WaitForMainScreen();
    }

    /// <summary>Waits until the main screen stands and the black cut is gone.</summary>
    public static SceneObject WaitForMainScreen(this GameDriver game)
    {
        var main = game.WaitForView("MainView");
        game.WaitForLight();
        return main;
    }
}
