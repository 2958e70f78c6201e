/*
 * Takes a function's button through closed, beckoning and open by changing two inputs, the best
 * level in BattleModel and the function's number in clientDataDic. Each test builds a bare button
 * with MakeButton and wraps ShowFunctionLock in a local Show, which it calls after each change and
 * also hands to FunctionLockTips as the callback for a touch. Waits on game.Hand let the opening
 * effects run out before the state is read.
 */
namespace GameTests.Core;

/// <summary>What the button of a function shows on its way from closed to open.</summary>
public sealed class FunctionLockTests : PlayedTest
{
    private const int Contracts = GameFunction.Research;
    private const int Rebirth = GameFunction.Rebirth;

    [Fact]
    public void A_function_shows_its_lock_beckons_and_springs_open()
    {
        playing = new PlayingGame(server);
        var (game, player) = (playing.Game, playing.Player);
        var (button, lockEffect, unlockEffect) = MakeButton(game);
        player.clientDataDic[Contracts] = 0;
        Show();
        Assert.True(button.Widget("lock").ActiveSelf);
        Assert.True(EXTool.FunctionLockTips(Contracts, null));
        Assert.Equal(0, player.clientDataDic[Contracts]);

        HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel = 22;
        Show();
        // Shown twice on purpose: the button must still carry a single child "new" afterwards.
        Show();
        Assert.False(button.Widget("lock").ActiveSelf);
        Assert.Single(button.Children, static child => child.Name == "new");

        // True comes back both while the function is closed and for the touch that springs it
        // open; once it is unlocked, the last assertion gets false.
        Assert.True(EXTool.FunctionLockTips(Contracts, Show));
        Assert.Equal(["lock", "opening"], button.Children.Select(static child => child.Name));
        game.WaitForView("UnlockView");
        game.Hand.Seconds(1.3);
        Assert.Equal(["lock"], button.Children.Select(static child => child.Name));
        Assert.Equal(FunctionUnlockEnum.Unlocked, EXTool.FunctionUnlockState(Contracts));
        Assert.False(EXTool.FunctionLockTips(Contracts, null));

        void Show() => EXTool.ShowFunctionLock(button, Contracts, lockEffect, unlockEffect).Forget();
    }

    [Fact]
    public void Rebirth_springs_open_by_itself_and_beckons_until_it_is_touched()
    {
        playing = new PlayingGame(server);
        var (game, player) = (playing.Game, playing.Player);
        var (button, lockEffect, unlockEffect) = MakeButton(game);
        player.clientDataDic[Rebirth] = 0;
        Show();
        Assert.False(button.ActiveSelf);

        HotFixMode.GameModel.GetModel<BattleModel>().currentBestLevel = 40;
        Show();
        Assert.True(button.ActiveSelf && unlockEffect.ActiveSelf);
        game.Hand.Seconds(0.7);
        Assert.False(unlockEffect.ActiveSelf);
        Assert.True(lockEffect.ActiveSelf);
        // Opening by itself moves the stored number from 0 to 1, and the first touch moves it to 2
        // and puts the beckoning effect out.
        Assert.Equal((1, 1), (player.clientDataDic[Rebirth], player.isFirstUnlock));

        Assert.False(EXTool.FunctionLockTips(Rebirth, Show));
        Assert.False(lockEffect.ActiveSelf);
        Assert.Equal(2, player.clientDataDic[Rebirth]);

        void Show() => EXTool.ShowFunctionLock(button, Rebirth, lockEffect, unlockEffect).Forget();
    }

    private static (SceneObject Button, SceneObject LockEffect, SceneObject UnlockEffect) MakeButton(GameDriver game)
    {
        var button = game.Hand.Root.AddPanel("button", 200, 100, 0, 0);
        var padlock = button.AddPanel("lock", 50, 50, 0, 0);
        // The padlock is a child named "lock" and is also entered under that key, because the
        // tests look at it both through Widget and through the children's names.
        button.AddComponent<ReferenceCollector>().dict["lock"] = padlock;
        var (lockEffect, unlockEffect) = (game.Hand.Root.AddPanel("new", 50, 50, 0, 0), game.Hand.Root.AddPanel("opening", 50, 50, 0, 0));
        lockEffect.SetActive(false);
        unlockEffect.SetActive(false);
        return (button, lockEffect, unlockEffect);
    }
}
