/*
 * Plays the game and clicks through its settings as a player would. Every test makes a PlayingGame
 * on the server and enters through OpenSettings, which needs the main view to be open. The results
 * are read from the screen and, for the choices, also from the game's own state.
 */
namespace GameTests.Settings;

/// <summary>Settings count at once, are kept by the device, and lead on to the other screens.</summary>
public sealed class SettingsTests : PlayedTest
{
    [Fact]
    public void Choices_count_at_once_and_stand_there_the_next_time()
    {
        playing = new PlayingGame(server);
        var hand = playing.Game.Hand;
        var settings = OpenSettings(playing);
        Assert.Equal(["onBtn"], Checked(settings, "musicToggle"));
        Assert.Equal(["30Btn"], Checked(settings, "fpsToggle"));

        hand.Click(settings.Widget("rows", "musicToggle", "offBtn"));
        hand.Click(settings.Widget("rows", "fpsToggle", "60Btn"));
        hand.Click(settings.Widget("rows", "offlineMaskToggle", "1"));
        // Read before sureBtn is clicked, so the choices can't be waiting for it. The row
        // musicToggle turns the sound effects off and leaves the background music on.
        Assert.Equal((false, true, 60, 1), (HotFixMode.Audio.SoundEffectActive, HotFixMode.Audio.BGMActive, hand.Engine.TargetFrameRate, HotFixMode.OfflineMask.curIndex));

        hand.Click(settings.Widget("sureBtn"));
        hand.Seconds(0.2);
        // The view is opened anew, so the marks have to come from what was kept.
        settings = OpenSettings(playing);
        Assert.Equal(["offBtn"], Checked(settings, "musicToggle"));
        Assert.Equal(["60Btn"], Checked(settings, "fpsToggle"));
        Assert.Equal(["1"], Checked(settings, "offlineMaskToggle"));
    }

    [ChineseFact]
    public void The_game_goes_on_in_another_language()
    {
        playing = new PlayingGame(server);
        var languages = playing.Open(OpenSettings(playing), "languageBtn", "LanguageSelectView");
        playing.Game.Hand.Click(languages.Widget("btns").Find("English")!);
        playing.Game.Hand.Seconds(0.3);
        // Choosing English raises no question, unlike SimpleChinese below.
        Assert.Null(playing.Game.FindView("DialogOKCancelView"));

        playing.Game.Hand.Click(languages.Widget("btns").Find("SimpleChinese")!);
        var question = playing.Game.WaitForView("DialogOKCancelView");
        playing.Game.Hand.Seconds(0.5);
        playing.Game.Hand.Click(question.Widget("confrimbtn"));
        // A main view was open all along, so waiting for one right away could find the old one.
        // The language screen has to go first.
        playing.Game.WaitUntil(() => playing.Game.FindView("LanguageSelectView") is null, "the screens close");
        var main = playing.Game.WaitForView("MainView");
        playing.Game.Hand.Seconds(3);
        // The label must be Chinese now, while the player's name stays as it was.
        Assert.Equal("整理", main.Widget("zhengli", "name").ReadText());
        Assert.Equal("Nan", main.Widget("information", "nameText").ReadText());
    }

    [Fact]
    public void Logging_out_leads_back_to_the_login_screen()
    {
        playing = new PlayingGame(server);
        var settings = OpenSettings(playing);
        var question = playing.Open(settings, "logoutBtn", "DialogOKCancelView");
        playing.Game.Hand.Click(question.Widget("confrimbtn"));
        playing.Game.WaitForView("LoginView");
        Assert.Null(playing.Game.FindView("MainView"));
    }

    private static SceneObject OpenSettings(PlayingGame playing)
    {
        var main = playing.Game.FindView("MainView")!;
        playing.Game.Hand.Click(main.Widget("skrinkClick"));
        return playing.Open(main, "setting", "MainSetView");
    }

    /// <summary>
    /// The choices are named differently in each row, so one known name per row leads to their
    /// common parent. All marked choices are returned, so comparing with a single name also proves
    /// that the others are unmarked.
    /// </summary>
    private static IEnumerable<string> Checked(SceneObject settings, string toggle) =>
        settings.Widget("rows", toggle, toggle == "offlineMaskToggle" ? "0" : toggle == "fpsToggle" ? "20Btn" : "onBtn").Parent!.Children
            .Where(static choice => choice.Widget("checkedImage").ActiveSelf).Select(static choice => choice.Name);
}
