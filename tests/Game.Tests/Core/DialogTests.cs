/*
 * Opens dialogs, windows, tips and achievements in a running game and checks how they replace,
 * cover and outlast each other. Each test starts its own OpenGame, asks HotFixMode.UI or EXTool
 * for a view, waits until it is there and then lets time pass through game.Hand. Pushes are sent
 * off with Forget, so a view must be waited for before it is used. Many checks rest on the exact
 * seconds that have passed, so a changed duration in a view can break them.
 */
using static HotFix.Kestrav.UIManager;
using UIEventListener = GameFramework.Kestrav.UIEventListener;

namespace GameTests.Core;

public sealed class DialogTests
{
    [Fact]
    public void A_new_question_takes_the_place_of_the_open_one_and_only_its_asker_is_answered()
    {
        using var game = new OpenGame();
        var answers = new List<string>();
        HotFixMode.UI.PushDialog(DialogType.OKCancel, button => answers.Add("first " + button), "First?").Forget();
        var dialog = game.WaitForView<DialogOKCancelView>();
        HotFixMode.UI.PushDialog(DialogType.OKCancel, button => answers.Add("second " + button), "Second?", DialogOKCancelViewType.QuitGame).Forget();
        game.Hand.Seconds(0.5);

        // The view found for the first question now shows the second, so the dialog is reused and
        // not stacked.
        Assert.Equal("Second?", dialog.Widget("tips").ReadText());
        // The five keys are all the buttons asked about here; a question about quitting may show
        // just its own two.
        Assert.Equal(["quitGameReturnBtn", "quitGameBtn"], Shown(dialog, "confrimbtn", "cancelbtn", "adbtn", "quitGameReturnBtn", "quitGameBtn"));
        game.Hand.Click(dialog.Widget("quitGameReturnBtn"));
        game.Hand.Frames(2);

        // The first asker hears nothing, not even a cancel, when its question is replaced.
        Assert.Equal(["second Cancel"], answers);
        Assert.Null(game.Find<DialogOKCancelView>());
    }

    [Fact]
    public void The_back_key_closes_one_window_after_the_other_and_then_asks_whether_to_quit()
    {
        using var game = new OpenGame();
        HotFixMode.UI.Open<LoginView>();
        game.WaitForView<LoginView>();
        HotFixMode.UI.Push<LanguageSelectView>(UILayer.Low, allowMulti: false).Forget();
        game.WaitForView<LanguageSelectView>();
        HotFixMode.UI.PushDialog(DialogType.OKCancel, null, "Sure?").Forget();
        game.WaitForView<DialogOKCancelView>();
        game.Hand.Seconds(0.5);

        // The dialog lies on top, so the first press closes it and leaves the language window
        // alone. The second press closes that one without asking yet whether to quit.
        GoBack();
        Assert.Null(game.Find<DialogOKCancelView>());
        Assert.NotNull(game.Find<LanguageSelectView>());
        GoBack();
        Assert.Null(game.Find<LanguageSelectView>());
        Assert.Null(game.Find<DialogOKCancelView>());

        // A show that nobody can leave isn't left with the game either.
        HotFixMode.UI.Push<InterimView>(UILayer.High, allowMulti: false).Forget();
        game.WaitForView<InterimView>();
        GoBack();
        Assert.Null(game.Find<DialogOKCancelView>());
        HotFixMode.UI.RemoveUI<InterimView>(isDestroy: true);
        GoBack();
        // With just the login left there is nothing to close, so the same key now asks about
        // quitting.
        Assert.Equal(HotFixMode.Localization.Get("QuitGame"), game.WaitForView<DialogOKCancelView>().Widget("tips").ReadText());

        void GoBack()
        {
            game.Hand.Engine.PressBack();
            game.Hand.Seconds(0.5);
        }
    }

    [Fact]
    public void A_question_that_is_taken_back_while_it_loads_never_comes()
    {
        using var game = new OpenGame();
        HotFixMode.UI.Ask("Launcher_19", static () => { });
        // No frame has passed since the question was asked, so its view can't be open yet. The
        // half second after this gives a load that wasn't called off the time to show it.
        HotFixMode.UI.TakeBack("Launcher_19");
        game.Hand.Seconds(0.5);
        Assert.Null(game.Find<DialogOKCancelView>());
    }

    [Fact]
    public void What_speaks_over_the_fight_stays_below_a_window()
    {
        using var game = new OpenGame();
        HotFixMode.UI.PushDialog(DialogType.PassiveActivate, null, "Thick Skin").Forget();
        var news = game.WaitForView<PassiveActivate>();
        HotFixMode.UI.Open<LanguageSelectView>();
        var window = game.WaitForView<LanguageSelectView>();
        // The second message arrives when the window is already open. A view that simply went to
        // the top with each message would now cover the window.
        HotFixMode.UI.PushDialog(DialogType.PassiveActivate, null, "Thin Skin").Forget();
        game.Hand.Seconds(0.5);
        Assert.True(news.GetComponent<Canvas>()!.SortingOrder < window.GetComponent<Canvas>()!.SortingOrder);
    }

    [Fact]
    public void The_double_click_that_opens_a_window_does_not_close_it_again()
    {
        using var game = new OpenGame();
        HotFixMode.UI.Push<LanguageSelectView>(UILayer.Low, allowMulti: false).Forget();
        var view = game.WaitForView<LanguageSelectView>();
        // This click comes as soon as the view is there, like the second half of a double click,
        // and must be ignored. The same click half a second later closes the window.
        view.Widget("closeMask").GetComponent<UIEventListener>()!.Click();
        game.Hand.Seconds(0.5);
        Assert.NotNull(game.Find<LanguageSelectView>());

        view.Widget("closeMask").GetComponent<UIEventListener>()!.Click();
        game.Hand.Frames(2);
        Assert.Null(game.Find<LanguageSelectView>());
    }

