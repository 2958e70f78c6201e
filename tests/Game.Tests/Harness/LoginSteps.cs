namespace GameTests;

/// <summary>What a player does on the way into the game.</summary>
internal static class LoginSteps
{
    public static AccountModel Account => HotFixMode.GameModel.GetModel<AccountModel>();

    public static PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    public static void Fill(this GameDriver game, SceneObject field, string text)
    {
        game.Hand.Click(field);
        game.Hand.PressKey(EditKey.SelectAll);
        if (text.Length > 0)
            game.Hand.Type(text);
        else
            game.Hand.PressKey(EditKey.Delete);
        game.Hand.PressKey(EditKey.Escape);
    }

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
        game.Hand.Click(create.Widget("mask"));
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

    public static void WaitForLight(this GameDriver game) =>
        game.WaitUntil(static () => EXTool.screenCutMask is { Owner.ActiveSelf: false }, "the black cut is over");

    /// <summary>The game runs on while something happens elsewhere.</summary>
    public static void Meanwhile(this GameDriver game, Func<Task> work)
    {
        var running = Task.Run(work);
        game.WaitUntil(() => running.IsCompleted, "the other side is done");
        Assert.Null(running.Exception);
    }

    /// <summary>Waits until a tip says the text of that key.</summary>
    public static void WaitForTip(this GameDriver game, string key) => game.WaitUntil(
        () => game.FindView("AutoTipView")?.ReadText() == HotFixMode.Localization.Get(key), $"a tip says {key}");
}
