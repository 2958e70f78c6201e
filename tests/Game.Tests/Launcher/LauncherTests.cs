/*
 * Starts games without a server and watches the launcher up to the moment when the game logic has
 * its models, or to the point where it must stop. Settings are changed through the driver's
 * constructor, because they count from the first scene on. A setting that the engine keeps is
 * written after the constructor and before the first frame. Each test then runs frames until a
 * sign of progress appears and reads the widgets.
 */
using GameFramework.Kestrav;

namespace GameTests.Launcher;

public sealed class LauncherTests
{
    /// <summary>
    /// The system's language tag need not name a language of the game exactly: en-GB gives English,
    /// and for Chinese the script decides, so zh-Hans-HK is simplified in spite of its region.
    /// </summary>
    [Theory]
    [InlineData("en-GB", Language.English, "Version 1.0.001", "Close the game")]
    [ChineseData("zh-Hant-TW", Language.TraditionalChinese, "版本 1.0.001", "關閉遊戲")]
    [ChineseData("zh-Hans-HK", Language.Chinese, "版本 1.0.001", "关闭游戏")]
    public void It_comes_up_in_the_players_language_and_hands_over_to_the_game_logic(string system, Language language, string version, string cancel)
    {
        using var game = new GameDriver(language: system);

        game.WaitUntil(static () => HotFixMode.GameModel?.IsLoadCompleted() == true, "the game logic has its models");

        var launcher = game.Hand.Root.Find("Launcher/Panel")!;
        Assert.Equal(language, GameMode.Localization.Language);
        Assert.Equal(version, launcher.Widget("Version").GetComponent<Text>()!.Value);
        // The window stood there before the texts were loaded.
        Assert.Equal(cancel, launcher.Widget("Cancel").Widget("text").GetComponent<Text>()!.Value);
        Assert.True(launcher.Widget("logo").GetComponent<Image>()!.Enabled);
        Assert.True(GameMode.Instance.DynamicLoginBG.Exists());
        Assert.IsType<LoadHotfixState>(GameMode.State.CurrentState);
    }

    [Fact]
    public void A_chosen_language_that_cannot_be_shown_now_is_kept()
    {
        using var game = new GameDriver();
        // This machine may have all fonts, so a language that only a newer game knows stands in.
        game.Hand.Engine.Settings.SetInt(LocalizationManager.GameLanguageSave, 7);

        game.WaitUntil(static () => HotFixMode.GameModel?.IsLoadCompleted() == true, "the game logic has its models");

        // A start that falls back to another language must not write that one over the player's
        // choice.
        Assert.Equal(7, game.Hand.Engine.Settings.GetInt(LocalizationManager.GameLanguageSave));
    }

    [ChineseFact]
    public void The_health_notice_stands_for_five_seconds_before_anything_loads()
    {
        using var game = new GameDriver(change: static s => s.ShowHealthNotice = true, language: "zh-CN");
        var notice = game.Hand.Root.Find("HealthNotice")!;

        game.WaitUntil(() => notice.ActiveSelf, "there is something to read");
        Assert.Contains(notice.GetComponentsInChildren<Text>(), static text => text.Value.Contains("抵制不良游戏", StringComparison.Ordinal));
        // Together the two waits enclose the five seconds: at 4.5 the notice must still stand, at
        // 5.5 it must be gone.
        game.Hand.Seconds(4.5);
        Assert.True(notice.ActiveSelf);
        Assert.IsType<HealthNoticeState>(GameMode.State.CurrentState);
        game.Hand.Seconds(1);

        Assert.False(notice.ActiveSelf);
        Assert.IsNotType<HealthNoticeState>(GameMode.State.CurrentState);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_asks_for_it_sees_how_fast_the_game_runs(bool isWanted)
    {
        using var game = new GameDriver(change: s => s.DebugEnable = isWanted);

        game.Hand.Seconds(1);

        var monitor = game.Hand.Engine.Scene.Find("GameMode/Monitor")!;
        Assert.Equal(isWanted, monitor.ActiveInHierarchy);
        // When it is not wanted, the text must not be filled in either, not just be hidden.
        Assert.Equal(isWanted, monitor.GetComponent<Text>()!.Value.StartsWith("64 fps", StringComparison.Ordinal));
    }

    [Fact]
    public void Game_logic_that_somebody_else_signed_is_not_run_and_the_player_reads_why()
    {
        // The game is told to accept a fresh key, so the signature of the installed game logic
        // does not match it.
        using var stranger = System.Security.Cryptography.ECDsa.Create(System.Security.Cryptography.ECCurve.NamedCurves.nistP256);
        string key = Convert.ToBase64String(stranger.ExportSubjectPublicKeyInfo());
        using var game = new GameDriver(change: s => s.ModuleKey = key);

        game.WaitUntil(() => game.Hand.Errors.Count > 0, "the fault is logged");

        var told = game.Hand.Root.Find("Launcher/Panel")!.Widget("Text");
        Assert.True(told.ActiveInHierarchy);
        Assert.StartsWith("Some of the game's files are damaged", told.GetComponent<Text>()!.Value);
        // The message alone would not prove it: no type may have been loaded.
        Assert.Empty(GameMode.HotFix.GetHotFixTypes);
        // This fault was expected, so it leaves the list before the game is disposed.
        game.Hand.Errors.Clear();
    }
}