    [Fact]
    public void A_video_question_stays_until_the_video_is_over()
    {
        using var game = new OpenGame();
        int answers = 0;
        HotFixMode.UI.PushDialog(DialogType.OKCancel, _ => answers++, "Watch?", DialogOKCancelViewType.Ad).Forget();
        var dialog = game.WaitForView<DialogOKCancelView>();
        game.Hand.Seconds(0.5);

        game.Hand.Click(dialog.Widget("adbtn"));
        game.Hand.Frames(2);

        Assert.Equal(1, answers);
        // The button gives its answer at once but leaves the dialog open, unlike the button of the
        // quit question, which closes it.
        Assert.NotNull(game.Find<DialogOKCancelView>());
    }

    [Fact]
    public void A_tip_stays_as_long_as_its_words_take_and_a_newer_one_starts_anew()
    {
        using var game = new OpenGame();
        EXTool.TextTips("Not enough gold");
        var tip = game.WaitForView<AutoTipView>();
        game.Hand.Seconds(1.5);
        // The tip is already fading here, neither full nor gone, which is the moment at which a
        // newer one has to take over.
        Assert.InRange(tip.GetComponent<CanvasGroup>()!.Alpha, 0.01f, 0.99f);

        EXTool.TextTips("Not enough souls");
        game.Hand.Seconds(0.9);
        Assert.Equal("Not enough souls", tip.Widget("TipText").ReadText());
        // The newer text is fully visible and back at its place: the same view starts its time
        // from the beginning.
        Assert.Equal(1, tip.GetComponent<CanvasGroup>()!.Alpha);
        Assert.Equal(-25, tip.Widget("TipText").Transform.LocalPosition.Y, 1f);
        // That makes 1.8 seconds for the second tip, which is still there, and the 0.4 after it
        // make 2.2, when it must be gone.
        game.Hand.Seconds(0.9);
        Assert.True(tip.ActiveSelf);
        game.Hand.Seconds(0.4);

        Assert.False(tip.ActiveSelf);

        // Sixty letters take 4.2 seconds. An open window keeps its numbers.
        HotFixMode.UI.Open<ConversionCodeView>();
        // Half the height of the window is its upper edge, measured from its middle. The tip's
        // image has to stay above that to leave the window readable.
        float ribbon = game.WaitForView<ConversionCodeView>().Widget("Win").Transform.Height / 2;
        EXTool.TextTips(new string('w', 60));
        game.Hand.Seconds(4);
        Assert.True(tip.ActiveSelf);
        Assert.True(tip.Widget("TPImage").Transform.LocalPosition.Y > ribbon);
        game.Hand.Seconds(0.4);
        Assert.False(tip.ActiveSelf);
    }

    [Fact]
    public void A_tip_makes_room_for_a_window_that_opens_after_it()
    {
        using var game = new OpenGame();
        EXTool.TextTips("Not enough gold");
        var tip = game.WaitForView<AutoTipView>();
        // Here the tip is already showing when the window opens, so it has to move while it is
        // visible instead of choosing its place at the start.
        HotFixMode.UI.Open<ConversionCodeView>();
        float ribbon = game.WaitForView<ConversionCodeView>().Widget("Win").Transform.Height / 2;
        game.Hand.Seconds(0.5);
        Assert.True(tip.Widget("TPImage").Transform.LocalPosition.Y > ribbon);
    }

    [Fact]
    public void An_achievement_steps_aside_for_a_boss_and_comes_back()
    {
        using var game = new OpenGame();
        HotFixMode.UI.PushDialog(DialogType.Success, null, "one").Forget();
        var view = game.WaitForView<SuccessView>();
        game.Hand.Seconds(0.5);
        HotFixMode.UI.Sky.Take(SkyBanner.Boss);
        // Three seconds are longer than an achievement normally stays, so it must be waiting for
        // its turn and not just have run out.
        game.Hand.Seconds(3);
        Assert.False(view.Widget("Bg").ActiveSelf);
        HotFixMode.UI.Sky.Leave(SkyBanner.Boss);
        game.Hand.Seconds(0.5);
        Assert.True(view.Widget("Bg").ActiveSelf);
        // The boss has left, so it is the returned achievement that holds the place now. It must
        // give it up by itself when its time is over.
        Assert.True(HotFixMode.UI.Sky.IsTaken);
        game.Hand.Seconds(2);
        Assert.False(HotFixMode.UI.Sky.IsTaken);
    }

    [Fact]
    public void Achievements_wait_for_each_other()
    {
        using var game = new OpenGame();
        foreach (string text in (string[])["one", "two"])
            HotFixMode.UI.PushDialog(DialogType.Success, null, text).Forget();
        var view = game.WaitForView<SuccessView>();
        // One second in, the first achievement shows; at three seconds it is the second one's
        // turn, in the same view, and at five both are over.
        game.Hand.Seconds(1);
        Assert.Equal("one", view.Widget("desc").ReadText());
        game.Hand.Seconds(2);
        Assert.Equal("two", view.Widget("desc").ReadText());
        Assert.True(view.Widget("Bg").ActiveSelf);
        game.Hand.Seconds(2);

        Assert.False(view.Widget("Bg").ActiveSelf);
    }

    /// <summary>
    /// Keeps the keys whose widgets can really be seen: ActiveInHierarchy is false as well when a
    /// parent is switched off. The result has the order of the keys passed in.
    /// </summary>
    private static string[] Shown(SceneObject view, params string[] keys) => [.. keys.Where(key => view.Widget(key).ActiveInHierarchy)];
}
