using GameFramework.Kestrav;

namespace GameTests;

/// <summary>A game in which a role plays: it stands on the main screen. A test that uses it must not wait for tasks, since the game lives on its thread.</summary>
internal sealed class PlayingGame : IDisposable
{
    /// <summary>In the order of their panels.</summary>
    private static readonly string[] BottomButtons = ["devil", "research", "shenqi", "store", "world"];

    private readonly TestServer server;

    /// <param name="change">Changes the program's settings before the start.</param>
    /// <param name="language">The player's system language.</param>
    public PlayingGame(TestServer server, string name = "Nan", Action<ProgramSettings>? change = null, string language = "en")
    {
        this.server = server;
        Game = new GameDriver(server.Ports, change, language: language);
        LogIn(name);
    }

    public GameDriver Game { get; }

    public PlayerModel Player => HotFixMode.GameModel.GetModel<PlayerModel>();

    /// <summary>Logs the account's role in from the login screen; makes both when they are new.</summary>
    public SceneObject LogIn(string name)
    {
        server.Play(name).Client.Dispose();
        Game.WaitForView("LoginView");
        // What a fight behind the windows brings comes at the same moment in every run.
        HotFixMode.Battle.Dice = new Random(7);
        HotFixMode.GameModel.GetModel<AccountModel>().LoginAccount(name, "secret");
        var main = Game.WaitForView("MainView");
        // The black cut opens, later where the machine is slow.
        Game.Hand.Seconds(3);
        Game.WaitUntil(static () => HotFix.Kestrav.EXTool.screenCutMask is not { Owner.ActiveSelf: true }, "the screen can be seen");
        return main;
    }

    /// <summary>Clicks a widget of an open view and waits for the view that it opens.</summary>
    public SceneObject Open(SceneObject view, string key, string opened)
    {
        Game.Hand.Click(view.Widget(key));
        var next = Game.WaitForView(opened);
        // It springs into sight.
        Game.Hand.Seconds(0.5);
        return next;
    }

    /// <summary>Clicks a button of the bottom bar and waits for its panel.</summary>
    public SceneObject OpenPanel(string button)
    {
        var main = Game.WaitForView("MainView");
        WaitForMask();
        Game.Hand.Click(main.Widget(button));
        var place = main.Widget("SubWin").GetChild(Array.IndexOf(BottomButtons, button));
        Game.WaitUntil(() => place.ChildCount > 0 && place.GetChild(0).ActiveSelf, "the panel is open");
        // It slides in.
        Game.Hand.Seconds(0.6);
        return place.GetChild(0);
    }

    /// <summary>Touches count again: whatever was asked for is answered, and the stage has begun.</summary>
    public void WaitForMask() => Game.WaitUntil(static () => !HotFix.Kestrav.EXTool.IsMasked, "the mask is gone");

    /// <summary>Waits until a popup shows what the player got, and closes it.</summary>
    public void CloseReward(string popup = "RewardPopView", string button = "ConfirmBtn")
    {
        var view = Game.WaitForView(popup);
        // A box opens first.
        Game.WaitUntil(() => view.Widget("Win").ActiveSelf, $"{popup} shows the reward");
        Game.Hand.Seconds(0.8);
        Game.Hand.Click(view.Widget(button));
        Game.WaitUntil(() => Game.FindView(popup) is null, $"{popup} is closed");
    }

    /// <summary>Takes a reward that may be a devil: a new one is welcomed, everything else is closed.</summary>
    public void TakeReward()
    {
        Game.WaitUntil(() => Game.FindView("NewDevilView") is not null || Game.FindView("RewardPopView") is not null, "the reward is shown");
        if (Game.FindView("NewDevilView") is null)
            CloseReward();
        else
            WelcomeDevil();
    }

    /// <summary>Waits until a new devil has landed, and welcomes him.</summary>
    public void WelcomeDevil()
    {
        var button = Game.WaitForView("NewDevilView").Widget("sureBtn");
        Game.WaitUntil(() => button.ActiveSelf, "he has landed");
        Game.Hand.Click(button);
        Game.WaitUntil(() => Game.FindView("NewDevilView") is null, "he is welcomed");
    }

    public void Dispose() => Game.Dispose();
}
